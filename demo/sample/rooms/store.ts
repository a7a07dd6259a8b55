import type { BaseSample } from '../base';

export function addStoreSample(_sample: BaseSample) {
  return {};
}
