import type { BaseSample } from '../base';

export function addSettingsSample(_sample: BaseSample) {
  return {};
}
