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
  declare client_id: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
