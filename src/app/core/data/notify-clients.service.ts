import { Service } from '@angular/core';
import { NotifyClients } from '../models/clients/notify-clients';
import { ApiService } from '../remote/api.service';

/** Whether clients are told of a booking unless the trainer says otherwise. */
@Service()
export class NotifyClientsService extends ApiService {
  async getNotifyClients(): Promise<NotifyClients> {
    const reply = await this.hapiSet<{ readonly result?: object }>(NotifyClients.CODE, { action: 'get' });
    return new NotifyClients(reply?.data?.result ?? {});
  }
}
