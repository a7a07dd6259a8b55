import { Service } from '@angular/core';
import { plainText } from '#core/format/plain-text';
import { PromoCode } from '#core/models/services/promo-code';
import { toBoolean } from '#core/models/value-parsers';
import { judge } from '#core/remote/api-reply';
import { ApiService } from '#core/remote/api.service';
import { Discount } from './discount.service';

/** The codes that a trainer can apply when assigning a service. */
@Service()
export class PromoCodeService extends ApiService {
  /** An editor works without codes, so a refusal gives none. */
  async getAll(): Promise<readonly Discount[]> {
    const verdict = judge(await this.hapiGet<readonly Discount[]>(PromoCode.CODE), 'any');
    return verdict.is === 'done' ? verdict.data : [];
  }

  /** Every kind of service has the same list. */
  async getByService(): Promise<PromoCode[]> {
    const sign = plainText(this.state.globalState.currencySign);
    return (await this.getAll())
      .filter((code) => !toBoolean(code.is_archived))
      .map((code) => new PromoCode(code, sign));
  }
}
