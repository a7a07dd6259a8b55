import { Component } from '@angular/core';
import { Placeholder } from '#core/ui/lists/placeholder';

/** Stands where one event will be while it loads. */
@Component({
  selector: 'app-event-skeleton-item-component',
  imports: [Placeholder],
  template: `<app-placeholder [rows]="1" />`,
})
export class EventSkeletonItemComponent {}
