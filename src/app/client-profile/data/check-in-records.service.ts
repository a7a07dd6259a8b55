import { Service } from '@angular/core';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { ApiService } from '#core/remote/api.service';

export interface CheckInRecord {
  readonly id: string;
  readonly client_id: string;
  readonly date: string;
  readonly method: 'CLIENT' | 'TRAINER';
  /** HTML. */
  readonly method_str: string;
}

/** A client's on-site check-ins. */
@Service()
export class CheckInRecordsService extends ApiService {
  getCheckInRecords = (client_id: string, offset: number) =>
    this.hapiGet<readonly CheckInRecord[]>(KioskSettings.GET_KIOSK_RECORD_REQUEST, { client_id, offset, limit: 10 });
  deleteCheckInRecords = (id: string) => this.hapiDelete(KioskSettings.DELETE_KIOSK_RECORD_REQUEST, id);
}
