import { Client } from '#core/models/clients/client';
import { disableNotifyMessage, NotifyForm, notifyList, notifyMembers } from './notify-rules';

const clients = [
  { id: '1', first: 'Ada', last: 'Abbott', email: 'ada@a.example', phone1: '1' },
  { id: '2', first: 'Ben', last: 'Baxter', email: '', phone2: '2' },
  { id: '3', first: 'Cleo', last: 'Carver' },
].map((record) => new Client(record));

const event = (clientSelected: readonly string[], notify_clients = true): NotifyForm => ({
  clientSelected,
  event_clients: [{ client_id: '1', charged: 0, client_sent_book_email: '9 Mar' }],
  notify_clients,
  notify_clients_sms: false,
  notifyInfo: [],
});

it('ticks new clients who can be reached and have not been told, and keeps the ticks of the others', () => {
  const first = notifyList(event(['1', '2', '9'], true), clients);
  expect(first.map(({ name, checked, client_sent_book_email }) => [name, checked, client_sent_book_email])).toEqual([
    ['Ada Abbott', false, '(mailed at 9 Mar)'],
    ['Ben Baxter', false, ''],
  ]);
  const ticked = first.map((client) => ({ ...client, checked: true }));
  expect(notifyList(event(['2', '3']), clients, ticked).map(({ id, checked }) => [id, checked])).toEqual([
    ['2', true],
    ['3', false],
  ]);
});

it('writes by e-mail and by SMS to those who are ticked for each', () => {
  const form = { ...event(['1', '2']), notify_clients_sms: true };
  form.notifyInfo = notifyList(form, clients).map((client) => ({
    ...client,
    checked: client.id === '1',
    checked_sms: client.id === '2',
  }));
  expect(notifyMembers(form)).toMatchObject({ notify_clients_ids: ['1'], notify_sms_clients_ids: ['2'] });
});

it('says when nobody can be told', () => {
  const messageFor = (ids: readonly string[]) => {
    const form = event(ids);
    form.notifyInfo = notifyList(form, clients);
    return disableNotifyMessage(form);
  };
  expect(messageFor(['3'])).toBe('There are selected clients without addresses & mobile phone numbers');
  expect(messageFor(['2', '3'])).toBe('');
  // Not in the client list, or before it has come.
  expect(messageFor(['9'])).toBe('');
});
