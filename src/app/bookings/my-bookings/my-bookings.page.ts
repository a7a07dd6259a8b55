/*
 * Lists the client's upcoming and past bookings in two tabs and opens the event that a
 * notification names. The rows of both tabs and the active tab are kept in slices of the shared
 * dashboard state, not in the page. An event id comes in by two ways, the trigger stream while the
 * page is open and the navigation parameters on entry. Both lead to `openSpecialEvent`, which
 * fetches the first page anew, looks the event up and opens its details.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EventService } from '#calendar/data/event.service';
import { injectRowDisplay, shownEvent } from '#calendar/widgets/row-display';
import { EventsByDay } from '#calendar/widgets/events-by-day.widget';
import { ClientAreaService } from '#core/data/client-area.service';
import { findById } from '#core/base/records-by-id';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isTrue } from '#core/format/checks';
import { Event } from '#core/models/calendar/event';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { UserService } from '#session/data/user.service';
import { BookingService } from '../data/booking.service';
import { injectRowLists } from '../flow/row-lists';

const UPCOMING_MODE = 'upcoming_mode';
const PAST_MODE = 'past_mode';
const MY_BOOKING_TABS = [
  { key: UPCOMING_MODE, title: 'Upcoming' },
  { key: PAST_MODE, title: 'Past' },
];

/** What the client has booked. A notification about an event lands here. */
@Component({
  selector: 'app-bookings-my-booking',
  imports: [EventsByDay, Frame, IonButton, IonIcon, Pane, Tabbed],
  template: `
    <app-frame title="My Bookings" [hasHead]="false" [isScrolled]="false">
      <app-tabbed isSecondLevel [tabs]="tabs" [active]="activeTab()" (activeChange)="show($event)">
        <ng-template [appPane]="UPCOMING_MODE">
          <app-events-by-day
            showBookingStatus
            emptyText="No bookings yet"
            [slice]="state.dashboardState.booking"
            [load]="pullBooking"
            [trainers]="rows.lists().trainers"
            [locations]="rows.lists().locations"
            [isHideSessionCost]="isHideSessionCost()"
          >
            @if (bookingService.offersClasses()) {
              <ion-button empty (click)="navParams.open('/tabs/bookings/classes')">
                <ion-icon slot="start" name="add-outline" aria-hidden="true" />Book a class
              </ion-button>
            }
            @if (bookingService.offersSessions()) {
              <ion-button empty fill="outline" (click)="navParams.open('/booking-session', {})">
                <ion-icon slot="start" name="add-outline" aria-hidden="true" />
                {{ bookingService.isAllowRequestSession() ? 'Request a session' : 'Book a session' }}
              </ion-button>
            }
          </app-events-by-day>
        </ng-template>
        <ng-template [appPane]="PAST_MODE">
          <app-events-by-day
            isNewestDayFirst
            emptyText="No past bookings"
            emptyImage="assets/img/past_events_empty.svg"
            [slice]="state.dashboardState.past"
            [load]="pullPast"
            [trainers]="rows.lists().trainers"
            [locations]="rows.lists().locations"
            [isHideSessionCost]="isHideSessionCost()"
          />
        </ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class BookingsMyBookingPage extends RouteEnterPage {
  protected readonly bookingService = inject(BookingService);
  protected readonly navParams = inject(NavParamsService);
  /**
   * Both tabs and `openSpecialEvent` read names from this one object, so a single `load` renews
   * them for all.
   */
  protected readonly rows = injectRowLists();
  protected readonly state = inject(StateService);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly displayOf = injectRowDisplay();
  private readonly eventService = inject(EventService);
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);

  protected readonly UPCOMING_MODE = UPCOMING_MODE;
  protected readonly PAST_MODE = PAST_MODE;
  protected readonly tabs = MY_BOOKING_TABS;
  /**
   * Upcoming is the fallback until `show` has stored a key on the booking slice.
   */
  protected readonly activeTab = computed(() => this.state.dashboardState.booking.activeTab ?? UPCOMING_MODE);
  /**
   * Starts from the settings already held, so the lists have a value before the reply in
   * `ngOnEnter` arrives. It reads `bookingService` while the fields are set up and must therefore
   * stay below it.
   */
  protected readonly isHideSessionCost = signal(!!this.bookingService.settings.hide_session_cost);

  /**
   * Asks by page number, whereas `pullPast` asks by offset. A forced load waits for fresh client
   * settings first, and if that call fails the bookings are not requested.
   */
  protected readonly pullBooking: LoadPage<Event> = async ({ page, isForced }) => {
    if (isForced) await this.userService.refreshClientSettings();
    return rowsOf(await this.eventService.getClientBookingEvent({ page }));
  };
  protected readonly pullPast: LoadPage<Event> = async ({ offset, isForced }) => {
    if (isForced) await this.userService.refreshClientSettings();
    return rowsOf(await this.eventService.getClientPastEvent(offset));
  };

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, hence the subscription
   * here. Field initialisers run right after `super()`, so `openSpecialEvent` exists even if the
   * stream emits at once.
   */
  constructor() {
    super();
    // While this page is open, a notification causes no navigation, and so no `ngOnEnter`.
    this.state.triggerState
      .pipe(takeUntilDestroyed())
      .subscribe((message) => void this.openSpecialEvent(message?.eventId));
  }

  ngOnEnter(): void {
    // An ordinary visit has no event id, and the call then returns without touching the list.
    void this.openSpecialEvent(this.navParams.read('/tabs/bookings/my-booking').eventId);
    // Not awaited, so entering the page does not wait for it. A reply without data leaves the
    // signal at its last value.
    void this.clientAreaService.getClientAreaSettings().then((reply) => {
      if (reply?.data) this.isHideSessionCost.set(isTrue(reply.data['hide_session_cost']));
    });
  }

  protected show(key: string): void {
    this.state.dashboardState.booking.activeTab = key;
  }

  /** A notification names the event both in the trigger and in the hand-over; it must open once. */
  private readonly openSpecialEvent = oneAtATime(async (eventId: string | undefined) => {
    // Must come first: a trigger message without an event would otherwise switch the tab and
    // expire the list.
    if (!eventId) return;
    const { booking } = this.state.dashboardState;
    // Taken before `expire`, so the lookup further down works on the rows as they stood, whatever
    // the expiry does to the slice.
    const loaded = booking.items;
    this.show(UPCOMING_MODE);
    booking.expire();
    // The names are loaded before the bookings because `displayOf` below needs the trainers and
    // locations for the event it opens.
    const newest = await this.run.load(async () => {
      await this.rows.load();
      return this.eventService.getClientBookingEvent({ page: 1 });
    });
    // Stands before the check of the result, so the handed-over parameters are cleared after a
    // failed load as well.
    this.navParams.clear();
    // A load without a result says nothing about the booking, so this ends without the message
    // that it is not available.
    if (!newest) return;
    // Earlier rows count from the second page on: an event that the new first page lacks is no longer booked.
    const event = findById([...newest, ...loaded.slice(booking.pageSize)], eventId);
    // With a page size of 20 the search covers the new first page and the old rows from index 20
    // on. An event that stood at index 5 and is missing from the new page is not found and leads
    // to the message.
    if (event)
      await this.navParams.open('/event-info', { event: shownEvent(event, this.displayOf(event, this.rows.lists())) });
    else this.toast.danger('This booking is not available');
  });
}

export const BookingsMyBookingPageModule: Routes = [{ path: '', component: BookingsMyBookingPage }];
