import { Service } from '@angular/core';
import { Message, MessageReplyRequest } from '#core/models/messaging/message';
import { Flag, Raw } from '#core/models/record';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

export interface MessageFilters {
  readonly client_id?: string | null;
  readonly query?: string;
  readonly last_sms_id?: string;
  readonly last_message_id?: string;
  readonly last_email_id?: string;
}

export interface MessageDetails {
  readonly subject?: string;
  readonly client_id: string;
  readonly client_first?: string;
  readonly client_last?: string;
  readonly recipient?: string;
  /** HTML, as are `body_message` and `message_attachment`. */
  readonly recipient_avatar?: string;
  readonly request_id?: string;
  readonly request_status?: string | number;
  readonly request_date?: string | number;
  /** Minutes. */
  readonly request_duration?: string | number;
  readonly request_trainer_id?: string;
  readonly request_trainer_first?: string;
  readonly request_trainer_last?: string;
  readonly session_template_id?: string;
  readonly session_template_name?: string;
  readonly body_message?: string;
  readonly message_attachment?: string;
  readonly attach_file_path?: string;
  readonly is_image?: Flag;
  readonly image?: string;
  readonly allow_reply?: Flag;
}

export interface EmailPayload {
  readonly mode: 'pts' | 'clients';
  readonly text: string;
  readonly subject?: string;
  /** A trainer's reply names its one client without a list. */
  readonly clients?: readonly string[] | string;
  readonly message_answer_id?: string;
  readonly request?: MessageReplyRequest;
  readonly date?: string;
  readonly time?: string;
}

@Service()
export class MessageService extends ApiService {
  getList = (type: string, filters: MessageFilters) =>
    this.hapiGet<readonly Raw[]>(Message.GET_LIS_REQUEST, {
      type,
      ...Object.fromEntries(Object.entries(filters).filter(([, value]) => value)),
    });
  getOneMessage = ({ message_id: id, source_table }: Message) =>
    this.hapiGet<MessageDetails>(Message.GET_ONE_MESSAGE, { id, type: source_table || Message.SMS_TYPE });
  sendEmail = (payload: EmailPayload) => this.hapiSet<ApiActionResult>(Message.SEND_EMAIL, payload);
  sendSMS = (payload: { message: string; client_id: readonly string[] }) =>
    this.hapiSet<ApiActionResult>(Message.SEND_SMS, payload);
  deletePtsMessage = (id: string) => this.hapiDelete('pts_message', id);
  deleteClientsMessage = (id: string) => this.hapiDelete('clients_message', id);
  deletePtEmail = (id: string) => this.hapiDelete('pts_email', id);
  deleteClientEmail = (id: string) => this.hapiDelete('clients_email', id);
}
