import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { EventService } from '#calendar/data/event.service';
import { EventInfoBoxComponent, InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import { LoaderService } from '#core/feedback/loader.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { mayHaveChanged } from '#core/state/topics';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Frame } from '#core/ui/layout/frame';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { BookingService } from '../data/booking.service';
import { classCost, isClassBookable, keepChoice, withSingleWay } from '../data/pay-rules';
import { injectBookingFlow, MY_BOOKINGS } from '../flow/booking-flow';
import { EventBookingPayOptionsComponent } from '../flow/pay-options.widget';

/** A client books one class, waits for a place in it, or takes back a late cancellation. */
@Component({
  selector: 'app-event-class-booking',
  imports: [EventBookingPayOptionsComponent, EventInfoBoxComponent, Frame, IonButton, ReloadFailed, RichHtml],
  template: `
    <app-frame
      title="Book class"
      [back]="flow.leave"
      [action]="isBookable() ? 'Confirm booking' : ''"
      [hasFoot]="isCancelledLate"
      (confirm)="onSubmit()"
    >
      @if (permission.isFailed) {
        <app-reload-failed [text]="'Ways to pay: ' + permission.failure" (again)="refresh()" />
      }
      <app-event-info-box-component [event]="shown()" isBooking />
      @if (isCancelledLate) {
        <p class="notify">Booking was canceled outside the allowed cancellation policy.</p>
      } @else {
        @if (bookingService.settings.custom_book_class_text; as text) {
          <div class="notify" [appRichHtml]="text"></div>
        }
        <app-event-booking-pay-options-component
          isClass
          [(bookingInfo)]="bookingInfo"
          [cost]="cost()"
          [subId]="event.id"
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
      @if (isCancelledLate) {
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
  private readonly loader = inject(LoaderService);
  private readonly price = injectPrice();
  private readonly navParams = inject(NavParamsService);
  private readonly handOver = injectHandOver('/event-class-booking');

  protected readonly event = this.handOver.event;
  protected readonly isCancelledLate = !!this.event.cancelled_outside_allowed_time_date;
  /** As the service last gave it: the price may have changed, or the client has bought something in the store since. */
  protected readonly permission = itemState<BookingInfo>({
    setting: this.handOver.bookingInfo,
    isInit: true,
    follows: ['holdings'],
  });
  /** With the client's choice. */
  protected readonly bookingInfo = signal(withSingleWay(this.handOver.bookingInfo));
  protected readonly cost = computed(() => classCost(this.event, this.bookingInfo()));
  /** The list that handed it over may be older than its price. */
  protected readonly shown = computed((): InfoBoxEvent =>
    Object.assign(new Event(this.event), this.event, { price: this.cost() ? this.price(this.cost()) : '' }),
  );
  protected readonly isBookable = computed(() => !this.isCancelledLate && isClassBookable(this.bookingInfo()));

  constructor() {
    super();
    keepFresh(
      () => this.permission,
      () => this.refresh(),
    );
  }

  ngOnEnter(): void {
    if (!this.event.id) return this.navParams.backRouter();
    this.flow.enter();
  }

  protected async onSubmit(): Promise<void> {
    const isBooked = await this.flow.bookClass(this.event, this.bookingInfo(), (info) => {
      this.permission.hold(info);
      this.bookingInfo.set(info);
    });
    if (isBooked) this.flow.leave(MY_BOOKINGS);
  }

  protected async onAddMethod(): Promise<void> {
    if (await this.flow.addMethod()) await this.refresh();
  }

  protected onBuy(isOnlyPackageMembershipBooking: boolean): void {
    const permission = this.bookingInfo();
    this.flow.goToStore(
      { event: this.event, permission },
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
    const info = await this.flow.askForClass(this.event);
    if (info) await this.leaveAfter(this.eventService.onJoinWaitingList(info, this.event));
  }
  protected readonly onLeaveWaitingList = () => this.leaveAfter(this.eventService.onLeaveWaitingList(this.event.id));

  protected onRestore(): Promise<void> {
    const restoration = this.eventService.change({
      ask: { header: 'Restore booking', message: 'Are you sure you want to restore your booking?' },
      send: () => this.eventService.restoreClassAfterCancellation(this.event.id),
      expect: 'success',
      done: 'Book has been restored!',
      refused: 'Unable to restore booking',
      changes: ['bookings', 'money'],
    });
    return this.leaveAfter(restoration, MY_BOOKINGS);
  }

  private async leaveAfter(change: Promise<boolean>, target = '/tabs/bookings/classes'): Promise<void> {
    if (await mayHaveChanged(change)) this.flow.leave(target);
  }

  /** A failure shows on the page: a toast would hide that the purchase went through. */
  protected async refresh(): Promise<void> {
    const { flow, permission } = this;
    await this.loader.hold(() => permission.load(async () => dataOf(await flow.readClass(this.event))));
    if (permission.isFailed) return;
    this.bookingInfo.update((earlier) => withSingleWay(keepChoice(permission.setting, earlier)));
  }
}

export const EventClassBookingPageModule: Routes = [{ path: '', component: EventClassBookingPage }];
