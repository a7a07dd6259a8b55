import type { BaseSample } from '../base';

export function addInvoicesSample(_sample: BaseSample) {
  return {};
}
