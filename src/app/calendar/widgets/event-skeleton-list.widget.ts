import { Component } from '@angular/core';
import { Placeholder } from '#core/ui/lists/placeholder';

/** Stands where events will be, by their days, while they load. */
@Component({
  selector: 'app-event-skeleton-list-component',
  imports: [Placeholder],
  template: `
    @for (rows of [3, 4, 3]; track $index) {
      <i></i>
      <app-placeholder [rows]="rows" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    i {
      display: block;
      width: 40%;
      height: 14px;
      margin: var(--space-4) var(--gutter) var(--space-2);
      background: var(--line);
      border-radius: 7px;
    }
  `,
})
export class EventSkeletonListComponent {}
