/*
 * Models a staff member's permissions as two lists, the switches that are on and those that are
 * locked, and applies the rules that tie them together. Stored keys enter through loadPermissions,
 * flips go through change or toggleGroup, and permissionsPayload turns the result back into what
 * is sent. Each step returns a new state and leaves the old one untouched, so steps can be chained
 * or replayed.
 */
import { isTrainer, Trainer } from '#core/models/account/trainer';

const OWN_BOOKINGS = ['CALENDAR_OWN_EDIT', 'CALENDAR_OWN_RECONCILE'] as const;
const UNDER_CALENDAR_ALL = ['CALENDAR_ALL_EDIT', 'CALENDAR_ALL_RECONCILE'] as const;
/**
 * HIDE_CLIENT_SERVICES is left out because switching the login on unlocks it, while the keys here
 * stay locked until CLIENTS is on. The CLIENTS rule adds it back to its children.
 */
const UNDER_CLIENTS = [
  'CLIENTS_FINANCE',
  'HIDE_PAYMENT_INTEGRATION_TAB',
  'CLIENTS_PACKAGES_MEMBERSHIPS',
  'ONLY_SHOW_ASSIGNED_CLIENTS_INFO',
  'PREVENT_CHANGING_CLIENT_STATUS',
] as const;
const SERVICES = ['PACKAGES', 'MEMBERSHIPS', 'PRODUCTS', 'SESSION_TEMPLATES', 'CLASS_TEMPLATES'] as const;
const REPORTS = ['REPORTING', 'FINANCIAL_REPORTS', 'PAYROLL_REPORTS'] as const;

/** These mean nothing without their parent key, so switching the login on leaves them locked. */
const DEPENDENT = [...UNDER_CALENDAR_ALL, ...UNDER_CLIENTS];
const INDEPENDENT = [
  ...OWN_BOOKINGS,
  ...SERVICES,
  ...REPORTS,
  ...([
    'CALENDAR_ALL',
    'HIDE_BOOKING_PRICES',
    'PREVENT_EDITING_PAST_RECONCILED_BOOKINGS',
    'CLIENTS',
    'HIDE_CLIENT_SERVICES',
  ] as const),
  ...([
    'MAKE_PAYMENT_ON_RECONCILE_FORM',
    'ACCESS_ASSIGNED_CLIENTS_DATA',
    'FINANCES',
    'MESSAGING',
    'PERMISSIONS',
    'SETTINGS',
    'SERVICES',
  ] as const),
];
/**
 * Both the filter for stored names and the source of the payload: a name missing here is dropped
 * on load and never sent.
 */
const KEYS = ['LOGIN', 'IS_TRAINER', ...INDEPENDENT, ...DEPENDENT] as const;

export type Key = (typeof KEYS)[number];

/** What each group's switch sets: the keys that grant something, never those that restrict. */
const GROUPS = {
  bookingPermissions: [...OWN_BOOKINGS, 'CALENDAR_ALL', ...UNDER_CALENDAR_ALL],
  memberPermissions: ['CLIENTS', 'CLIENTS_FINANCE', 'CLIENTS_PACKAGES_MEMBERSHIPS'],
  otherPermissions: ['MAKE_PAYMENT_ON_RECONCILE_FORM'],
  servicePermissions: SERVICES,
  reportPermissions: REPORTS,
} satisfies Record<string, readonly Key[]>;

export type Group = keyof typeof GROUPS;
type Switch = Key | Group;

const FOLDED_IF_EMPTY = ['servicePermissions', 'reportPermissions'] as const;
/**
 * These switches are cleared and locked along with the login. The services and reports switches
 * are not.
 */
const LOGIN_GROUPS = ['bookingPermissions', 'memberPermissions', 'otherPermissions'] as const;

/** The permissions tab. A locked switch can't be changed, but its value counts and is sent. */
export interface Permissions {
  /**
   * Keys and group names share this list. A group's name records its own switch and is dropped
   * before sending.
   */
  readonly on: readonly Switch[];
  readonly locked: readonly Switch[];
}

const has = (list: readonly string[], item: string) => list.includes(item);

/**
 * Removing the items before adding them prevents duplicates but moves them to the end: putting A
 * into [A, B] gives [B, A].
 */
function put<T>(list: readonly T[], items: readonly T[], isIn: boolean): T[] {
  return [...list.filter((item) => !items.includes(item)), ...(isIn ? items : [])];
}

/**
 * Ignores locks, so rules can change switches that a person can't.
 */
const set = (state: Permissions, switches: readonly Switch[], isOn: boolean): Permissions => ({
  ...state,
  on: put(state.on, switches, isOn),
});
const lock = (state: Permissions, switches: readonly Switch[], isLocked: boolean): Permissions => ({
  ...state,
  locked: put(state.locked, switches, isLocked),
});
const clear = (state: Permissions, switches: readonly Switch[]) => lock(set(state, switches, false), switches, true);

export const fold = (open: readonly Group[], group: Group, isOpen: boolean) => put(open, [group], isOpen);

