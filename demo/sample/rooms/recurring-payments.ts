import type { BaseSample } from '../base';

export function addRecurringPaymentsSample(_sample: BaseSample) {
  return {};
}
