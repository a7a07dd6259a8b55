import { Pipe, PipeTransform } from '@angular/core';
import { adjustWord } from '../../format/letter';

/** `'weekly' | letter: Letter.REMOVE_SUFFIX_LY` shows "week". */
@Pipe({ name: 'letter' })
export class LetterPipe implements PipeTransform {
  readonly transform = adjustWord;
}
