import type { BaseSample } from '../base';

export function addAssessmentsSample(_sample: BaseSample) {
  return {};
}
