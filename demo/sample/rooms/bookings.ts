/*
 * Adds no records and returns no names for the sample.
 */
import type { BaseSample } from '../base';

export function addBookingsSample(_sample: BaseSample) {
  return {};
}
