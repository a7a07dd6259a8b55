import type { BaseSample } from '../base';

export function addDiscountsSample(_sample: BaseSample) {
  return {};
}
