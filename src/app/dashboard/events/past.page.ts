import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { EventsByDay } from '#calendar/widgets/events-by-day.widget';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { Frame } from '#core/ui/layout/frame';
import { injectEventList } from './event-list';

/** The sessions and classes that have taken place, the latest first. */
@Component({
  selector: 'app-dashboard-past',
  imports: [EventsByDay, Frame],
  template: `
    <app-frame
      title="Past"
      [hasHead]="false"
      addIcon="funnel-outline"
      [addLabel]="list.filterLabel()"
      [addCount]="list.slice().filterIds.length"
      [isAddOff]="!list.references().trainers.length"
      (add)="list.onFilterClick()"
    >
      <app-events-by-day
        isNewestDayFirst
        emptyText="No past bookings to reconcile"
        emptyImage="assets/img/past_events_empty.svg"
        [slice]="list.slice()"
        [load]="list.load"
        [query]="list.slice().filterIds"
        [trainers]="list.references().trainers"
        [locations]="list.references().locations"
        [categories]="list.references().categories"
      />
    </app-frame>
  `,
})
export class DashboardPastPage extends RouteEnterPage {
  protected readonly list = injectEventList('past');

  ngOnEnter(): void {
    this.list.enter();
  }
}

export const DashboardPastPageModule: Routes = [{ path: '', component: DashboardPastPage }];
