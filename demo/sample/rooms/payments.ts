import type { BaseSample } from '../base';

export function addPaymentsSample(_sample: BaseSample) {
  return {};
}
