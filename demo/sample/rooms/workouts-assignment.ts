import type { BaseSample } from '../base';

export function addWorkoutsAssignmentSample(_sample: BaseSample) {
  return {};
}
