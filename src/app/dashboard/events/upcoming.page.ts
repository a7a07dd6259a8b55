import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EventService } from '#calendar/data/event.service';
import { EventsByDay } from '#calendar/widgets/events-by-day.widget';
import { findById } from '#core/base/records-by-id';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { Trainer } from '#core/models/account/trainer';
import { Event } from '#core/models/calendar/event';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { injectEventList, loadUpcoming } from './event-list';

const PATH = '/tabs/dashboard/upcoming';

/** The coming sessions and classes. A push notification about an event lands here, and the event opens. */
@Component({
  selector: 'app-dashboard-upcoming',
  imports: [EventsByDay, Frame, IonButton, IonIcon],
  template: `
    <app-frame
      title="Upcoming"
      [hasHead]="false"
      addIcon="funnel-outline"
      [addLabel]="list.filterLabel()"
      [addCount]="list.slice().filterIds.length"
      [isAddOff]="!list.references().trainers.length"
      (add)="list.onFilterClick()"
    >
      <app-events-by-day
        isCalendarEvent
        [step]="10"
        emptyText="No upcoming bookings found"
        emptyImage="assets/img/upcoming_events_empty.svg"
        [slice]="list.slice()"
        [load]="list.load"
        [query]="list.slice().filterIds"
        [trainers]="list.references().trainers"
        [locations]="list.references().locations"
        [categories]="list.references().categories"
      >
        @if (mayBook()) {
          <ion-button empty (click)="gotoCalendar()">
            <ion-icon slot="start" name="add-outline" aria-hidden="true" /> New booking
          </ion-button>
        }
      </app-events-by-day>
    </app-frame>
  `,
})
export class DashboardUpcomingPage extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly eventService = inject(EventService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();

  protected readonly list = injectEventList('upcoming');
  protected readonly mayBook = computed(() => this.business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION));
  /** The notified event that is being looked up. */
  private readonly eventId = signal('');

  constructor() {
    super();
    // Navigating to the page that already shows causes no `ngOnEnter`. While another page covers this one, the event
    // opens on `ngOnEnter`, since the user may choose to stay on the other page with unsaved changes.
    const router = inject(Router);
    inject(StateService)
      .triggerState.pipe(takeUntilDestroyed())
      .subscribe((trigger) => {
        if (router.url === PATH) void this.openSpecialEvent(trigger?.eventId);
      });
  }

  ngOnEnter(): void {
    this.list.enter();
    void this.openSpecialEvent(this.navParams.read(PATH).eventId);
  }

  protected readonly gotoCalendar = () => this.navParams.open('/tabs/calendar');

  private async openSpecialEvent(id: string | undefined): Promise<void> {
    if (!id || this.eventId()) return;
    this.eventId.set(id);
    const event = await this.loader.hold(() => this.findEvent(id));
    // Otherwise the event would open again on the next entry.
    this.navParams.clear();
    this.eventId.set('');
    if (event) await this.navParams.open('/event', { event: new Event(event) });
  }

  /** It may lie beyond the first page, or belong to a trainer who is filtered out. */
  private async findEvent(id: string): Promise<Event | undefined> {
    const slice = this.list.slice();
    await slice.load(this.list.load);
    const listed = slice.isExpired() ? undefined : findById(slice.items, id);
    if (listed) return listed;
    const answer = await this.run({
      send: () => this.eventService.getById(id),
      expect: (event) => event?.id,
      done: null,
      refused: 'This event is not available',
    });
    return answer?.data;
  }
}

export const DashboardUpcomingPageModule: Routes = [
  { path: '', component: DashboardUpcomingPage, canActivate: [loadUpcoming] },
];
