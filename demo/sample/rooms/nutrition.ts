import type { BaseSample } from '../base';

export function addNutritionSample(_sample: BaseSample) {
  return {};
}
