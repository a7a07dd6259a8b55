/*
 * Turns the stored payment type records into `PaymentType` models, narrows them for one brand, and
 * gives the same list to lookups by value and to the rules that build the choices.
 */
import { Service } from '@angular/core';
import { modelsOf } from '#core/format/lists';
import { User } from '#core/models/account/user';
import { PaymentType } from '#core/models/payments/payment-type';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/base/storage-keys';
import { TypeOptions, typesFor } from './payment-type-rules';

/** The business's payment types, kept for 10 minutes. */
@Service()
export class PaymentTypeService extends ApiService {
  async getAll(): Promise<PaymentType[]> {
    const records = await this.getStorageData<object[]>(PaymentType.CODE, StorageKeys.TIME_REFRESH_10MINS);
    const types = modelsOf(PaymentType, records);
    // One brand gets only the types whose `value` contains `debitsuccess_`. The other methods
    // start from `getAll`, so they see the narrowed list too.
    const isDebitsuccessOnly = this.state.brand.name === User.HALVORA_BRAND_NAME;
    return isDebitsuccessOnly ? types.filter(({ value }) => value.includes('debitsuccess_')) : types;
  }

  // No screen uses what follows.

  getByValue = async (value: string) => (await this.getAll()).find((type) => type.value === value);
  getPaymentTypes = async (options?: TypeOptions) => typesFor(await this.getAll(), options);
}
