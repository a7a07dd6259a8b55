import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { max, parseISO } from 'date-fns';
import { ClockService } from '#core/data/clock.service';
import { dayKey, move } from '#calendar/data/periods';
import { injectWeekStart } from '#calendar/data/week-start';
import { DateBar } from '#calendar/widgets/date-bar.widget';
import { MonthGrid } from '#calendar/widgets/month-grid.widget';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { joinMarkup } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Facts } from '#core/ui/display/facts';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Placeholder } from '#core/ui/lists/placeholder';
import { BookingService } from '../data/booking.service';
import { renewChoice } from '../data/pay-rules';
import { injectBookingFlow, MY_BOOKINGS } from '../flow/booking-flow';
import { PendingRequestsLink } from './pending-requests-link.widget';
import { BookingsSessionConfirmComponent } from './session-confirm.dialog';
import { SessionDraft } from './session-draft';
import { cancellationPolicyOf, missingOf, PaypalBookedInfo, toMinutes } from './session-rules';
import { BookingsSessionTemplatesComponent } from './session-templates.dialog';
import { TimeSlots } from './time-slots.widget';
import { TrainerBox } from './trainer-box.widget';

/** A client picks the trainer, the day and the time of a session, to book it or to ask for it. */
@Component({
  selector: 'app-bookings-session-booking',
  imports: [
    Card,
    Choice,
    DateBar,
    Face,
    Facts,
    Field,
    Frame,
    IonButton,
    MonthGrid,
    PendingRequestsLink,
    Placeholder,
    TimeSlots,
    TrainerBox,
  ],
  templateUrl: './session-booking.page.html',
  styles: `
    .calendar {
      overflow: hidden;
    }

    [inert] {
      opacity: 0.45;
    }

    .inline {
      flex-wrap: nowrap;
      padding: 0;
    }
  `,
})
export class BookingsSessionBookingPage extends RouteEnterPage {
  protected readonly bookingService = inject(BookingService);
  protected readonly clock = inject(ClockService);
  protected readonly draft = new SessionDraft();
  protected readonly week = injectWeekStart();
  private readonly dialogs = inject(DialogService);
  private readonly flow = injectBookingFlow();
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly router = inject(Router);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  protected readonly slots = viewChild(TimeSlots);

  protected readonly session = this.draft.session;
  protected readonly status = signal<'loading' | 'failed' | 'ready'>('loading');
  protected readonly durationText = signal('');
  protected readonly paypalBookedInfo = signal<PaypalBookedInfo | undefined>(undefined);
  private readonly isBackToBooking = signal(false);
  /** The browser's back button returns from the store without a hand-over. */
  private readonly isInStore = signal(false);
  private readonly isChecked = signal(false);

  protected readonly isRequestSession = computed(() => this.bookingService.isAllowRequestSession());
  protected readonly currentDate = computed(() => parseISO(this.session.date));
  protected readonly locations = computed(() => optionsOf(this.draft.locations()));
  protected readonly hasLocations = computed(() => this.locations().length > 0);
  protected readonly errorFields = computed(() =>
    this.isChecked() ? missingOf(this.session, this.hasLocations()) : {},
  );
  protected readonly lines = computed(() => {
    const info = this.draft.template() ? this.draft.templateInfo(this.session) : '';
    return this.isRequestSession()
      ? [info]
      : [this.session.name, info, cancellationPolicyOf(this.bookingService.settings)];
  });

  constructor() {
    super();
    effect(() => {
      const today = this.clock.today();
      if (this.session.date < today) Object.assign(this.session, { date: today, time: '' });
    });
  }

  ngOnEnter(): void {
    this.flow.enter();
    void this.initialPage();
  }

