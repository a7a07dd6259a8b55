import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { BookingOutcome, EventService } from '#calendar/data/event.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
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
import { SessionDraft } from './session-draft';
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
      <app-trainer-box
        [isFixed]="true"
        [trainers]="draft().trainers()"
        [trainerId]="session().trainer_id"
        [lines]="lines()"
      />
      @if (!isRequestSession()) {
        <app-event-booking-pay-options-component
          [(bookingInfo)]="info"
          [cost]="cost()"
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
  /** Knows the price, which is read anew before each booking. */
  readonly draft = input.required<SessionDraft>();
  readonly bookingInfo = input.required<BookingInfo>();
  readonly isRequestSession = input(false);
  readonly dialog = inject<DialogRef<Confirmed>>(DialogRef);

  protected readonly bookingService = inject(BookingService);
  protected readonly flow = injectBookingFlow();
  private readonly eventService = inject(EventService);
  private readonly run = injectRun();

  protected readonly info = linkedSignal(() => withSingleWay(this.bookingInfo(), true));
  protected readonly cost = computed(() => this.draft().costOf(this.session()));
  protected readonly lines = computed(() => {
    const facts = [this.draft().templateInfo(this.session()), timeInfoOf(this.session())];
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
    () => !this.isPaypal() && this.eventService.isDisabledBooking(this.info(), this.cost()),
  );
  private readonly isPaypal = computed(() => this.info().paymode === BookingInfo.PAY_WITH_PAYPAL);

  protected async onSubmit(): Promise<void> {
    if (this.isRequestSession()) return this.onRequestSession();
    const session = this.session();
    const shown = this.cost();
    const bookSessionData = () =>
      ({ session_data: sessionData(session, this.cost()), booking_options: { class_id: 0 } }) as const;
    const subject = () => ({ type: 'session', book_session_data: bookSessionData() }) as const;
    const isBooked = await this.flow.book({
      refresh: async () => {
        const info = await this.refresh();
        return this.bookingService.isNoWayToPay(info) ? undefined : info;
      },
      send: (info) => this.onBookSession(info, shown, deedOf(subject())),
      paypal: {
        subject,
        pay: () => this.flow.paypalService.sessionPayment({ bookSessionData: bookSessionData() }),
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
    const fresh = await this.run.load(() => this.draft().askPermission(this.session()));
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

  private async onBookSession(info: BookingInfo, shown: number, once: Deed): Promise<BookingOutcome> {
    const isMethodMissing =
      !info.payment.has_pay_method_connected && !info.specific_payment_for_online_package_purchases;
    if (info.paymode === BookingInfo.PAY_WITH_CARD && isMethodMissing) return 'add_method';
    const booking_options = this.eventService.getEventBookingParams(info);
    const cost = this.cost();
    if (!booking_options || !(await this.eventService.confirmCost('this session', booking_options, cost, shown)))
      return 'not_booked';
    // Without a template the server works the price out.
    const session_data = sessionData(this.session(), this.draft().template() ? cost : null);
    const { is } = await this.run.outcome({
      once,
      send: () => this.eventService.bookSession({ session_data, booking_options }),
      expect: 'success',
      done: 'Session has been booked',
      refused: (error) => error || 'Unable to book session',
      changes: ['bookings', 'money'],
    });
    return is === 'done' ? 'booked' : 'not_booked';
  }
}
