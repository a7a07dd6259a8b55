/*
 * Checks messaging rules that need no rendered page: SMS credits, parsing of rows, paging,
 * permission to reply, choice of recipients and the way reminder settings are loaded and saved.
 * The functions get small literal records, and the inbox is filled by a local loader instead of a
 * server.
 */
import { Client } from '#core/models/clients/client';
import { Message } from '#core/models/messaging/message';
import { MessagingState } from '#core/state/slices/messaging';
import { allowsReply, pagingKeys, previewText, requestDateText } from './mailbox/message-rules';
import { preferencesForm } from '#forms/widgets/communication-preferences.widget';
import { reminderForm, reminderPayload } from './one-client/reminders';
import { recipientsAmong } from './data/recipients';
import { SUGGESTED_TIMES } from './data/session-answer';
import { SmsCreditCounter } from './data/sms-credit-counter';

// The lengths stand in pairs around an edge: 160 plain characters cost 1 credit and 161 cost 2.
// Split texts hold 153 per part, so 306 (2 × 153) still costs 2 and 307 costs 3. With UNICODE the
// first edges lie at 70 and 126.
test.each([
  [false, [0, 160, 161, 306, 307, 459, 460, 612]],
  [true, [0, 70, 71, 126, 127, 189, 190, 280]],
])('SMS credits at the edges of each part (UNICODE: %s)', (isUnicode, lengths) => {
  expect(lengths.map((length) => SmsCreditCounter.credits('x'.repeat(length), isUnicode))).toEqual([
    0, 1, 2, 2, 3, 3, 4, 4,
  ]);
});

// The emoji takes two UTF-16 units, so the text is 281 units long. Cutting after 280 would keep a
// lone surrogate, hence the whole emoji goes and 279 letters stay.
test('a cut leaves no half of an emoji', () => {
  expect(SmsCreditCounter.cut(`${'x'.repeat(279)}😀`, true)).toBe('x'.repeat(279));
});

// An index counts quarter hours from midnight: 37 × 15 is 555 minutes, which is 9:15 am.
test('suggested times change between am and pm at noon and midnight', () => {
  expect([0, 37, 48, 95].map((index) => SUGGESTED_TIMES[index])).toEqual([
    '12:00 am',
    '9:15 am',
    '12:00 pm',
    '11:45 pm',
  ]);
});

// Flags come as numbers or as text, so '0' has to be read as false although it is a truthy string.
test.each([
  [{ message_type: 'message', is_message: 1, request_id: 12 }, { label: 'Session request' }],
  [
    { message_type: 'message', is_message: '1', is_read: '0' },
    { label: 'Message', is_read: false, timestamp: 0, body: '' },
  ],
  [
    { message_type: 'sms', is_message: 0, client_last: 'Marsh' },
    { label: 'SMS', is_email: true, fullname: 'Marsh' },
  ],
  [
    { message_type: 'email', mail_queue_log_body: '', body_message: 'Hi' },
    { label: 'email', body: 'Hi' },
  ],
])('the row %j', (record, fields) => {
  expect(new Message(record)).toMatchObject(fields);
});

test('an SMS and a message with the same id are both listed, and each kind has its own paging key', async () => {
  const { inbox } = new MessagingState();
  const message = (message_id: string) =>
    new Message({ message_id, message_type: 'message', source_table: 'message', is_message: 1 });
  await inbox.load(async () => [
    message('45'),
    new Message({ message_id: '45', message_type: 'sms' }),
    message('30'),
    message('30'),
  ]);
  // Four rows go in: the second message 30 is a duplicate, while 45 stays twice because its kinds
  // differ.
  expect(inbox.items).toHaveLength(3);
  expect(pagingKeys('inbox', inbox.items)).toEqual({ last_message_id: '30', last_sms_id: '45' });
  expect(pagingKeys('sent', inbox.items)).toEqual({ last_email_id: '30' });
});

test('a preview shows the text of an e-mail without its title and styles', () => {
  const body_message = '<head><title>Mail</title><STYLE>p {\ncolor: red }</STYLE></head><p>Hello</p><p>Dana</p>';
  expect(previewText(new Message({ body_message }))).toBe('Hello Dana');
});

test('a trainer replies to a request only while an answer is due, a client always', () => {
  const allowed = (isClient: boolean) =>
    ['', '1', '2', 3, '4', '5'].filter((request_status) =>
      allowsReply({ client_id: '1', allow_reply: 1, request_status }, isClient),
    );
  expect(allowed(false)).toEqual(['', '2', '5']);
  expect(allowed(true)).toHaveLength(6);
});

test.each([
  ['2024-01-05 15:07:00', 'Jan 05, 03:07 pm'],
  ['soon', ''],
  [undefined, ''],
])('the request date %s', (request_date, text) => {
  expect(requestDateText({ client_id: '1', request_date })).toBe(text);
});

test('an opt-out sent as "0" is an opt-out', () => {
  const client = (id: string, flag: unknown, phone1 = '1') =>
    new Client({
      id,
      email: 'a@b.example',
      phone1,
      email_marketing_news_promos_notifications: flag,
      sms_marketing_news_promos_notifications: flag,
    });
  // Client 4 has consented but has an empty phone number, so it is offered for e-mail alone.
  expect(recipientsAmong([client('1', '1'), client('2', '0'), client('3', null), client('4', 1, '')])).toEqual({
    sendEmailClientIds: ['1', '4'],
    sendSMSClientIds: ['1'],
  });
  expect(JSON.stringify(preferencesForm({ sms_payment_notifications: '0' }))).toBe('{"sms_payment_notifications":0}');
});

// An expected undefined means that the key is absent from the payload. An untouched '' is left
// out, but null switched to 'other' sends '', because the loaded form did not say "Never" yet.
test.each([
  [null, {}, 0],
  ['0', {}, 0],
  ['', {}, undefined],
  ['', { radio: 'default' }, 0],
  [24, {}, '24'],
  [24, { value: '' }, ''],
  [null, { radio: 'other' }, ''],
  [undefined, {}, undefined],
  [undefined, { radio: 'other' }, ''],
])('a reminder stored as %j, changed by %j, is saved as %j', (stored, changes, saved) => {
  const key = 'sms_client_reminder_before_hours';
  const loaded = reminderForm({ [key]: stored }, {});
  const edits = Object.entries(changes).map(([field, value]) => [`${key}_${field}`, value]);
  expect(reminderPayload({ ...loaded, ...Object.fromEntries(edits) }, loaded)[key]).toBe(saved);
});
