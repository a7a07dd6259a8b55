import { Service } from '@angular/core';
import { isTrue } from '../format/checks';
import { Raw } from '../models/record';
import { ClientAreaSettings } from '../models/settings/client-area-settings';
import { ApiService } from '../remote/api.service';

/** What the business offers its clients. Read in both modes, and never cached. */
@Service()
export class ClientAreaService extends ApiService {
  /** The record as it comes: read its flags with `isTrue`. Name the fields that you read as the type argument. */
  getClientAreaSettings = <T = Raw>() => this.hapiGet<T>(ClientAreaSettings.CODE);

  /** Notes of payments and charges stay optional while the setting can't be read. */
  areNotesMandatory = () =>
    this.getClientAreaSettings().then(
      (reply) => isTrue(reply?.data?.['make_payment_and_charge_notes_mandatory']),
      () => false,
    );
}
