import { StoreSetting } from '#core/models/services/store-setting';
import { Purchase } from './purchase';

/**
 * What comes between the tap on "Buy" and the purchase. Each step may stop it; the last one pays. `checkPrice` asks only when
 * the price is no longer the one that the client has seen.
 */
export type BuyStep =
  | 'confirmPrice'
  | 'checkPrice'
  | 'checkPaypalOrder'
  | 'addMethod'
  | 'checkDuplicate'
  | 'payByPaypal'
  | 'payByPaysmart'
  | 'buy';

export interface BuyTerms {
  /** As the store has just reloaded it. */
  readonly setting: StoreSetting;
  readonly isDebitsuccess: boolean;
  readonly isPaypalChosen: boolean;
}

type Decided = Pick<Purchase, 'price' | 'isFullDiscount' | 'isByPaysmart' | 'paypal'>;

export function buySteps(purchase: Decided, terms: BuyTerms): readonly BuyStep[] {
  const { clientpay_is_empty, client_has_pay_method_connected } = terms.setting;
  const isFree = purchase.price === 0;
  const isPaypal = purchase.paypal === 'only' || (purchase.paypal === 'choice' && terms.isPaypalChosen);
  const lacksMethod = clientpay_is_empty && !isPaypal && !purchase.isFullDiscount;
  // Paysmart's form takes the new method together with the payment.
  const isStraight = lacksMethod && (isFree || purchase.isByPaysmart);
  const isUnasked = isFree || (terms.isDebitsuccess && !client_has_pay_method_connected);
  const steps: readonly [BuyStep, unknown][] = [
    // Before a long form too.
    ['checkPrice', isUnasked],
    ['checkPaypalOrder', !isPaypal],
    ['addMethod', lacksMethod && !isStraight],
    ['checkDuplicate', !isStraight],
    [isUnasked ? 'checkPrice' : 'confirmPrice', true],
    [isPaypal ? 'payByPaypal' : purchase.isByPaysmart ? 'payByPaysmart' : 'buy', true],
  ];
  return steps.flatMap(([step, isNeeded]) => (isNeeded ? step : []));
}
