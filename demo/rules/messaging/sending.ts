/*
 * Messages travel here between trainers and clients, and each is stored for the mailbox. What a
 * trainer writes is also logged as a mail or SMS, unless it fails a check. A message may answer a
 * session request, whose status then moves with it. The order matters: recipients, texts, credits
 * and answers are checked before the first message is stored, so a refusal leaves nothing half
 * sent.
 */
import { isValid, parse } from 'date-fns';
import { SmsCreditCounter } from '#messaging/data/sms-credit-counter';
import { Body, ByClient, ByTrainer, Refusal } from '../../engine/action';
import type { SessionRequestRecord } from '../../records/calendar';
import type { MessageRecord } from '../../records/messaging';
import type { ClientRecord } from '../../records/people';
import type { Flag } from '../../records/table';
import { toTime } from '../dates';
import { escape, text } from '../texts';
import { messageFor, requestOf } from './mailbox';
import { sendMail, sendSms } from './mails';
import { tellTrainer } from './notices';

type Status = SessionRequestRecord['status'];

/**
 * The status records whose turn it is: a trainer's suggestion gives "3", which a client may
 * answer, and a client's gives "5", which a trainer may answer. Declining gives "4" from either
 * side.
 */
const TRAINER_ANSWERS: Readonly<Record<string, Status>> = { approve: '1', suggest: '3', decline: '4' };
const CLIENT_ANSWERS: Readonly<Record<string, Status>> = { approve: '2', suggest: '5', decline: '4' };

function personalise(words: string, { first, last }: ClientRecord, isHtml: Flag = 0): string {
  // A function supplies the name, so a dollar sign in it is taken literally and not as a
  // replacement pattern. For a client called Ann, "Hello FIRST_NAME" becomes "Hello Ann".
  return words.replace(/(FIRST|LAST)_NAME/g, (word) => {
    const name = word === 'FIRST_NAME' ? first : last;
    return isHtml ? escape(name) : name;
  });
}

function recipientsOf(call: ByTrainer, ids: readonly string[], words: string): ClientRecord[] {
  if (call.business.is_sending_locked) throw new Refusal('Sending is disabled for this account');
  if (!ids.length) throw new Refusal('Please select at least one client');
  if (!words) throw new Refusal('Please enter a message');
  // The clients come back in the order of the ids; replyToClient relies on this when it takes the
  // first.
  return ids.map(call.clientFor);
}

/** Keeps the message for both mailboxes, with the client's name filled in. */
function keep(
  { db, clock, user, body }: ByTrainer,
  client: ClientRecord,
  message: Pick<MessageRecord, 'kind' | 'body' | 'is_html' | 'request_id'>,
) {
  // The spread comes first, so that the body with the names filled in replaces the raw one.
  return db.messages.add({
    ...message,
    from: 'trainer',
    trainer_id: user.id,
    client_id: client.id,
    subject: personalise(text(body.subject), client),
    body: personalise(message.body, client, message.is_html),
    time: clock.time(),
    is_read: 0,
    sending_status: message.kind === 'sms' ? 'queued' : '',
    hidden_from_trainer: 0,
    hidden_from_client: 0,
  });
}

export function emailClients(call: ByTrainer, ids: readonly string[], body: string, is_html: Flag): void {
  const clients = recipientsOf(call, ids, body);
  // One missing address stops the whole batch before any mail is stored.
  if (clients.some(({ email }) => !email)) throw new Refusal('A selected client has no email address');
  for (const client of clients) {
    const sent = keep(call, client, { kind: 'email', body, is_html });
    sendMail(call.db, call.clock, client.email, sent.subject, sent.body);
  }
}

/** All or none: a credit for each part and client. */
export function textClients(call: ByTrainer, ids: readonly string[], isUnicode: Flag): void {
  const { business } = call;
  const body = text(call.body.message);
  const clients = recipientsOf(call, ids, body);
  if (clients.some(({ phone1 }) => !phone1)) throw new Refusal('A selected client has no mobile number');
  if (body.length > SmsCreditCounter.maxLength(!!isUnicode)) throw new Refusal('The message is too long');
  // Credits are counted on each client's finished text, since a long name can push it into a
  // further part. Two clients at 1 and 2 credits cost 3.
  const cost = clients.reduce(
    (sum, client) => sum + SmsCreditCounter.credits(personalise(body, client), !!isUnicode),
    0,
  );
  if (cost > business.sms_balance)
    throw new Refusal(`Not enough SMS credits: ${cost} needed, ${business.sms_balance} left`);
  // The full cost is taken once, after the check above, so the balance can't fall below zero.
  business.sms_balance -= cost;
  // The SMS uses the body that `keep` stored, so the log and the mailbox hold the same words.
  for (const client of clients)
    sendSms(call.db, call.clock, client.phone1, keep(call, client, { kind: 'sms', body }).body);
}

function answerRequest(request: SessionRequestRecord, body: Body, statuses: Readonly<Record<string, Status>>): void {
  const answer = text(body.request);
  // Only the table's own keys count, so an inherited name such as "constructor" is not an answer.
  if (!Object.hasOwn(statuses, answer)) throw new Refusal('Please answer the session request');
  if (answer === 'suggest') {
    // The day comes before the month: 05/03/2026 is 5 March. An invalid date is refused before the
    // request changes.
    const start = parse(`${text(body.date)} ${text(body.time)}`, 'dd/MM/yyyy h:mm a', new Date());
    if (!isValid(start)) throw new Refusal('Please choose a date and a time');
    request.date = toTime(start);
  }
  request.status = statuses[answer]!;
}

/** An approval books nothing: the app opens the event editor, where the trainer saves the session. */
export function replyToClient(call: ByTrainer): void {
  const { db, clock, body } = call;
  // The recipient is taken from the answered message, which the trainer must be able to see, and
  // not from an id in the request.
  const answered = messageFor(call, body.message_answer_id);
  const client = recipientsOf(call, [answered.client_id], text(body.text))[0]!;
  const request = requestOf(db, answered);
  // A request can be answered while its status is empty, "2" or "5"; in any other status the whole
  // reply is refused.
  if (request && !['', '2', '5'].includes(request.status)) throw new Refusal('This request has already been answered');
  if (request) answerRequest(request, body, TRAINER_ANSWERS);
  // The link to the request is copied to the reply, so requestOf finds it from there too.
  const sent = keep(call, client, { kind: 'message', body: text(body.text), is_html: 1, request_id: request?.id });
  sendMail(db, clock, client.email, sent.subject, sent.body);
}

/** A reply is formatted text, a new message plain. A client's answer counts only while a suggested time is open. */
export function writeToTrainer(call: ByClient): void {
  const { db, clock, user, body } = call;
  if (!text(body.text)) throw new Refusal('Please enter a message');
  const answered = body.message_answer_id ? messageFor(call, body.message_answer_id) : undefined;
  const request = answered && requestOf(db, answered);
  const isOpen = request?.status === '3';
  if (isOpen) answerRequest(request, body, CLIENT_ANSWERS);
  // The reply goes to the trainer of the answered message, a new message to the client's own
  // trainer. If that record is gone, the owner gets it.
  const trainer =
    db.trainers.get(answered?.trainer_id ?? user.trainer_id) ?? db.trainers.find(({ is_owner }) => is_owner)!;
  const message = tellTrainer(db, clock, user, trainer.id, text(body.subject), text(body.text));
  message.is_html = answered ? 1 : 0;
  if (isOpen) message.request_id = request.id;
}
