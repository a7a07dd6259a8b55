/*
 * Turns a row of the message lists into one shape, whether it is an in-app message, an e-mail or
 * an SMS. The constructor first converts the raw fields, then derives the name, the kind, the
 * label and the body from them. The two sets at the end give the states of a session request and
 * the possible replies.
 */
import { isSet } from '../../format/checks';
import { take } from '../record';

/** One row of the message lists: an in-app message, an e-mail or an SMS. */
export class Message {
  static readonly GET_LIS_REQUEST = 'messages_list';
  static readonly GET_ONE_MESSAGE = 'get_one_message';
  static readonly SEND_EMAIL = 'send_email';
  static readonly SEND_SMS = 'send_sms';

  static readonly INBOX_TYPE = 'inbox';
  static readonly SENT_TYPE = 'sent';

  static readonly MESSAGE_TYPE = 'message';
  static readonly EMAIL_TYPE = 'email';
  static readonly SMS_TYPE = 'sms';

  declare message_id: string;
  declare message_type: string;
  declare source_table?: string;
  declare client_id: string;
  declare client_first?: string;
  declare client_last?: string;
  declare client_color?: string;
  declare request_id?: string;
  declare request_status?: string;
  declare sending_status?: string;
  declare mail_queue_log_body?: string;
  declare body_message?: string;
  declare is_message: boolean;
  declare is_read: boolean;
  /** Unix time in seconds. */
  declare timestamp: number;
  declare fullname: string;
  declare is_session_request: boolean;
  declare is_sms: boolean;
  /** True for an SMS too: for everything that left the app. */
  declare is_email: boolean;
  declare label: string;
  /** HTML. */
  declare body: string;

  constructor(record?: object | null) {
    // Without a record the derived fields stay undefined too, including `label` and `body`.
    if (!record) return;
    take<Message>(this, record, {
      is_message: isSet,
      is_read: 'flag',
      timestamp: 'int',
      request_id: 'set',
      mail_queue_log_body: 'text',
      body_message: 'text',
    });
    this.fullname = `${this.client_first ?? ''} ${this.client_last ?? ''}`.trim();
    // The order matters from here on: this needs the converted `is_message` and `request_id`, and
    // `labelOf` needs the results of this line and the next.
    this.is_session_request = this.is_message && !!this.request_id;
    this.is_sms = !this.is_message && this.message_type === Message.SMS_TYPE;
    // A row of type "sms" that is not an in-app message gets both `is_sms` and `is_email`, so test
    // `is_sms` first to tell them apart.
    this.is_email = this.message_type === Message.EMAIL_TYPE || !this.is_message;
    this.label = labelOf(this);
    // The logged mail text wins; an empty one falls through to the message text, then to an empty
    // text.
    this.body = this.mail_queue_log_body || this.body_message || '';
  }
}

/**
 * Must run after the kind has been derived. Other types come back unchanged, so an e-mail is
 * labelled "email".
 */
function labelOf({ message_type, is_message, is_session_request, is_sms }: Message): string {
  if (message_type === Message.MESSAGE_TYPE && is_message) return is_session_request ? 'Session request' : 'Message';
  return is_sms ? 'SMS' : message_type;
}

/**
 * The codes are texts, so a strict comparison with the number 1 fails. They are not the words of
 * `MessageReplyRequest`: approval is "1" here and "approve" there.
 */
export const MessageRequestStatus = {
  APPROVED: '1',
  APPROVED_BY_CLIENT: '2',
  OTHER_TIME_SUGGESTED: '3',
  DECLINED: '4',
  SUGGESTED_BY_CLIENT: '5',
} as const;

/** The answer to a session request. */
export enum MessageReplyRequest {
  APPROVED = 'approve',
  DECLINED = 'decline',
  SUGGEST_OTHER_TIME = 'suggest',
}
