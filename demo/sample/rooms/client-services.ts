import type { BaseSample } from '../base';

export function addClientServicesSample(_sample: BaseSample) {
  return {};
}
