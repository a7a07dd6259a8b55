import { Component, computed, input } from '@angular/core';
import { splitMarkup, Text } from '../../format/markup';
import { NamePipe } from './name.pipe';

/** Facts between bars, as in "Main studio | 60 mins": a line ends between facts, and the bar there does not show. */
@Component({
  selector: 'app-fact-line',
  imports: [NamePipe],
  template: `@for (fact of facts(); track $index) {
    <span>
      @if ($index) {
        <i>|&ngsp;</i>
      }
      <span [innerHTML]="fact | name"></span></span
    >&ngsp;
  }`,
  styles: `
    :host {
      display: block;
      overflow-x: clip;
      /* Evened out, as the texts of a row are elsewhere, the lines would end within the first fact in Safari. */
      text-wrap: wrap;
      /* The blank between two facts makes room for the bar, and goes where the line ends. */
      word-spacing: 0.6em;
    }

    :host > span {
      word-spacing: normal;
    }

    /* The first begins its line anyway, and may be a long text. */
    :host > span + span {
      display: inline-block;
    }

    /* Stands before its fact: where that begins a line, the bar is cut off with what is outside. */
    i {
      display: inline-block;
      width: 0.85em;
      margin-inline-start: -0.85em;
      font-style: normal;
      text-align: center;
    }
  `,
})
export class FactLine {
  readonly text = input.required<Text | null | undefined>();

  protected readonly facts = computed(() => splitMarkup(this.text(), ' | '));
}
