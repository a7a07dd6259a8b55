import type { BaseSample } from '../base';

export function addDashboardSample(_sample: BaseSample) {
  return {};
}
