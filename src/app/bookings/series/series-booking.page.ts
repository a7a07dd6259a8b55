/*
 * Lets the client book the classes of a series singly or pay for several together. `bookingItems`
 * is the central state: each entry holds an event with its own booking record, and the sum, the
 * pay button and the class unfolded at first are derived from it. A choice in the pay widget
 * returns through `choose` and replaces one record. Fresh permissions from the server pass through
 * `itemsOf` together with the held entries. A trip to the store parks the entries, and the page
 * picks them up from the shared state on return.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Routes } from '@angular/router';
import { EventService } from '#calendar/data/event.service';
import { EventItemComponent } from '#calendar/widgets/event-item.widget';
import { EventSkeletonListComponent } from '#calendar/widgets/event-skeleton-list.widget';
import { formatDay, toDay } from '#core/format/day';
import { injectRun } from '#core/feedback/run';
import { listOf } from '#core/format/lists';
import { injectPrice } from '#core/ui/display/price.pipe';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { listState, rowsOf } from '#core/state/list-state';
import { ClassBookingItem } from '#core/state/slices/bookings';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { injectBookingFlow, MY_BOOKINGS } from '../flow/booking-flow';
import { EventBookingPayOptionsComponent } from '../flow/pay-options.widget';
import { injectRowLists } from '../flow/row-lists';
import { SeriesClass } from './series-class.widget';
import { injectSeriesPayment } from './series-payment';
import { costOf, itemsOf, paymentOf } from './series-rules';

/** The classes of one series: each is booked with a credit by itself, or paid for together with others. */
@Component({
  selector: 'app-event-classes-booking',
  imports: [
    EventBookingPayOptionsComponent,
    EventItemComponent,
    EventSkeletonListComponent,
    Frame,
    List,
    Row,
    SeriesClass,
  ],
  template: `
    <app-frame
      title="Book recurring classes online"
      [back]="flow.leave"
      [action]="payLabel()"
      [slice]="bookingItems"
      (confirm)="onPay()"
    >
      <app-list emptyText="No available classes" [load]="load" [groupBy]="dayOf" [groupTitle]="titleOf">
        <div *appRow="let item of bookingItems">
          <app-event-item-component
            isBooking
            [event]="item.event"
            [trainers]="rows.lists().trainers"
            [locations]="rows.lists().locations"
            [isMakingPayment]="payment().ids.includes(item.event.id)"
            [paymentAmount]="costOf(item)"
            (click)="toggle(item)"
          />
          @if (item.event.id === selectedId()) {
            <app-series-class [item]="item" (book)="onBook(item)" (cancelBooking)="onCancel(item)">
              <app-event-booking-pay-options-component
                isClass
                isMultiBooking
                [bookingInfo]="item.bookingInfo"
                [cost]="costOf(item)"
                [subId]="item.event.id"
                [purchasePaymode]="paymodeOfOthers()"
                [isShowStore]="flow.isShowStore(item.bookingInfo)"
                (bookingInfoChange)="choose(item, $event)"
                (triggerStore)="onBuy()"
                (addMethod)="onAddMethod()"
              />
            </app-series-class>
          }
        </div>
        <app-event-skeleton-list-component loading />
      </app-list>
    </app-frame>
  `,
})
export class EventClassesBookingPage extends RouteEnterPage {
  protected readonly flow = injectBookingFlow();
  protected readonly rows = injectRowLists();
  private readonly eventService = inject(EventService);
  private readonly navParams = inject(NavParamsService);
  private readonly price = injectPrice();
  private readonly run = injectRun();
  private readonly handOver = injectHandOver('/event-classes-booking');

