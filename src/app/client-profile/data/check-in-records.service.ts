/*
 * Reads a client's check-in records ten at a time from a given offset and deletes one by its id,
 * both through the request helpers inherited from ApiService.
 */
import { Service } from '@angular/core';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { OnsiteCheckInRecord } from '#core/models/clients/onsite-check-in-record';
import { ApiService } from '#core/remote/api.service';

/** A client's on-site check-ins. */
@Service()
export class CheckInRecordsService extends ApiService {
  getCheckInRecords = (client_id: string, offset: number) =>
    this.hapiGet<readonly OnsiteCheckInRecord[]>(KioskSettings.GET_KIOSK_RECORD_REQUEST, {
      client_id,
      offset,
      limit: 10,
    });
  deleteCheckInRecords = (id: string) => this.hapiDelete(KioskSettings.DELETE_KIOSK_RECORD_REQUEST, id);
}
