import type { BaseSample } from '../base';

export function addClientAreaSample(_sample: BaseSample) {
  return {};
}
