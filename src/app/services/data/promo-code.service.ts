import { Service } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { PromoCode } from '#core/models/services/promo-code';
import { toBoolean } from '#core/models/value-parsers';
import { ApiService } from '#core/remote/api.service';
import { Discount } from './discount.service';

/** The codes that a trainer can apply when assigning a service. */
@Service()
export class PromoCodeService extends ApiService {
  private readonly run = injectRun();

  /** An editor works without codes: a refusal is told, and gives none. */
  getAll = async () => (await this.run.lookUp(() => this.hapiGet<readonly Discount[]>(PromoCode.CODE), null)) ?? [];

  /** Every kind of service has the same list. */
  async getByService(): Promise<PromoCode[]> {
    const sign = plainText(this.state.globalState.currencySign);
    return (await this.getAll())
      .filter((code) => !toBoolean(code.is_archived))
      .map((code) => new PromoCode(code, sign));
  }
}
