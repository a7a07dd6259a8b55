/*
 * Shows the managed client's bookings in an upcoming and a past tab, each with its own slice of
 * the client's state and its own loader. The day widget gets both as inputs. A loader asks
 * ClientService for one page of the client's bookings, has the rows made into Event models with a
 * comparer for their order, and wraps them as list rows. The trainers and locations come from
 * shared reference lists.
 */
import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { asModels, soonestFirst } from '#calendar/data/as-models';
import { injectReferenceLists } from '#calendar/data/reference-lists';
import { EventsByDay } from '#calendar/widgets/events-by-day.widget';
import { ClientService } from '#core/data/client.service';
import { toDay } from '#core/format/day';
import { Event } from '#core/models/calendar/event';
import { injectManagedClient } from '#core/data/managed-client';
import { NavParamsService } from '#core/page/nav-params.service';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';

/**
 * These keys tie a tab to its pane and are also the values of activeTab, so the tab list, the
 * panes and the signal have to use the same constants.
 */
const UPCOMING = 'client_sessions_classes_upcoming_tab';
const PAST = 'client_sessions_classes_past_tab';
const EVENT_TABS = [
  { key: UPCOMING, title: 'Upcoming' },
  { key: PAST, title: 'Past' },
];

/**
 * Turns the days around but not the bookings within a day. Comparing b with a puts the later day
 * first: for a on 2024-05-03 and b on 2024-05-04 the result is positive, so b goes ahead. On the
 * same day localeCompare gives 0, which is falsy, and soonestFirst decides.
 */
const newestDayFirst = (a: Event, b: Event) => toDay(b.date).localeCompare(toDay(a.date)) || soonestFirst(a, b);

/** The sessions and classes that the managed client is booked into. */
@Component({
  selector: 'app-clients-events',
  imports: [EventsByDay, Frame, IonButton, Pane, Tabbed],
  template: `
    <app-frame title="Bookings" [subTitle]="managed.name()" [back]="onBack" [isScrolled]="false">
      <app-tabbed [tabs]="EVENT_TABS" [(active)]="activeTab">
        <ng-template [appPane]="UPCOMING">
          <app-events-by-day
            emptyText="No upcoming bookings found"
            emptyImage="assets/img/upcoming_events_empty.svg"
            [slice]="managed.slices().events.upcoming"
            [load]="getUpcomingEvents"
            [trainers]="references.lists().trainers"
            [locations]="references.lists().locations"
          >
            <ion-button empty (click)="gotoCalendar()">New booking</ion-button>
          </app-events-by-day>
        </ng-template>
        <ng-template [appPane]="PAST">
          <app-events-by-day
            isNewestDayFirst
            isCalendarEvent
            emptyText="No past bookings found"
            emptyImage="assets/img/past_events_empty.svg"
            [slice]="managed.slices().events.past"
            [load]="getPastEvents"
            [trainers]="references.lists().trainers"
            [locations]="references.lists().locations"
          />
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsEventsPage {
  private readonly clientService = inject(ClientService);
  private readonly navParams = inject(NavParamsService);
  protected readonly managed = injectManagedClient();
  protected readonly references = injectReferenceLists();

  /**
   * Repeated as members because a template reads names from its class, not from the module.
   */
  protected readonly EVENT_TABS = EVENT_TABS;
  protected readonly UPCOMING = UPCOMING;
  protected readonly PAST = PAST;
  protected readonly activeTab = signal(UPCOMING);

  /**
   * The comparer sees the rows of a single request, so it orders within a page and not across
   * pages.
   */
  protected readonly getUpcomingEvents: LoadPage<Event> = async ({ page }) =>
    rowsOf(asModels(await this.clientService.getUpcomingEvents(this.managed.id(), page), Event, soonestFirst));
  /**
   * The comparer belongs with isNewestDayFirst on the past tab's widget. Change the two together,
   * or the rows and the widget would disagree about the order of days.
   */
  protected readonly getPastEvents: LoadPage<Event> = async ({ page }) =>
    rowsOf(asModels(await this.clientService.getPastEvents(this.managed.id(), page), Event, newestDayFirst));
  protected readonly onBack = () => this.navParams.backTo(this.managed.home);

  /**
   * The id is read on the click, so the calendar gets the client who is managed at that moment.
   */
  protected readonly gotoCalendar = () =>
    this.navParams.open('/tabs/calendar', { clientId: this.managed.id(), isOpenBooking: true });
}

export const ClientsEventsPageModule: Routes = [{ path: '', component: ClientsEventsPage }];
