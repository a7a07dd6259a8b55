import type { BaseSample } from '../base';

export function addClientProfileSample(_sample: BaseSample) {
  return {};
}
