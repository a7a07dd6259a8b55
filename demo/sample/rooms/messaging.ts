import type { BaseSample } from '../base';

export function addMessagingSample(_sample: BaseSample) {
  return {};
}
