/*
 * Checks the permission rules through their visible result: the keys that would be sent, and in
 * places the locks and group names. Stored keys are loaded, flipped with change or toggleGroup,
 * and compared as sorted lists.
 */
import { describe, expect, it } from 'vitest';
import {
  change,
  Key,
  loadPermissions,
  NEW_STAFF,
  openGroups,
  Permissions,
  permissionsPayload,
  toggleGroup,
} from './permissions';

/**
 * The login is enabled here, so LOGIN is on even when a test doesn't list it.
 */
const stored = (...permissions: string[]) => loadPermissions({ login_enabled: true, permissions });
/**
 * Sorting makes the comparison independent of the order in which rules add keys, so expected lists
 * must be alphabetical.
 */
const sent = (state: Permissions) => Object.keys(permissionsPayload(state)).sort();
const OWN = ['CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'];

describe('loading permissions', () => {
  // The last case holds two keys that change keeps apart, which shows that loading runs no rules.
  it.each([
    [['LOGIN']],
    [['LOGIN', 'CALENDAR_ALL']],
    [['LOGIN', 'CLIENTS', 'ACCESS_ASSIGNED_CLIENTS_DATA']],
    [['LOGIN', 'HIDE_CLIENT_SERVICES', 'CLIENTS_PACKAGES_MEMBERSHIPS', 'SERVICES']],
  ])('sends %j back as it is', (keys) => expect(sent(stored(...keys))).toEqual(keys.toSorted()));

  it('reads an object of names, ignores unknown ones, and takes the login from its flag', () => {
    const permissions = { 0: 'LOGIN', 3: 'IS_TRAINER', 4: 'KIOSK' };
    expect(sent(loadPermissions({ login_enabled: false, permissions }))).toEqual(['IS_TRAINER']);
  });

  it('treats a member without a list of permissions as a trainer', () => {
    expect(sent(loadPermissions({ login_enabled: false }))).toEqual(['IS_TRAINER']);
  });

  it('expands the reports section if a report permission is stored', () => {
    expect(openGroups(stored('REPORTING'))).toEqual(['bookingPermissions', 'reportPermissions']);
    expect(stored('REPORTING').on).toContain('reportPermissions');
  });
});

describe('flipping a switch', () => {
  // The columns are the stored keys, the key flipped, its new value, and the keys expected besides
  // LOGIN.
  it.each<[string[], Key, boolean, string[]]>([
    [[], 'CALENDAR_ALL', true, ['CALENDAR_ALL', 'CALENDAR_ALL_EDIT', 'CALENDAR_ALL_RECONCILE']],
    [['CALENDAR_ALL', 'CALENDAR_ALL_EDIT'], 'CALENDAR_ALL', false, []],
    [['CLIENTS', 'CLIENTS_FINANCE', 'HIDE_CLIENT_SERVICES'], 'CLIENTS', false, []],
    [
      ['CLIENTS'],
      'ACCESS_ASSIGNED_CLIENTS_DATA',
      true,
      ['ACCESS_ASSIGNED_CLIENTS_DATA', 'CLIENTS', 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO'],
    ],
    [[], 'ACCESS_ASSIGNED_CLIENTS_DATA', true, ['ACCESS_ASSIGNED_CLIENTS_DATA']],
    [['CLIENTS_PACKAGES_MEMBERSHIPS'], 'HIDE_CLIENT_SERVICES', true, ['HIDE_CLIENT_SERVICES']],
    [['HIDE_CLIENT_SERVICES'], 'CLIENTS_PACKAGES_MEMBERSHIPS', true, ['CLIENTS_PACKAGES_MEMBERSHIPS']],
  ])('%j with %s set to %s', (before, key, isOn, after) => {
    expect(sent(change(stored(...before), key, isOn))).toEqual([...after, 'LOGIN'].sort());
  });

  it('clears all rights when the login is switched off, and then restores only those for own bookings', () => {
    const off = change(stored('IS_TRAINER', 'CLIENTS', 'SERVICES'), 'LOGIN', false);
    expect(sent(off)).toEqual([]);
    // The group's switch itself may turn on, but no key follows while the login is off.
    expect(sent(toggleGroup(off, 'servicePermissions', true))).toEqual([]);
    const on = change(off, 'LOGIN', true);
    expect(sent(on)).toEqual([...OWN, 'LOGIN']);
    // Seven are the two keys under CALENDAR_ALL and the five under CLIENTS. Switching CLIENTS on
    // frees its five, which leaves the two calendar keys.
    expect(on.locked).toHaveLength(7);
    expect(change(on, 'CLIENTS', true).locked).toEqual(['CALENDAR_ALL_EDIT', 'CALENDAR_ALL_RECONCILE']);
  });

  it("runs the rules of the clients' group", () => {
    // Switching on CLIENTS_PACKAGES_MEMBERSHIPS as part of the group drops HIDE_CLIENT_SERVICES,
    // which a plain set would have left on.
    const on = toggleGroup(stored('HIDE_CLIENT_SERVICES'), 'memberPermissions', true);
    expect(sent(on)).toEqual(['CLIENTS', 'CLIENTS_FINANCE', 'CLIENTS_PACKAGES_MEMBERSHIPS', 'LOGIN']);
    expect(sent(toggleGroup(on, 'memberPermissions', false))).toEqual(['LOGIN']);
  });

  it('starts a new member as a trainer with their own bookings', () => {
    expect(sent(NEW_STAFF)).toEqual([...OWN, 'IS_TRAINER', 'LOGIN']);
    // Nothing is locked because the login was never switched off on the way to this state.
    expect(NEW_STAFF.locked).toEqual([]);
  });
});
