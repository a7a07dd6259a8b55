import { Pipe, PipeTransform } from '@angular/core';
import { lines, Text } from '../../format/markup';

/** For `[innerHTML]`: a string is shown as the text it is, markup with its formatting. */
@Pipe({ name: 'markup' })
export class MarkupPipe implements PipeTransform {
  transform(text: Text | null | undefined): string {
    return lines(text ?? '').toString();
  }
}
