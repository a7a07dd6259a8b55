import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { PricePipe } from '#core/ui/display/price.pipe';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { ClockService } from '#core/data/clock.service';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Hint } from '#core/ui/display/hint.directive';
import { joinMarkup, nameHtml } from '#core/format/markup';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { bookingArea } from '../row/booking-area';
import { injectClientBooking } from '../row/client-booking';
import { eventDisplay, shownEvent, Viewer } from '../row/event-display';
import { injectTrainerActions } from '../row/trainer-actions';

const DESCRIPTION_DIALOG = lazyDialog(() =>
  import('../row/description-booking.dialog').then((m) => m.DescriptionBookingComponent),
);

/** One session or class, as every list of them shows it, to trainers and to clients. */
@Component({
  selector: 'app-event-item-component',
  imports: [AvatarRandomComponent, Hint, IonIcon, NamePipe, NgTemplateOutlet, PlainPipe, PricePipe],
  templateUrl: './event-item.widget.html',
  styleUrl: './event-item.widget.scss',
  host: {
    '(click)': 'onTap()',
    '[class.classes]': 'isClasses()',
    '[class.tile]': 'isCalendarDayView()',
    '[class.low]': 'isLessThan1Hour()',
    '[class.cancelled]': 'event().cancelled',
  },
})
export class EventItemComponent {
  readonly event = input.required<Event>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  /** They colour the rows of the calendar. */
  readonly categories = input<readonly EventCategory[]>([]);

  /** The row stands in the trainer's calendar, or in a list that offers the same actions. */
  readonly isCalendarEvent = input(false, { transform: booleanAttribute });
  /** The row fills a tile of the day view, which hands its own taps on through `onClick(true)`. */
  readonly isCalendarDayView = input(false, { transform: booleanAttribute });
  /** The tile is low: everything goes on one line. */
  readonly isLessThan1Hour = input(false, { transform: booleanAttribute });

  /** A client looks for classes: the row offers to book, to wait and to cancel. */
  readonly isClasses = input(false, { transform: booleanAttribute });
  /** How many classes of this day the client has booked. */
  readonly numOfClassBookings = input(0);
  readonly showBookingStatus = input(false, { transform: booleanAttribute });
  /** The row is part of a booking in progress, and does nothing when tapped. */
  readonly isBooking = input(false, { transform: booleanAttribute });
  readonly isMakingPayment = input(false, { transform: booleanAttribute });
  readonly paymentAmount = input<number | string>();
  readonly isSessionRequest = input(false, { transform: booleanAttribute });
  readonly isHideSessionCost = input(false, { transform: booleanAttribute });

  /** A client joined or left the waiting list, or cancelled, and the list has to load again. */
  readonly refresh = output();

  private readonly alert = inject(AlertService);
  private readonly book = injectClientBooking();
  private readonly business = inject(BusinessService);
  private readonly clock = inject(ClockService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogs = inject(DialogService);
  private readonly openActions = injectTrainerActions();
  private readonly price = new PricePipe();
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);

  protected readonly isClientApp = computed(() => this.storage.isClientApp());
  private readonly viewer = computed((): Viewer => ({
    isClient: this.isClientApp(),
    id: this.storage.getUser().id,
    hideBookingPrices: this.business.isBookingPriceHidden(),
    settings: this.state.globalState.clientSettings,
    price: (amount) => this.price.transform(amount),
    trainers: this.trainers(),
    locations: this.locations(),
    categories: this.categories(),
    isCalendarEvent: this.isCalendarEvent(),
    isClasses: this.isClasses(),
    isHideSessionCost: this.isHideSessionCost(),
    numOfClassBookings: this.numOfClassBookings(),
  }));
  protected readonly eventDisplay = computed(() => eventDisplay(this.event(), this.viewer(), this.clock.now()));
  protected readonly area = computed(() =>
    this.isClasses()
      ? bookingArea(this.event(), this.eventDisplay(), this.state.globalState.clientSettings)
      : undefined,
  );
  protected readonly facts = computed(() => {
    const { trainerName, locationName, shownPrice, duration, subTitle } = this.eventDisplay();
    const forTrainers = this.isCalendarDayView()
      ? [locationName, duration, `${subTitle} ${shownPrice}`.trim()]
      : [locationName, shownPrice, duration, subTitle];
    const facts = this.isClientApp() ? [trainerName, locationName, shownPrice, duration] : forTrainers;
    return facts.filter((fact) => fact.trim());
  });
  protected readonly isReconciled = computed(() => this.business.isEventReconciled(this.event()));
  /** It has taken place, and is still to be reconciled by who looks at it. */
  readonly isUnreconciled = computed(
    () => !this.isClientApp() && !this.event().cancelled && this.business.isAllowReconcile(this.event()),
  );

  /** What a tap on the row does; a tile of the day view calls it with `isForced`. */
  async onClick(isForced = false): Promise<void> {
    if (this.isCalendarDayView() && !isForced) return;
    if (this.isClientApp()) {
      const place = { isClasses: this.isClasses(), isSessionRequest: this.isSessionRequest() };
      const booking = this.isClosed() ? undefined : this.book(this.event(), this.eventDisplay(), place);
      if ((await mayHaveChanged(booking)) && !this.destroyRef.destroyed) this.refresh.emit();
    } else {
      // Whatever lists the event loads again by itself.
      await this.openActions(this.event(), this.eventDisplay(), this.isCalendarEvent());
    }
  }

  protected async onTap(): Promise<void> {
    const event = this.event();
    if (this.isClientApp()) {
      if (this.isClosed()) return;
      if (event.class_cancellation_policy && !this.eventDisplay().isBooked) {
        const inputs = { event: shownEvent(event, this.eventDisplay()) };
        if (!(await this.dialogs.open(DESCRIPTION_DIALOG, inputs))) return;
      }
    }
    await this.onClick();
  }

  protected tellMore(tap: MouseEvent): void {
    tap.stopPropagation();
    const { description, title } = this.eventDisplay();
    void this.alert.info(joinMarkup(description.split(/\r?\n/).map(nameHtml)), String(title));
  }

  /** Nothing follows a client's tap. */
  private isClosed(): boolean {
    return this.isBooking() || !!this.area()?.isClosed;
  }
}
