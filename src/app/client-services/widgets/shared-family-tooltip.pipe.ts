import { Pipe, PipeTransform } from '@angular/core';
import { sharedFamilyTooltip } from '../data/sharing';

@Pipe({ name: 'sharedFamilyTooltip' })
export class SharedFamilyTooltipPipe implements PipeTransform {
  transform(names: readonly string[] | null | undefined): string {
    return sharedFamilyTooltip(names);
  }
}
