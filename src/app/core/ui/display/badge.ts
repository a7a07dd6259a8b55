import { Component, input } from '@angular/core';

/** The meaning of a colour. */
export type Tone = 'neutral' | 'brand' | 'info' | 'success' | 'warning' | 'danger';

/** A status in a word or two: `<app-badge tone="danger">Overdue</app-badge>`. */
@Component({
  selector: 'app-badge',
  host: { '[attr.data-tone]': 'tone()' },
  template: '<ng-content />',
  styles: `
    :host {
      display: inline-block;
      padding: 1px var(--space-2);
      color: var(--tone);
      font-size: var(--text-s);
      font-weight: 600;
      background: var(--tone-background);
      border-radius: var(--round-s);
    }
  `,
})
export class Badge {
  readonly tone = input<Tone>('neutral');
}
