import type { BaseSample } from '../base';

export function addExpensesSample(_sample: BaseSample) {
  return {};
}
