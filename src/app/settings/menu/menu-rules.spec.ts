/*
 * Checks which menu labels survive the visibility rules for a given viewer, and which badge text
 * an SMS balance turns into. The client cases start from one baseline viewer, change a single fact
 * and name the labels that drop out, so a rule that hides too much fails just like one that hides
 * too little.
 */
import { describe, expect, it } from 'vitest';
import { User } from '#core/models/account/user';
import { shownLinks } from '#core/ui/layout/link-menu';
import { menuEntries, smsBalanceTexts, Viewer } from './menu-rules';

const VIEWER: Viewer = {
  user: new User({ payment_gateway: 'stripe' }),
  isClientApp: true,
  isSsoLoginEnabled: false,
  clientSettings: {},
  isHidePaymentMethod: false,
  isContactAvailable: false,
  isShowVerification: false,
};

/**
 * Replaces whole fields of the baseline: a `user` in `changes` takes the place of the Stripe user
 * and is not merged with it. The actions do nothing, as only labels are read.
 */
function labels(changes: Partial<Viewer>): string[] {
  const nothing = () => undefined;
  const links = menuEntries({ ...VIEWER, ...changes }, { openIntercom: nothing, openVerification: nothing });
  return shownLinks(links).map(({ label }) => label);
}

describe('the settings menu', () => {
  it.each<[Partial<Viewer>, string[]]>([
    [{ isSsoLoginEnabled: true }, ['My Profile']],
    [{ isHidePaymentMethod: true }, ['Payment Method']],
    [{ user: new User() }, ['Payment Method']],
    [{ clientSettings: { hide_shared: 1 } }, ['Shared Items']],
    [
      { user: new User({ payment_gateway: 'stripe', parent_family_account_id: '4' }) },
      ['Payment Method', 'Communication Preferences', 'Family Account'],
    ],
  ])('hides from a client with %j: %j', (changes, hidden) => {
    // Compares lost labels in menu order. A label that a change adds would go unnoticed here.
    expect(labels({}).filter((label) => !labels(changes).includes(label))).toEqual(hidden);
  });

  it('shows staff only what their rights allow', () => {
    const user = new User({ trainer_id: '3', trainer_permissions: { PERMISSIONS: 1 } });
    expect(labels({ isClientApp: false, user })).toEqual(['My Profile', 'Staff', 'Push Notifications', 'Help']);
  });

  it.each([
    ['12', '12'],
    ['n/a', '0'],
    [0, ''],
  ])('shows an SMS balance of %j as %j', (balance, badge) => expect(smsBalanceTexts(balance).smsBalance).toBe(badge));
});