  protected async initialPage(): Promise<void> {
    const { bookingType } = this.navParams.read('/booking-session');
    const { session, sessionTemplate, permission } = this.state.dashboardState.bookingInfo;
    const parked = this.isInStore() || bookingType === BookingInfo.SESSION_BOOKING ? session : null;
    if (!parked) this.status.set('loading');
    try {
      await this.draft.loadChoices();
    } catch {
      return this.status.set('failed');
    }
    if (this.isLeft()) return;
    if (!this.isRequestSession() && !this.bookingService.isAllowBookSession()) {
      this.toast.danger('Booking is not allowed. Please contact your trainer');
      return this.onBack();
    }

    this.navParams.clear();
    this.isInStore.set(false);
    this.isChecked.set(false);
    this.draft.reset(parked ?? undefined, (parked && sessionTemplate) ?? undefined);
    if (!parked) {
      if (this.bookingService.settings.allow_clients_book_only_my_session_templates) return this.openSessionTemplate();
      this.draft.useDefaults();
    }
    this.durationText.set(String(this.session.duration));
    this.status.set('ready');
    if (parked) await this.openSessionConfirm(permission);
  }

  protected readonly onPreBack = () => (this.draft.template() ? this.openSessionTemplate() : this.onBack());

  protected onTrainerChange(trainer_id: string): void {
    Object.assign(this.session, { trainer_id, time: '' });
  }

  protected onDurationChange(text: string): void {
    this.durationText.set(text);
    this.session.duration = toMinutes(text);
  }

  protected onMonthDayClick(day: Date): void {
    const date = dayKey(day);
    if (date !== this.session.date && date >= this.clock.today()) Object.assign(this.session, { date, time: '' });
  }

  protected onMonthChange(steps: number): void {
    this.onMonthDayClick(max([move('month', this.currentDate(), steps), this.clock.now()]));
  }

  /** `earlier` holds the choice that the client made before going to the store. */
  protected async openSessionConfirm(earlier?: BookingInfo | null): Promise<void> {
    const session = live(new SessionBookingRequest(this.session));
    const missing = Object.values(missingOf(session, this.hasLocations()));
    this.isChecked.set(true);
    if (missing.length) return this.toast.danger(joinMarkup(missing));
    const ask = async () => dataOf(await this.draft.askPermission(session));
    // After a purchase in the store its toast stays: this does not undo it.
    const fresh = await this.loader.hold(ask).catch(this.toast.failure);
    if (!fresh || this.isLeft()) return;

    const outcome = await this.dialogs.open(BookingsSessionConfirmComponent, {
      session,
      draft: this.draft,
      bookingInfo: earlier?.paymode ? renewChoice(fresh, earlier) : fresh,
      isRequestSession: this.isRequestSession(),
    });
    if (outcome?.action === 'buy') {
      const parked = { session, sessionTemplate: this.draft.template() ?? null, permission: outcome.bookingInfo };
      this.isInStore.set(true);
      return this.flow.goToStore(parked, { bookingType: BookingInfo.SESSION_BOOKING });
    }
    if (outcome) {
      this.isBackToBooking.set(true);
      this.paypalBookedInfo.set(outcome.paypalBookedInfo);
    }
    Object.assign(this.session, { time: '', description: outcome ? '' : session.description });
    // Also when it was only closed: a booking may have been refused because somebody else has the time.
    this.slots()?.timeSlots.markStale();
  }

  /** The client may go on while something loads. */
  private isLeft(): boolean {
    return !this.router.url.startsWith('/booking-session');
  }

  private async openSessionTemplate(): Promise<void> {
    const trainerId = this.draft.isAllowTrainerSelection() ? '' : this.session.trainer_id;
    const outcome = await this.dialogs.open(BookingsSessionTemplatesComponent, { trainerId });
    if (!outcome) return;
    if (!outcome.template) return this.onBack();
    this.draft.useTemplate(outcome.template, outcome.trainerId);
    this.status.set('ready');
  }

  private onBack(): void {
    this.flow.leave(this.isBackToBooking() ? MY_BOOKINGS : undefined);
  }
}

export const BookingSessionsPageModule: Routes = [{ path: '', component: BookingsSessionBookingPage }];
