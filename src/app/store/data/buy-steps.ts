import { StoreSetting } from '#core/models/services/store-setting';
import { Purchase } from './purchase';

/** What comes between the tap on "Buy" and the purchase. Each step may stop it; the last one pays. */
export type BuyStep =
  'confirmPrice' | 'checkPaypalOrder' | 'addMethod' | 'checkDuplicate' | 'payByPaypal' | 'payByPaysmart' | 'buy';

export interface BuyTerms {
  /** As the store has just reloaded it. */
  readonly setting: StoreSetting;
  readonly isDebitsuccess: boolean;
  readonly isPaypalChosen: boolean;
  /** The total that the client saw when tapping. */
  readonly shownTotal: number;
}

type Decided = Pick<Purchase, 'price' | 'total' | 'isFullDiscount' | 'isByPaysmart' | 'paypal'>;

export function buySteps(purchase: Decided, terms: BuyTerms): readonly BuyStep[] {
  const { clientpay_is_empty, client_has_pay_method_connected } = terms.setting;
  const isFree = purchase.price === 0;
  const isPaypal = purchase.paypal === 'only' || (purchase.paypal === 'choice' && terms.isPaypalChosen);
  const lacksMethod = clientpay_is_empty && !isPaypal && !purchase.isFullDiscount;
  // Paysmart's form takes the new method together with the payment.
  const isStraight = lacksMethod && (isFree || purchase.isByPaysmart);
  const isUnasked = isFree || (terms.isDebitsuccess && !client_has_pay_method_connected);
  const steps: readonly [BuyStep, unknown][] = [
    // Nobody is charged a price that they have not seen.
    ['confirmPrice', isUnasked && purchase.total > terms.shownTotal],
    ['checkPaypalOrder', !isPaypal],
    ['addMethod', lacksMethod && !isStraight],
    ['checkDuplicate', !isStraight],
    ['confirmPrice', !isUnasked],
    [isPaypal ? 'payByPaypal' : purchase.isByPaysmart ? 'payByPaysmart' : 'buy', true],
  ];
  return steps.flatMap(([step, isNeeded]) => (isNeeded ? step : []));
}
