/*
 * Adds no records and returns an empty object.
 */
import type { BaseSample } from '../base';

export function addTrainingSample(_sample: BaseSample) {
  return {};
}
