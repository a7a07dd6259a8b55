/*
 * Checks which tabs a viewer gets, and in which order, by comparing the labels of tabsFor joined
 * into one string. Each case gives only what differs from a plain client, and the test fills in
 * the rest.
 */
import { ClientSettings } from '#core/models/settings/client-settings';
import { Trainer } from '#core/models/account/trainer';
import { tabsFor, Viewer } from './tab-rules';

const trainer = (isAllowed: (key: string) => boolean): Partial<Viewer> => ({ mode: 'trainer', isAllowed });
/**
 * Turns the store on, since its tab needs that setting; the given settings are spread later and
 * can override it.
 */
const client = (settings: object, more: Partial<Viewer> = {}): Partial<Viewer> => ({
  settings: new ClientSettings({ mywebsite_show_clients_store: 1, ...settings }),
  ...more,
});

/**
 * Finances is the label of two entries, one for trainers and one for clients, so the string alone
 * does not tell which of them was chosen.
 */
const cases: [string, Partial<Viewer>, string][] = [
  ['the owner', trainer(() => true), 'Dashboard Calendar Clients Services Finances'],
  ['staff without a right', trainer(() => false), 'Dashboard Calendar'],
  ['staff for products', trainer((key) => key === Trainer.PRODUCTS_PERMISSION), 'Dashboard Calendar Services'],
  ['a client', client({}), 'Dashboard Bookings Training Finances Store'],
  ['a client before the settings have come', {}, 'Dashboard Bookings Training Finances'],
  [
    'a client with some of it hidden',
    client({ hide_calendar: 1, hide_classes: 1, hide_nutrition: 1 }),
    'Dashboard Bookings Training Finances Store',
  ],
  [
    'a client with all of it hidden',
    client({
      ...{ hide_calendar: 1, hide_classes: 1, hide_sessions: 1 },
      ...{ hide_assessments: 1, hide_nutrition: 1, hide_workout: 1 },
      ...{ hide_payments: 1, hide_store: 1 },
    }),
    'Dashboard',
  ],
  ['a client of an empty store', client({}, { isStoreEmpty: true }), 'Dashboard Bookings Training Finances'],
  ['a family member', client({}, { isSubClient: true }), 'Dashboard Bookings Training'],
];

test.each(cases)('the tabs of %s', (_, viewer, labels) => {
  // Blank settings stand for the time before the real ones arrive. The case is spread last, so its
  // values win over these defaults.
  const settings = new ClientSettings();
  const tabs = tabsFor({
    mode: 'client',
    isAllowed: () => true,
    isSubClient: false,
    isStoreEmpty: false,
    settings,
    ...viewer,
  });
  expect(tabs.map(({ label }) => label).join(' ')).toBe(labels);
});
