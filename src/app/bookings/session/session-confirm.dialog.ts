import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { BookingOutcome, EventService } from '#calendar/data/event.service';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { joinMarkup } from '#core/format/markup';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Deed } from '#core/feedback/doubts.service';
import { injectRun } from '#core/feedback/run';
import { BookingService } from '../data/booking.service';
import { keepChoice, withSingleWay } from '../data/pay-rules';
import { deedOf } from '../data/paypal-order';
import { injectBookingFlow } from '../flow/booking-flow';
import { EventBookingPayOptionsComponent } from '../flow/pay-options.widget';
import { injectSessionPermission } from './session-permission';
import { cancellationPolicyOf, PaypalBookedInfo, paypalNoteOf, sessionData, timeInfoOf } from './session-rules';
import { TrainerBox } from './trainer-box.widget';

/** "back" after a booking or a request, "buy" for the trip to the store. */
type Confirmed =
  | { readonly action: 'back'; readonly paypalBookedInfo?: PaypalBookedInfo }
  | { readonly action: 'buy'; readonly bookingInfo: BookingInfo };

/** A client books and pays the chosen session, or sends it to the trainer as a request. */
@Component({
  selector: 'app-bookings-session-confirm',
  imports: [
    Card,
    EventBookingPayOptionsComponent,
    Field,
    Frame,
    IonButton,
    ServerPipe,
    TextAreaContentHeightDirective,
    TextDirective,
    TrainerBox,
  ],
  template: `
    <app-frame title="Confirm booking" [action]="submitTitle()" [isOff]="isDisabled()" (confirm)="onSubmit()">
      <app-trainer-box [isFixed]="true" [trainers]="trainers()" [trainerId]="session().trainer_id" [lines]="lines()" />
      @if (!isRequestSession()) {
        <app-event-booking-pay-options-component
          [(bookingInfo)]="info"
          [cost]="session().cost"
          [isShowStore]="flow.isShowStore(info())"
          (triggerStore)="onBuy()"
          (addMethod)="onAddMethod()"
        />
      } @else if (restrictedWarning(); as warning) {
        <p class="notify notify-danger" [innerHTML]="warning | server"></p>
        @if (bookingService.isStoreOpen()) {
          <div class="buttons padded"><ion-button fill="outline" (click)="onBuy()">Buy from Store</ion-button></div>
        }
      } @else {
        <app-card>
          <app-field label="Enter any comments for the trainer to see (optional)">
            <textarea
              id="session-booking-description"
              rows="5"
              maxlength="500"
              appTextAreaContentHeight
              [(text)]="session().description"
            ></textarea>
          </app-field>
        </app-card>
      }
    </app-frame>
  `,
})
export class BookingsSessionConfirmComponent {
  /** A live record: the page reads the typed comments from it, however this dialog closes. */
  readonly session = input.required<SessionBookingRequest>();
  readonly template = input<SessionTemplate>();
  readonly bookingInfo = input.required<BookingInfo>();
  readonly trainers = input.required<readonly Trainer[]>();
  readonly isRequestSession = input(false);
  readonly templateInfo = input('');
  readonly dialog = inject<DialogRef<Confirmed>>(DialogRef);

  protected readonly bookingService = inject(BookingService);
  protected readonly flow = injectBookingFlow();
  private readonly alert = inject(AlertService);
  private readonly askPermission = injectSessionPermission();
  private readonly eventService = inject(EventService);
  private readonly price = injectPrice();
  private readonly run = injectRun();

