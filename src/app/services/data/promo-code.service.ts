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

  /** A failure is told, and gives nothing: an editor works without codes. */
  getAll = () => this.run.load(() => this.hapiGet<readonly Discount[]>(PromoCode.CODE));

  /** Every kind of service has the same list. */
  async getByService(): Promise<PromoCode[] | undefined> {
    const sign = plainText(this.state.globalState.currencySign);
    return (await this.getAll())
      ?.filter((code) => !toBoolean(code.is_archived))
      .map((code) => new PromoCode(code, sign));
  }
}
