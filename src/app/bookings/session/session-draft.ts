import { computed, inject, signal } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { dayKey } from '#calendar/data/periods';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { businessNow } from '#core/format/business-time';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { EventLocation } from '#core/models/calendar/event-location';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { live } from '#core/state/live';
import { UserService } from '#session/data/user.service';
import { BookingService } from '../data/booking.service';
import { minutesText, sessionCost } from './session-rules';
import { isGivenBy, templateCost, templateMinutes } from './template-rules';

const DEFAULT_MINUTES = 60;

/** The session that a client puts together, with what there is to choose from. Needs an injection context. */
export class SessionDraft {
  private readonly bookingService = inject(BookingService);
  private readonly eventLocationService = inject(EventLocationService);
  private readonly price = injectPrice();
  private readonly trainerService = inject(TrainerService);
  private readonly userService = inject(UserService);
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
  /** Empty when there is no price, or the business hides it. */
  readonly costStr = computed(() =>
    this.session.cost > 0 && !this.bookingService.settings.hide_session_cost ? this.price(this.session.cost) : '',
  );
  readonly templateInfo = computed(() => {
    const hasLocation = this.template() || this.bookingService.settings.allow_clients_choose_location;
    const location = hasLocation && findById(this.locations(), this.session.location_id)?.name;
    return [location, minutesText(this.session.duration), this.costStr()].filter(Boolean).join(' | ');
  });

  async loadChoices(): Promise<void> {
    const [locations, trainers] = await Promise.all([
      this.eventLocationService.getAll(),
      this.trainerService.getAll(),
      this.userService.refreshClientSettings(),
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
    this.setDuration(this.bookingService.settings.session_default_minutes || DEFAULT_MINUTES);
  }

  useTemplate(template: SessionTemplate, trainer_id: string): void {
    this.template.set(template);
    this.isAllowTrainerSelection.set(!trainer_id);
    Object.assign(this.session, {
      trainer_id,
      time: '',
      session_type_id: template.id,
      name: template.name,
      cost: templateCost(template),
      duration: templateMinutes(template),
      // The page has no location control for a template.
      location_id: template.location_id || this.defaultLocationId(),
    });
  }

  /** A request carries no price. */
  setDuration(minutes: number): void {
    const { bookingService } = this;
    this.session.duration = minutes;
    this.session.cost = bookingService.isAllowRequestSession() ? 0 : sessionCost(minutes, bookingService.settings);
  }

  private defaultLocationId(): string {
    return this.bookingService.settings.default_location_id || (this.locations()[0]?.id ?? '');
  }
}
