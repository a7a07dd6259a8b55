import { Component } from '@angular/core';
import { EventSkeletonItemComponent } from './event-skeleton-item.widget';

/** Stands where events will be, by their days, while they load. */
@Component({
  selector: 'app-event-skeleton-list-component',
  imports: [EventSkeletonItemComponent],
  host: { role: 'status', 'aria-label': 'Loading' },
  template: `
    @for (rows of DAYS; track $index) {
      <i></i>
      @for (row of rows; track $index) {
        <app-event-skeleton-item-component aria-hidden="true" />
      }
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
export class EventSkeletonListComponent {
  protected readonly DAYS = [3, 4, 3].map((length) => Array.from({ length }));
}
