import { cardsOf } from '#core/ui/settings/cards';
import { ClientRecord } from '../data/client-record';
import { CLIENT_RULES, clientPayload, withOwnValues, withStoredFields } from './client-payload';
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
  [{}, {}, { trainer_id: 0, extra_fields_total_removed: 1, default_session_cost: '' }],
  [
    { custom_fields: { 3: { label: 'Shoes', value: '42' } } },
    {},
    { custom_field: { 3: '42' }, extra_fields_total_removed: undefined },
  ],
  [{}, { ...CUSTOM, password: 'abcdefgh' }, { password: 'abcdefgh' }],
  [{}, { ...CUSTOM, isSetLogin: false, password: 'abcdefgh' }, { password: undefined }],
  [{}, { isSetLogin: true, password: 'abc' }, { password: undefined }],
  [{}, { custom_qr_code: ' A 1\t' }, { custom_qr_code: 'A1' }],
])('sends %j with %j', (stored, edits, expected) => {
  const payload: Record<string, unknown> = { ...clientPayload(record(stored, edits), true) };
  for (const [name, value] of Object.entries(expected)) expect(payload[name], name).toEqual(value);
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

it('after a save a new custom field takes its stored id, and one that the answer leaves out stays', () => {
  const [shoe, locker] = [
    { id: '1', label: 'Shoe size', value: '' },
    { id: '1772', label: 'Locker', value: '17' },
  ];
  expect(withStoredFields([shoe, locker], [{ id: '2', label: 'Locker' }])).toEqual([shoe, { ...locker, id: '2' }]);
});
