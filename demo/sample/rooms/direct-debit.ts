import type { BaseSample } from '../base';

export function addDirectDebitSample(_sample: BaseSample) {
  return {};
}
