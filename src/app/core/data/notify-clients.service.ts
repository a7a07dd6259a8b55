import { Service } from '@angular/core';
import { NotifyClients } from '../models/clients/notify-clients';
import { ApiActionResult, withMember } from '../models/api-reply';
import { ApiService } from '../remote/api.service';
import { StorageKeys } from '../base/storage-keys';

/** Whether clients are notified of a booking unless the trainer says otherwise. */
@Service()
export class NotifyClientsService extends ApiService {
  async getNotifyClients(): Promise<NotifyClients> {
    return new NotifyClients((await this.requestNotifyClients())?.data?.result ?? {});
  }

  /** For an editor, which must tell a refusal from "off". */
  requestNotifyClients = async () =>
    withMember<{ result?: object }>(await this.hapiQuery(NotifyClients.CODE, { action: 'get' }), NotifyClients.CODE);

  setNotifyClients = (defaults: { readonly sms: boolean | number; readonly email: boolean | number }) =>
    this.hapiSet<ApiActionResult>(NotifyClients.CODE, { ...defaults, action: 'edit' });
  getAll = () => this.getStorageData<Partial<NotifyClients>>(NotifyClients.CODE, StorageKeys.TIME_REFRESH_30MINS);
  refreshStorage = () => this.refreshStorageTime(NotifyClients.CODE);
}
