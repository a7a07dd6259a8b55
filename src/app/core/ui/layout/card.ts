import { booleanAttribute, Component, input } from '@angular/core';
import { Text } from '../../format/markup';
import { NamePipe, PlainPipe } from '../display/name.pipe';

/** A section of a page: heading, a card of fields or rows, and a note under it. A button beside the heading carries `end`. */
@Component({
  selector: 'app-card',
  imports: [NamePipe, PlainPipe],
  template: `
    @if (heading()) {
      <div class="head">
        <h2 class="heading">{{ heading() | plain }}</h2>
        <ng-content select="[end]" />
      </div>
    }
    <div class="card" [class.padded]="isPadded()"><ng-content /></div>
    @if (note(); as note) {
      <p class="note" [innerHTML]="note | name"></p>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .head {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      margin: var(--space-4) var(--gutter) calc(-1 * var(--space-1));
    }

    .heading {
      margin: 0;
    }

    /* A button stands at the end, a hint beside the heading. */
    .head:not(:has(> .icon-button)) {
      justify-content: space-between;
    }
  `,
})
export class Card {
  readonly heading = input('');
  readonly note = input<Text>();
  /** For free content, such as a text or a chart. Fields and rows bring their own padding. */
  readonly isPadded = input(false, { transform: booleanAttribute });
}
