import { Component, computed, input } from '@angular/core';
import { splitMarkup, Text } from '../../feedback/markup';
import { NamePipe } from './name.pipe';

/** Facts between bars, as in "Main studio | 60 mins": a line ends at a bar, not within a date or a sum. */
@Component({
  selector: 'app-fact-line',
  imports: [NamePipe],
  template: `@for (fact of facts(); track $index) {
    <span [innerHTML]="fact | name"></span>&ngsp;
  }`,
  styles: `
    :host {
      display: block;
    }

    /* The first begins its line anyway, and may be a long text. */
    span + span {
      display: inline-block;
    }
  `,
})
export class FactLine {
  readonly text = input.required<Text | null | undefined>();

  protected readonly facts = computed(() => splitMarkup(this.text(), /(?<= \|) /));
}
