/*
 * Adds no records and returns an empty object.
 */
import type { BaseSample } from '../base';

export function addPaymentMethodsSample(_sample: BaseSample) {
  return {};
}
