import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { EventService } from '#calendar/data/event.service';
import { EventInfoBoxComponent, InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import { injectRenewShown } from '#calendar/widgets/row-display';
import { injectPrice } from '#core/ui/display/price.pipe';
import { findById } from '#core/base/records-by-id';
import { DATE_TIME_PATTERN, isFuture, parseDate } from '#core/format/dates';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { BookingService } from '../data/booking.service';
import { injectClassView } from '../data/client-preferences';
import { classCost, isClassBookable, renewChoice, withSingleWay } from '../data/pay-rules';
import { injectBookingFlow, MY_BOOKINGS } from '../flow/booking-flow';
import { EventBookingPayOptionsComponent } from '../flow/pay-options.widget';

interface Offer {
  readonly event: InfoBoxEvent;
  readonly info: BookingInfo;
}

/** A client books one class, waits for a place in it, or takes back a late cancellation. */
@Component({
  selector: 'app-event-class-booking',
  imports: [EventBookingPayOptionsComponent, EventInfoBoxComponent, Frame, IonButton, Loaded, RichHtml],
  template: `
    <app-frame
      title="Book class"
      [slice]="offer"
      [back]="flow.leave"
      [action]="isBookable() ? 'Confirm booking' : ''"
      [hasFoot]="isCancelledLate()"
      (confirm)="onSubmit()"
    >
      <app-loaded [slice]="offer" [load]="load">
        <ng-template>
          <app-event-info-box-component [event]="shown()" isBooking />
          @if (isCancelledLate()) {
            <p class="notify">Booking was canceled outside the allowed cancellation policy.</p>
          } @else {
            @if (bookingService.settings.custom_book_class_text; as text) {
              <div class="notify" [appRichHtml]="text"></div>
            }
            <app-event-booking-pay-options-component
              isClass
              [(bookingInfo)]="bookingInfo"
              [cost]="cost()"
              [subId]="event().id"
              [isShowStore]="flow.isShowStore(bookingInfo())"
              (triggerStore)="onBuy($event)"
              (addMethod)="onAddMethod()"
            />
            @let details = bookingInfo().class_details;
            @if (details && !details.disable_waiting_list) {
              <div class="buttons padded">
                @if (details.waiting_list_join_enabled) {
                  <ion-button (click)="onJoinWaitingList()">Join waiting list</ion-button>
                }
                @if (details.is_full_class && details.waiting_list_joined) {
                  <ion-button fill="outline" (click)="onLeaveWaitingList()">Leave waiting list</ion-button>
                }
              </div>
            }
          }
        </ng-template>
      </app-loaded>
      @if (isCancelledLate()) {
        <ion-button second color="success" (click)="onRestore()">Restore booking</ion-button>
      }
    </app-frame>
  `,
  styles: `
    :host ::ng-deep ion-header ion-toolbar {
      --background: linear-gradient(100deg, var(--booking-header) 60%, var(--booking-header-second));
      --color: var(--brand-label-color);

      ion-icon {
        color: var(--brand-label-color);
      }
    }
  `,
})
export class EventClassBookingPage extends RouteEnterPage {
  protected readonly bookingService = inject(BookingService);
  protected readonly flow = injectBookingFlow();
  private readonly eventService = inject(EventService);
  private readonly price = injectPrice();
  private readonly navParams = inject(NavParamsService);
  private readonly renewShown = injectRenewShown();
  private readonly state = inject(StateService);
  private readonly view = injectClassView();
  private readonly handOver = injectHandOver('/event-class-booking');

  /**
   * The class with how it may be booked. They load together: the one says how many places are left, the other whether
   * there is any.
   */
  protected readonly offer = itemState<Offer>({
    setting: { event: this.handOver.event, info: this.handOver.bookingInfo },
    isInit: true,
    follows: ['bookings', 'holdings'],
  });
  protected readonly event = computed(() => this.offer.setting.event);
  protected readonly isCancelledLate = computed(() => !!this.event().cancelled_outside_allowed_time_date);
  /** With the client's choice. */
  protected readonly bookingInfo = linkedSignal<BookingInfo, BookingInfo>({
    source: () => this.offer.setting.info,
    computation: (info, earlier) => withSingleWay(earlier ? renewChoice(info, earlier.value) : info),
  });
  protected readonly cost = computed(() => classCost(this.event(), this.bookingInfo()));
  /** The list may be older than the price. */
  protected readonly shown = computed((): InfoBoxEvent =>
    Object.assign(new Event(this.event()), this.event(), { price: this.cost() ? this.price(this.cost()) : '' }),
  );
  protected readonly isBookable = computed(() => !this.isCancelledLate() && isClassBookable(this.bookingInfo()));

  protected readonly load = async (): Promise<Offer> => {
    const { event } = this.offer.setting;
    const [reply, renewed] = await Promise.all([this.flow.readClass(event), this.renewed(event)]);
    return { event: renewed, info: dataOf(reply) };
  };

  ngOnEnter(): void {
    if (!this.event().id) return this.navParams.backRouter();
    this.flow.enter();
    // The trainer may have moved the class since its list was loaded.
    this.offer.expire();
  }

  protected async onSubmit(): Promise<void> {
    const show = (info: BookingInfo) => this.offer.hold({ event: this.event(), info });
    const isBooked = await this.flow.bookClass(this.event(), this.bookingInfo(), show);
    if (isBooked) this.flow.leave(MY_BOOKINGS);
  }

  protected async onAddMethod(): Promise<void> {
    if (await this.flow.addMethod()) this.offer.markStale();
  }

  protected onBuy(isOnlyPackageMembershipBooking: boolean): void {
    const permission = this.bookingInfo();
    this.flow.goToStore(
      { event: this.event(), permission },
      {
        bookingType: BookingInfo.CLASS_BOOKING,
        allowPackageIds: permission.restricPackages,
        allowMembershipIds: permission.restricMemberships,
        isOnlyPackageMembershipBooking,
      },
    );
  }

  /** The question says what moving up will cost, so it is asked with what holds by now. */
  protected async onJoinWaitingList(): Promise<void> {
    const info = await this.flow.askForClass(this.event());
    if (info) await this.leaveAfter(this.eventService.onJoinWaitingList(info, this.event()));
  }
  protected readonly onLeaveWaitingList = () => this.leaveAfter(this.eventService.onLeaveWaitingList(this.event().id));

  protected onRestore(): Promise<void> {
    const restoration = this.eventService.change({
      ask: { header: 'Restore booking', message: 'Are you sure you want to restore your booking?' },
      send: () => this.eventService.restoreClassAfterCancellation(this.event().id),
      expect: 'success',
      done: 'Book has been restored!',
      refused: 'Unable to restore booking',
      changes: ['bookings', 'money'],
    });
    return this.leaveAfter(restoration, MY_BOOKINGS);
  }

  private async renewed(event: Event): Promise<Event> {
    const { availableClasses } = this.state.dashboardState;
    // The one that shows: the other may have loaded for other trainers.
    const list = this.view.value() === 'list' ? availableClasses : availableClasses.calendar;
    try {
      return findById(list.items, event.id) ? await this.renewShown(list, event) : event;
    } catch (error) {
      // What has begun stands in no list; why it can't be booked then comes with the ways to pay.
      if (isFuture(parseDate(event.date, DATE_TIME_PATTERN))) throw error;
      return event;
    }
  }

  private async leaveAfter(change: Promise<boolean>, target = '/tabs/bookings/classes'): Promise<void> {
    if (await mayHaveChanged(change)) this.flow.leave(target);
  }
}

export const EventClassBookingPageModule: Routes = [{ path: '', component: EventClassBookingPage }];
