import type { BaseSample } from '../base';

export function addWorkoutsLibrarySample(_sample: BaseSample) {
  return {};
}
