import { format, fromUnixTime, isSameDay, isValid } from 'date-fns';
import { isSet } from '#core/format/checks';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { withoutTags } from '#core/format/plain-text';
import { Message, MessageRequestStatus } from '#core/models/messaging/message';
import { toInt } from '#core/models/value-parsers';
import { MessageDetails, MessageFilters } from '../data/message.service';

const { APPROVED, DECLINED, OTHER_TIME_SUGGESTED } = MessageRequestStatus;

/** What the event editor starts a new session from. */
export interface ApprovedSessionRequest {
  readonly client_id: string;
  readonly request_date: string;
  readonly request_duration: number;
  readonly request_trainer_id: string;
}

/** Where the page after these rows begins. Only the inbox pages its SMS apart. */
export function pagingKeys(type: string, rows: readonly Message[]): MessageFilters {
  const lastId = rows.findLast(({ is_sms }) => !is_sms)?.message_id;
  if (type === Message.SENT_TYPE) return { last_email_id: lastId };
  return { last_message_id: lastId, last_sms_id: rows.findLast(({ is_sms }) => is_sms)?.message_id };
}

export function timeText({ timestamp }: Message, now = Date.now()): string {
  const date = fromUnixTime(timestamp);
  return isValid(date) ? format(date, isSameDay(date, now) ? 'h:mm a' : 'dd MMM yyyy') : '';
}

export function dateText({ timestamp }: Message): string {
  const date = fromUnixTime(timestamp);
  return isValid(date) ? format(date, 'EEE, MMM d yyyy, hh:mm aaa') : '';
}

export function requestDateText({ request_date }: MessageDetails): string {
  const date = typeof request_date === 'number' ? new Date(request_date) : parseDate(request_date, DATE_TIME_PATTERN);
  return request_date && isValid(date) ? format(date, 'MMM dd, hh:mm aaa') : '';
}

/** The words of a body on one line. */
export const previewText = ({ body }: Message): string => withoutTags(body).replace(/\s+/g, ' ');

/** A trainer answers a session request once, and again only after the client has. */
export function allowsReply({ allow_reply, request_status }: MessageDetails, isClient: boolean): boolean {
  const answered: readonly string[] = [APPROVED, DECLINED, OTHER_TIME_SUGGESTED];
  return isSet(allow_reply) && (isClient || !answered.includes(String(request_status)));
}

export const approvedRequestOf = (details: MessageDetails): ApprovedSessionRequest => ({
  client_id: details.client_id,
  request_date: String(details.request_date ?? ''),
  request_duration: toInt(details.request_duration) || 0,
  request_trainer_id: details.request_trainer_id ?? '',
});