  protected readonly info = linkedSignal(() => withSingleWay(this.bookingInfo(), true));
  protected readonly lines = computed(() => {
    const facts = [this.templateInfo(), timeInfoOf(this.session())];
    if (this.isRequestSession()) return facts;
    return [this.session().name, ...facts, cancellationPolicyOf(this.bookingService.settings)];
  });
  protected readonly restrictedWarning = computed(() => {
    const { restricted_services_text: text, exist_way_of_payment } = this.info();
    return text && !exist_way_of_payment ? text.message : '';
  });
  protected readonly submitTitle = computed(() => {
    if (this.isRequestSession()) return 'Send request';
    return this.bookingService.isNoWayToPay(this.info()) ? '' : 'Book session';
  });
  /** `isDisabledBooking` does not count PayPal as a way to pay. */
  protected readonly isDisabled = computed(
    () => !this.isPaypal() && this.eventService.isDisabledBooking(this.info(), this.session().cost),
  );
  private readonly isPaypal = computed(() => this.info().paymode === BookingInfo.PAY_WITH_PAYPAL);

  protected async onSubmit(): Promise<void> {
    if (this.isRequestSession()) return this.onRequestSession();
    const session = this.session();
    const bookSessionData = { session_data: sessionData(session, true), booking_options: { class_id: 0 } } as const;
    const subject = { type: 'session', book_session_data: bookSessionData } as const;
    const isBooked = await this.flow.book({
      refresh: async () => {
        const info = await this.refresh();
        return this.bookingService.isNoWayToPay(info) ? undefined : info;
      },
      send: (info) => this.onBookSession(info, deedOf(subject)),
      paypal: {
        subject,
        pay: () => this.flow.paypalService.sessionPayment({ bookSessionData }),
        done: 'Session has been booked',
        failed: 'Unable to book session',
      },
    });
    if (!isBooked) return;
    this.dialog.close({ action: 'back', ...(this.isPaypal() && { paypalBookedInfo: paypalNoteOf(session) }) });
  }

  protected async onAddMethod(): Promise<void> {
    if (await this.flow.addMethod()) await this.refresh();
  }

  protected onBuy(): void {
    this.dialog.close({ action: 'buy', bookingInfo: this.info() });
  }

  private async refresh(): Promise<BookingInfo | undefined> {
    const fresh = await this.run.load(() => this.askPermission(this.session(), this.template()));
    if (fresh) this.info.update((earlier) => keepChoice(fresh, earlier));
    return fresh && this.info();
  }

  private async onRequestSession(): Promise<void> {
    if (!(await this.refresh())) return;
    const { trainer_id, duration, date, time, location_id, session_type_id, description } = this.session();
    const request = { trainer_id, duration, date, time, location_id, session_type_id, description };
    await this.run({
      once: ['session request', `${trainer_id} ${date} ${time}`],
      send: () => this.eventService.sendRequestSession(request),
      expect: 'success',
      done: 'Your session request has been sent',
      changes: ['bookings'],
      next: () => this.dialog.close({ action: 'back' }),
    });
  }

  private async onBookSession(info: BookingInfo, once: Deed): Promise<BookingOutcome> {
    const isMethodMissing =
      !info.payment.has_pay_method_connected && !info.specific_payment_for_online_package_purchases;
    if (info.paymode === BookingInfo.PAY_WITH_CARD && isMethodMissing) return 'add_method';
    const booking_options = this.eventService.getEventBookingParams(info);
    if (!booking_options) return 'not_booked';
    if (booking_options.mode === BookingInfo.PAY_WITH_CARD && !(await this.confirmPayment())) return 'not_booked';
    const { is } = await this.run.outcome({
      once,
      send: () => this.eventService.bookSession({ session_data: sessionData(this.session()), booking_options }),
      expect: 'success',
      done: 'Session has been booked',
      refused: (error) => error || 'Unable to book session',
      changes: ['bookings', 'money'],
    });
    return is === 'done' ? 'booked' : 'not_booked';
  }

  private confirmPayment() {
    const message = joinMarkup([
      `Are you sure you want to purchase this session for ${this.price(this.session().cost)}?`,
      'The payment will be processed immediately.',
    ]);
    return this.alert.confirm({ header: 'Payment Confirmation', message });
  }
}
