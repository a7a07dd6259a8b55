import { cardsOf } from '#core/ui/settings/cards';
import { ClientRecord } from '../data/client-record';
import { CLIENT_RULES, clientPayload, withEdits, withOwnValues, withStoredFields } from './client-payload';
import { loginRows } from './login-rows';

const record = (stored: object = {}, edits: Partial<ClientRecord> = {}) =>
  Object.assign(new ClientRecord({ id: '5', first: 'Ann', last: 'Lee', email: 'ann@example.com', ...stored }), edits);
const NO_YEAR = { birthday_day: 31, birthday_month: 12 };
const CUSTOM = { isSetLogin: true, isSetCustomPassword: true };

it.each<[object, Partial<ClientRecord>, string | undefined]>([
  [{}, { first: ' ', email: '' }, undefined],
  [{}, { last: '', email: 'x' }, 'last'],
  [{}, { email: '', isSetLogin: true }, 'email'],
  [{}, { birthday: '2999-01-01' }, 'birthday'],
  [NO_YEAR, {}, undefined],
  [{ is_not_suspended_account: 1 }, { ...CUSTOM, password: '1234567' }, 'password'],
  [{}, { ...CUSTOM, password: '12345678' }, undefined],
])('the first broken rule of %j with %j', (stored, edits, field) => {
  expect(CLIENT_RULES.find((rule) => rule.isBroken(record(stored, edits)))?.field).toBe(field);
});

it.each<[object, Partial<ClientRecord>, Record<string, unknown>]>([
  [NO_YEAR, {}, { birthday_day: '31', birthday_month: '12', birthday_year: null }],
  [NO_YEAR, { birthday: '1990-12-31' }, { birthday_year: '1990' }],
  [{}, {}, { trainer_id: 0, default_session_cost: '' }],
  [{}, { ...CUSTOM, password: 'abcdefgh' }, { password: 'abcdefgh' }],
  [{}, { ...CUSTOM, isSetLogin: false, password: 'abcdefgh' }, { password: undefined }],
  [{}, { isSetLogin: true, password: 'abc' }, { password: undefined }],
  [{}, { custom_qr_code: ' A 1\t' }, { custom_qr_code: 'A1' }],
])('sends %j with %j', (stored, edits, expected) => {
  const payload: Record<string, unknown> = { ...clientPayload(record(stored, edits), true) };
  for (const [name, value] of Object.entries(expected)) expect(payload[name], name).toEqual(value);
});

it.each([
  [undefined, {}],
  [[], { custom_field: {}, extra_fields_total_removed: 1 }],
  [[{ id: '3', label: 'Shoes', value: '42' }], { custom_field: { 3: '42' }, custom_field_label: { 3: 'Shoes' } }],
])('sends the custom fields %j as %j', (fields, expected) => {
  const { custom_field, custom_field_label, extra_fields_total_removed } = clientPayload(record(), false, fields);
  expect({ custom_field, custom_field_label, extra_fields_total_removed }).toMatchObject(expected);
  expect(!!custom_field).toBe(!!fields);
});

it('keeps a birthday without its year over the turn of the year', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23) });
  const client = record(NO_YEAR, {});
  vi.setSystemTime(new Date(2027, 0, 1));
  expect(clientPayload(client, false).birthday_year).toBeNull();
  vi.useRealTimers();
});

it("keeps the business's custom fields, with the client's values", () => {
  const fields = withOwnValues(
    [
      { id: '2', label: 'New name' },
      { id: '3', value: '' },
    ],
    [
      { id: '1', value: 'gone' },
      { id: '2', label: 'Old', value: 'x' },
    ],
  );
  expect(fields).toEqual([
    { id: '2', label: 'New name', value: 'x' },
    { id: '3', value: '' },
  ]);
});

it.each([
  [['Client Login'], true, false],
  [['Client Login', 'or set custom password'], false, true],
  [['Client Login', 'or set custom password', 'Send activation email'], true, false],
])('turning on %j', (labels, isMailed, hasPassword) => {
  const client = record();
  for (const label of labels) {
    const { row } = cardsOf(loginRows(true), client)[0]!.rows.find((shown) => shown.label === label)!;
    row.set!(client, true);
  }
  expect([client.isSendActivationEmail, client.isSetCustomPassword]).toEqual([isMailed, hasPassword]);
});

it('makes edits to the custom fields that there are now', () => {
  const field = (id: string, label: string, value = '') => ({ id, label, value });
  const known = [field('1', 'Shoes', '39'), field('2', 'Source'), field('3', 'Old'), field('4', 'Gone')];
  const edited = [field('1', 'Shoes', '40'), field('2', 'Source'), field('3', 'Old'), field('99', 'Locker', '17')];
  // Meanwhile 2 was renamed, 3 removed, 5 added, and 6 stored by a save whose answer was lost.
  const current = [known[0]!, field('2', 'Found by'), known[3]!, field('5', 'Belt'), field('6', 'Locker')];
  expect(withEdits(current, edited, known)).toEqual([
    edited[0],
    field('2', 'Found by'),
    field('5', 'Belt'),
    field('6', 'Locker', '17'),
  ]);
  expect(withEdits(known, edited, known)).toEqual(edited);
});

it('after a save a new custom field takes its stored id, and one that the answer leaves out stays', () => {
  const [shoe, locker] = [
    { id: '1', label: 'Shoe size', value: '' },
    { id: '1772', label: 'Locker', value: '17' },
  ];
  expect(withStoredFields([shoe, locker], [{ id: '2', label: 'Locker' }])).toEqual([shoe, { ...locker, id: '2' }]);
});
