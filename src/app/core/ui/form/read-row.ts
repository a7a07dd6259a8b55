import { Component, input } from '@angular/core';

/** A field of a read-only form: its label and its value as plain text. A long value goes under the label. */
@Component({
  selector: 'app-read-row',
  template: `
    <span class="text-soft">{{ label() }}</span>
    <span class="value pre-line">{{ value() }}</span>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-4);
      justify-content: space-between;
      padding: var(--space-3) var(--inset, var(--space-4));
    }

    .value {
      overflow-wrap: anywhere;
      font-weight: 600;
    }

    .value:empty::before {
      color: var(--ink-soft);
      font-weight: 400;
      content: '–' / '';
    }
  `,
})
export class ReadRow {
  readonly label = input.required<string>();
  readonly value = input<string | null>();
}
