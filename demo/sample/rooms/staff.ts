import type { BaseSample } from '../base';

export function addStaffSample(_sample: BaseSample) {
  return {};
}
