import { computed, inject, signal } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { EventService } from '#calendar/data/event.service';
import { dayKey } from '#calendar/data/periods';
import { SessionTmpService } from '#calendar/data/templates.service';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { businessNow } from '#core/format/business-time';
import { modelsOf } from '#core/format/lists';
import { ApiReply, mapData } from '#core/models/api-reply';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { EventLocation } from '#core/models/calendar/event-location';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { rowsOf } from '#core/state/list-state';
import { live } from '#core/state/live';
import { UserService } from '#session/data/user.service';
import { BookingService } from '../data/booking.service';
import { deriveRecord } from '../data/pay-rules';
import { minutesText, sessionCost } from './session-rules';
import { isGivenBy, templateCost, templateMinutes } from './template-rules';

const DEFAULT_MINUTES = 60;

/** The session that a client puts together, with what there is to choose from. Needs an injection context. */
export class SessionDraft {
  private readonly bookingService = inject(BookingService);
  private readonly eventService = inject(EventService);
  private readonly eventLocationService = inject(EventLocationService);
  private readonly price = injectPrice();
  private readonly sessionTmpService = inject(SessionTmpService);
  private readonly trainerService = inject(TrainerService);
  private readonly userService = inject(UserService);
  /** As they were read for this booking: what others load meanwhile may be an older copy. */
  private readonly settings = signal(this.bookingService.settings);
  private readonly allTrainers = signal<readonly Trainer[]>([]);

  readonly session = live(new SessionBookingRequest());
  readonly template = signal<SessionTemplate | undefined>(undefined);
  readonly locations = signal<readonly EventLocation[]>([]);
  /** The template came without a trainer. */
  readonly isAllowTrainerSelection = signal(false);

  readonly trainers = computed(() => {
    const template = this.template();
    return this.allTrainers().filter(({ id }) => !template || isGivenBy(template, id));
  });

  /** By the template and the settings as they were read last. A request without a template carries no price. */
  costOf({ duration }: SessionBookingRequest): number {
    const template = this.template();
    if (template) return templateCost(template);
    return this.bookingService.isAllowRequestSession() ? 0 : sessionCost(duration, this.settings());
  }

  /** Empty when there is no price, or the business hides it. */
  costStr(session: SessionBookingRequest): string {
    const cost = this.costOf(session);
    return cost > 0 && !this.bookingService.settings.hide_session_cost ? this.price(cost) : '';
  }

  templateInfo(session: SessionBookingRequest): string {
    const hasLocation = this.template() || this.bookingService.settings.allow_clients_choose_location;
    const location = hasLocation && findById(this.locations(), session.location_id)?.name;
    return [location, minutesText(session.duration), this.costStr(session)].filter(Boolean).join(' | ');
  }

  /** How the client may pay for it. Its price is read anew before that: the page may have been open for days. */
  async askPermission(session: SessionBookingRequest): Promise<ApiReply<BookingInfo> | undefined> {
    await Promise.all([this.readSettings(), this.renewTemplate()]);
    const template = this.template();
    const reply = await this.eventService.getBookingPermission({
      event_id: 0,
      session_date: session.date,
      session_cost: (template && this.costOf(session)) || this.settings().hourly_session_rate,
      service_id: template?.id ?? null,
    });
    const restriction = template?.online_booking_restrictions?.restriction;
    return mapData(reply, (answer) => deriveRecord({ ...answer, restriction }));
  }

  async loadChoices(): Promise<void> {
    const [locations, trainers] = await Promise.all([
      this.eventLocationService.getAll(),
      this.trainerService.getAll(),
      this.readSettings(),
    ]);
    this.locations.set(locations);
    this.allTrainers.set(trainers);
  }

  reset(session = new SessionBookingRequest({ date: dayKey(businessNow()) }), template?: SessionTemplate): void {
    Object.assign(this.session, session);
    this.template.set(template);
  }

  /** Without a template the business's defaults stand in. */
  useDefaults(): void {
    const trainers = this.trainers();
    this.session.trainer_id = this.trainerService.getOwnerTrainerId(trainers) ?? trainers[0]?.id ?? '';
    this.session.location_id = this.defaultLocationId();
    this.session.duration = this.bookingService.settings.session_default_minutes || DEFAULT_MINUTES;
  }

  useTemplate(template: SessionTemplate, trainer_id: string): void {
    this.template.set(template);
    this.isAllowTrainerSelection.set(!trainer_id);
    Object.assign(this.session, {
      trainer_id,
      time: '',
      session_type_id: template.id,
      name: template.name,
      duration: templateMinutes(template),
      // The page has no location control for a template.
      location_id: template.location_id || this.defaultLocationId(),
    });
  }

  private async readSettings(): Promise<void> {
    this.settings.set(await this.userService.refreshClientSettings());
  }

  /** One that is gone by now stays, and the booking is refused. */
  private async renewTemplate(): Promise<void> {
    const chosen = this.template();
    if (!chosen) return;
    const records = rowsOf(await this.sessionTmpService.getStored<readonly object[]>(SessionTemplate.CODE));
    this.template.set(findById(modelsOf(SessionTemplate, records), chosen.id) ?? chosen);
  }

  private defaultLocationId(): string {
    return this.bookingService.settings.default_location_id || (this.locations()[0]?.id ?? '');
  }
}