  /**
   * A `bookingType` in the hand-over marks the return from the store, and the list then starts
   * with the parked entries. Otherwise it starts empty. The initialiser reads `handOver`, which
   * must stay declared above.
   */
  protected readonly bookingItems = listState<ClassBookingItem>({
    items: this.handOver.bookingType ? inject(StateService).dashboardState.bookingInfo.bookingItems : [],
    pageSize: 0,
    timeRefresh: 0,
    // What the client holds decides how each class can be paid.
    follows: ['holdings', 'bookings', 'method'],
    // `choose` passes the same event id to `change`, so both must go by one key.
    keyOf: ({ event }) => event.id,
  });
  private readonly firstId = computed(() => this.bookingItems.items[0]?.event.id);
  /**
   * Unfolds the first class, and `toggle` can then overrule it. The value resets only when the
   * first id itself changes: a new pay mode alters the entries but not `firstId`, so the open
   * class stays open. An empty list gives undefined.
   */
  protected readonly selectedId = linkedSignal(this.firstId);
  protected readonly payment = computed(() => paymentOf(this.bookingItems.items));
  /** Leaves out the unfolded class, or its own pay mode could never be changed. */
  protected readonly paymodeOfOthers = computed(
    () => paymentOf(this.bookingItems.items.filter(({ event }) => event.id !== this.selectedId())).purchasePaymode,
  );
  /**
   * Gets the `payment` signal rather than its value, so the ids and the sum can be read as they
   * stand when the payment runs.
   */
  private readonly pay = injectSeriesPayment({
    payment: this.payment,
    refresh: () => this.refresh(),
    markStale: () => this.bookingItems.markStale(),
  });
  /**
   * The label is empty while no class is part of the joint payment, and names the total as soon as
   * one is.
   */
  protected readonly payLabel = computed(() =>
    this.payment().ids.length ? `Make a payment ${this.price(this.payment().totalCost)}` : '',
  );

  protected readonly costOf = costOf;
  protected readonly dayOf = ({ event }: ClassBookingItem) => toDay(event.date);
  protected readonly titleOf = (day: string) => formatDay(day, 'dd MMMM, EEEE');
  /**
   * The held entries go in beside the fresh ones, so `itemsOf` can take both into account.
   * `refresh` does the same outside the list's own loading.
   */
  protected readonly load = async () => {
    const entries = rowsOf(await this.eventService.getRecurringBookingPermissions(this.handOver.event.id));
    return itemsOf(entries, this.bookingItems.items);
  };

  ngOnEnter(): void {
    // The series is fetched by this id, so without one the page goes back before the booking flow
    // is entered.
    if (!this.handOver.event.id) return this.navParams.backRouter();
    this.flow.enter();
  }

  protected toggle({ event }: ClassBookingItem): void {
    // With class 12 open, a tap on 12 gives undefined and folds it, while a tap on 15 opens 15 in
    // its place. As one id is held, two classes are never open together.
    this.selectedId.update((id) => (id === event.id ? undefined : event.id));
  }

  protected choose({ event }: ClassBookingItem, bookingInfo: BookingInfo): void {
    // Replaces the entry with a copy instead of writing into it, so the signals that depend on the
    // list see a change and work out the sum and the pay modes again.
    this.bookingItems.change(event.id, (item) => ({ ...item, bookingInfo }));
  }

  protected async onBook(item: ClassBookingItem): Promise<void> {
    // The callback puts a record that the flow hands back into the same entry, so the list does
    // not keep the earlier one.
    await this.flow.bookClass(item.event, item.bookingInfo, (info) => this.choose(item, info));
  }

  protected async onCancel({ event }: ClassBookingItem): Promise<void> {
    await this.eventService.onCancelClass(event);
  }

  protected async onPay(): Promise<void> {
    // Leaves for the client's bookings only after a payment that reports success; otherwise the
    // page stays open.
    if (await this.pay()) this.flow.leave(MY_BOOKINGS);
  }

  protected async onAddMethod(): Promise<void> {
    // A new pay method can change what each class offers, so the list is marked stale, but only if
    // one was really added.
    if (await this.flow.addMethod()) this.bookingItems.markStale();
  }

  protected onBuy(): void {
    const { event, bookingInfo: permission } = this.handOver;
    // The record from the hand-over is parked as `permission`, apart from the records of the
    // single classes, which travel inside `bookingItems`.
    const parked = { event, permission, bookingItems: this.bookingItems.items };
    this.flow.goToStore(parked, { bookingType: BookingInfo.MULTI_CLASS_BOOKING });
  }

  /**
   * Gives false when the load brought no result, and the held entries then stay as they are. An
   * empty array is truthy, so a series without entries counts as a success.
   */
  private async refresh(): Promise<boolean> {
    const entries = await this.run.load(() => this.eventService.getRecurringBookingPermissions(this.handOver.event.id));
    if (entries) this.bookingItems.items = itemsOf(listOf(entries), this.bookingItems.items);
    return !!entries;
  }
}

export const EventClassesBookingPageModule: Routes = [{ path: '', component: EventClassesBookingPage }];
