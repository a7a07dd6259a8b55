/*
 * Both sides of a conversation share one row per message, and this code turns those rows into a
 * list, an opened message or a hidden one, as the calling side sees them. The word from sideOf
 * decides whether a message counts as sent and which hidden flag applies. Single messages pass
 * through messageFor, which checks access before anything is read or changed, while the list
 * applies the same two tests itself. Reading and hiding set fields on the row, so neither removes
 * it from the other side's mailbox.
 */
import { ByClient, ByTrainer, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { MessageRecord } from '../../records/messaging';
import { fullName } from '../accounts/people';
import { fromText } from '../dates';
import { escape, text } from '../texts';

type Caller = ByTrainer | ByClient;

const PAGE_SIZE = 20;

const sideOf = ({ isClient }: Caller) => (isClient ? 'client' : 'trainer');
/**
 * Plain text is escaped before its line breaks become tags; in the other order the tags would be
 * escaped too.
 */
const htmlOf = ({ body, is_html }: MessageRecord) => (is_html ? body : escape(body).replace(/\n/g, '<br>'));
/**
 * Times are compared as strings. Ids break a tie as numbers, so at the same time "10" counts as
 * newer than "9".
 */
const newestFirst = (a: MessageRecord, b: MessageRecord) => b.time.localeCompare(a.time) || Number(b.id) - Number(a.id);

const isOwn = (call: Caller, message: MessageRecord) =>
  call.isClient ? message.client_id === call.user.id : call.sees(message);
const isHidden = (call: Caller, message: MessageRecord) => message[`hidden_from_${sideOf(call)}`];

/**
 * The link may be stored on either end: the message's own request_id is tried first, then a
 * request that names this message.
 */
export const requestOf = (db: Db, { id, request_id }: MessageRecord) =>
  db.session_requests.get(request_id) ?? db.session_requests.find({ message_id: id });

/**
 * An unknown id, another person's message and a hidden one get the same refusal, so the caller
 * can't tell them apart.
 */
export function messageFor(call: Caller, id: unknown): MessageRecord {
  const message = call.db.messages.get(id);
  if (!message || !isOwn(call, message) || isHidden(call, message)) throw new Refusal('This message no longer exists');
  return message;
}

/** Whom a row names: the other side. */
function partnerOf({ db, isClient }: Caller, { client_id, trainer_id }: MessageRecord) {
  const [client, trainer] = [db.clients.get(client_id), db.trainers.get(trainer_id)];
  // The keys say client_ for both callers: a client gets the trainer's name and colour under them,
  // while client_id stays the client's. A missing record gives empty strings.
  return isClient
    ? {
        client_id,
        client_first: trainer?.first_name ?? '',
        client_last: trainer?.last_name ?? '',
        client_color: trainer?.avatar_color ?? '',
      }
    : {
        client_id,
        client_first: client?.first ?? '',
        client_last: client?.last ?? '',
        client_color: client?.color ?? '',
      };
}

/** A page starts after the older of the rows that the request names. */
export function listMessages(call: Caller) {
  const { db, body } = call;
  const [query, clientId] = [text(body.query).toLowerCase(), text(body.client_id)];
  // Ids that match no message drop out. With none left, `last` is undefined and the list starts at
  // the newest row.
  const last = [body.last_message_id, body.last_email_id, body.last_sms_id]
    .flatMap((id) => db.messages.get(id) ?? [])
    .sort(newestFirst)
    .at(-1);
  // Tags become spaces, so a search can't match tag names and words on both sides of a tag don't
  // run together.
  const wordsOf = (message: MessageRecord) => {
    const { client_first, client_last } = partnerOf(call, message);
    return `${client_first} ${client_last} ${message.subject} ${message.body.replace(/<[^>]*>/g, ' ')}`.toLowerCase();
  };
  // Any type other than "sent" gives the received messages. Rows whose client record is gone are
  // left out.
  const messages = db.messages
    .where((message) => isOwn(call, message) && !isHidden(call, message) && db.clients.get(message.client_id))
    .filter(({ from }) => (from === sideOf(call)) === (body.type === 'sent'))
    .filter((message) => (!clientId || message.client_id === clientId) && (!query || wordsOf(message).includes(query)))
    .filter((message) => !last || newestFirst(message, last) > 0)
    .sort(newestFirst);
  // The sent list has no paging key for SMS, so they do not count: a page of SMS alone would lead to no next one.
  const counted = messages.filter(({ kind }) => body.type !== 'sent' || kind !== 'sms');
  // With fewer than 20 counted rows `end` is undefined, and slice then returns the whole list.
  const end = counted[PAGE_SIZE - 1];
  // The cut falls just after the 20th counted row. If 3 SMS lie among the first 20 sent mails,
  // `end` has index 22 and the page holds 23 rows.
  return messages.slice(0, end && messages.indexOf(end) + 1).map((message) => rowOf(call, message));
}

function rowOf(call: Caller, message: MessageRecord) {
  const { id, kind, time, from, is_read, sending_status } = message;
  const request = requestOf(call.db, message);
  const isSent = from === sideOf(call);
  // A sent row shows as read whatever its is_read holds, and only sent rows carry a sending
  // status. The key for the text depends on the kind, and an empty body falls back to the subject.
  return {
    ...partnerOf(call, message),
    message_id: id,
    source_table: kind,
    message_type: kind,
    is_message: kind === 'message' ? 1 : 0,
    is_read: isSent ? 1 : is_read,
    timestamp: String(fromText(time).getTime() / 1000),
    request_id: request?.id ?? '',
    request_status: request?.status ?? '',
    sending_status: isSent ? sending_status : '',
    [kind === 'email' ? 'mail_queue_log_body' : 'body_message']: htmlOf(message) || escape(message.subject),
  };
}

export function readMessage(call: Caller) {
  const { db } = call;
  const message = messageFor(call, call.body.id);
  const isReceived = message.from !== sideOf(call);
  // Only the receiving side marks a message as read; a sender who opens it leaves the flag alone.
  if (isReceived) message.is_read = 1;
  const client = db.clients.get(message.client_id);
  const { attachment } = message;
  const address = attachment && call.address(attachment.address);
  // Recipient details go only to a trainer who opens a sent message, and the kind picks what is
  // shown: mail address, phone number or full name.
  return {
    ...partnerOf(call, message),
    ...requestDetails(db, message),
    subject: message.subject,
    body_message: htmlOf(message),
    ...(client &&
      !isReceived &&
      !call.isClient && {
        recipient: { email: client.email, sms: client.phone1, message: fullName(client) }[message.kind],
        recipient_avatar: client.photo && `<img src="${call.address(client.photo)}" alt="" width="40">`,
      }),
    ...(attachment && {
      message_attachment: escape(attachment.name),
      attach_file_path: address,
      is_image: /\.(png|jpe?g|gif)$/.test(attachment.address) ? 1 : 0,
      image: address,
    }),
    allow_reply: isReceived && !(call.isClient && message.kind === 'sms') ? 1 : 0,
  };
}

function requestDetails(db: Db, message: MessageRecord) {
  const request = requestOf(db, message);
  // The empty object adds no keys when readMessage spreads it.
  if (!request) return {};
  const trainer = db.trainers.get(request.trainer_id);
  return {
    request_id: request.id,
    request_status: request.status,
    request_date: request.date,
    request_duration: String(request.duration),
    request_trainer_id: request.trainer_id,
    request_trainer_first: trainer?.first_name,
    request_trainer_last: trainer?.last_name,
    session_template_id: request.session_type_id,
    session_template_name: db.session_templates.get(request.session_type_id)?.name,
  };
}

/** Each side deletes only its own view. */
export function hideMessage(call: Caller): void {
  // Hiding the same message twice is refused, because messageFor no longer finds it for this side.
  messageFor(call, call.body.delete_id)[`hidden_from_${sideOf(call)}`] = 1;
}