/** A person flips one key. Its rule runs once, and never sets off the rule of another key. */
export function change(before: Permissions, key: Key, isOn: boolean): Permissions {
  const state = set(before, [key], isOn);
  switch (key) {
    // Switching on grants the own-bookings keys and unlocks the independent ones. Switching off
    // clears and locks everything except IS_TRAINER, which is cleared but stays free to be set.
    case 'LOGIN':
      return isOn
        ? lock(set(state, OWN_BOOKINGS, true), [...INDEPENDENT, ...LOGIN_GROUPS], false)
        : clear(set(state, ['IS_TRAINER'], false), [...INDEPENDENT, ...DEPENDENT, ...LOGIN_GROUPS]);
    // The two keys below follow their parent: on and free with it, off and locked without it.
    case 'CALENDAR_ALL':
      return lock(set(state, UNDER_CALENDAR_ALL, isOn), UNDER_CALENDAR_ALL, !isOn);
    // Switching on merely unlocks the children, while switching off clears and locks them.
    case 'CLIENTS': {
      const children = [...UNDER_CLIENTS, 'HIDE_CLIENT_SERVICES'] as const;
      return isOn ? lock(state, children, false) : clear(state, children);
    }
    // Without CLIENTS the implied key is left alone. With it, the key is switched on and locked,
    // then switched off and released when this one goes off, provided the login is on.
    case 'ACCESS_ASSIGNED_CLIENTS_DATA': {
      if (!has(state.on, 'CLIENTS')) return state;
      const implied = ['ONLY_SHOW_ASSIGNED_CLIENTS_INFO'] as const;
      return lock(set(state, implied, isOn), implied, isOn || !has(state.on, 'LOGIN'));
    }
    // This key and CLIENTS_PACKAGES_MEMBERSHIPS exclude each other: switching one on drops the
    // other, but both may be off.
    case 'HIDE_CLIENT_SERVICES':
      return isOn ? set(state, ['CLIENTS_PACKAGES_MEMBERSHIPS'], false) : state;
    case 'CLIENTS_PACKAGES_MEMBERSHIPS':
      return isOn ? set(state, ['HIDE_CLIENT_SERVICES'], false) : state;
    default:
      return state;
  }
}

/** Without a login a group's switch changes no key. Only the keys of the clients' group run their rules. */
export function toggleGroup(before: Permissions, group: Group, isOn: boolean): Permissions {
  const state = set(before, [group], isOn);
  if (!has(state.on, 'LOGIN')) return state;
  // Sets the keys directly, so locks stay as they were.
  if (group !== 'memberPermissions') return set(state, GROUPS[group], isOn);
  // CLIENTS comes first in its group, so its rule unlocks or clears the children before they are
  // set themselves.
  return GROUPS[group].reduce((current, key) => change(current, key, isOn), state);
}

const START: Permissions = { on: ['bookingPermissions'], locked: [] };

/**
 * The LOGIN rule grants own bookings only, so IS_TRAINER is added separately.
 */
export const NEW_STAFF = set(change(START, 'LOGIN', true), ['IS_TRAINER'], true);

/** Takes the stored keys without running the rules, which would grant rights that were taken away. */
export function loadPermissions(member: Pick<Trainer, 'permissions' | 'login_enabled'>): Permissions {
  // Accepts an array or an object of names, and treats a missing value as empty.
  const stored = Object.values(member.permissions ?? {});
  const holdsAny = (keys: readonly Key[]) => keys.some((key) => has(stored, key));
  const keys = KEYS.filter((key) => {
    if (key === 'LOGIN') return member.login_enabled;
    return key === 'IS_TRAINER' ? isTrainer(member) : has(stored, key);
  });
  // Group switches aren't stored, so they are inferred: one key suffices for services or reports,
  // while the clients' group looks at CLIENTS alone.
  const groups = [
    ...FOLDED_IF_EMPTY.filter((group) => holdsAny(GROUPS[group])),
    ...(holdsAny(['CLIENTS']) ? (['memberPermissions'] as const) : []),
    ...(holdsAny(GROUPS.otherPermissions) ? (['otherPermissions'] as const) : []),
  ];
  const start = member.login_enabled ? START : change(START, 'LOGIN', false);
  // With the login disabled, stored keys are still switched on over the locks, so saving sends
  // them back and doesn't lose them.
  const state = set(start, [...keys, ...groups], true);
  // Restores the lock that change would have set, since no rule runs during loading.
  const isImplied = ['CLIENTS', 'ACCESS_ASSIGNED_CLIENTS_DATA', 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO'].every((key) =>
    has(stored, key),
  );
  return isImplied ? lock(state, ['ONLY_SHOW_ASSIGNED_CLIENTS_INFO'], true) : state;
}

/** The groups whose rights show at first. */
export const openGroups = ({ on }: Permissions): readonly Group[] => [
  'bookingPermissions',
  ...FOLDED_IF_EMPTY.filter((group) => has(on, group)),
];

/**
 * A key that is off is absent, not 0: on with bookingPermissions and LOGIN gives { LOGIN: 1 }.
 */
export const permissionsPayload = ({ on }: Permissions) =>
  Object.fromEntries(KEYS.filter((key) => has(on, key)).map((key) => [key, 1] as const));
