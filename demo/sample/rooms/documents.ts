/*
 * Adds no records and returns an empty object.
 */
import type { BaseSample } from '../base';

export function addDocumentsSample(_sample: BaseSample) {
  return {};
}
