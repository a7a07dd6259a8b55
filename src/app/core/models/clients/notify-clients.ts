import { take } from '../record';

/** Whether clients are notified of a booking unless the trainer says otherwise. */
export class NotifyClients {
  static readonly CODE = 'notify_clients';

  declare email: boolean;
  declare sms: boolean;

  constructor(record?: object | null) {
    take(this, record, { email: 'flag', sms: 'flag' });
  }
}
