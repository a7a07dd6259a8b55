import { addHours, format } from 'date-fns';
import { findById, isSameId } from '#core/base/records-by-id';
import { businessNow } from '#core/format/business-time';
import { DAY_PATTERN, TIME_PATTERN } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { live } from '#core/state/live';
import { EventForm } from './event-form';
import { hasRates, withModes } from './trainer-rates';

/** Who edits: staff by their id, the owner without one. */
export interface Editor {
  readonly staffId: string | undefined;
  readonly mayEditAll: boolean;
  readonly mayEditOwn: boolean;
}

/** The trainers whose calendar the editor may change. Who may change either kind of calendar chooses from everybody. */
export function trainersFor(trainers: readonly Trainer[], { staffId, mayEditAll, mayEditOwn }: Editor): Trainer[] {
  return trainers.filter(({ id }) => {
    const isOwn = isSameId(id, staffId);
    return !(mayEditAll && !mayEditOwn && isOwn) && !(mayEditOwn && !mayEditAll && !isOwn);
  });
}

function firstTrainer(trainers: readonly Trainer[], filter: readonly string[], editor: Editor): string {
  const { staffId, mayEditAll, mayEditOwn } = editor;
  if (!mayEditOwn) return Trainer.NO_ASSIGNED_TRAINER.id;
  if (!mayEditAll && staffId) return staffId;
  const only = !staffId && filter.length === 1 && findById(trainers, filter[0]);
  if (only) return only.id;
  return trainers.find(({ is_owner }) => is_owner)?.id ?? Trainer.NO_ASSIGNED_TRAINER.id;
}

/** A session that a client has asked for, as the inbox hands it over. */
export interface SessionRequest {
  readonly client_id: string;
  /** "yyyy-MM-dd HH:mm:ss". */
  readonly request_date: string;
  /** Minutes. */
  readonly request_duration: number | string;
  readonly request_trainer_id: string;
}

interface When {
  /** Without one it is today. */
  readonly date?: Date;
  /** The date has a time that was chosen. */
  readonly isHourSegment?: boolean;
  readonly request?: SessionRequest;
}

interface Start extends When {
  readonly isClass: boolean;
  readonly clients: readonly string[];
  readonly user: User;
  readonly editor: Editor;
  readonly trainers: readonly Trainer[];
  /** The trainers whom the calendar shows. */
  readonly filter: readonly string[];
  readonly categories: readonly EventCategory[];
  readonly locations: readonly EventLocation[];
}

/** The day and the time at which a new event starts, unless the trainer changes them. */
export function firstStart({ date, isHourSegment, request }: When, now = businessNow()) {
  if (request) return { date: request.request_date.slice(0, 10), time: request.request_date.slice(11, 16) };
  return {
    date: format(date ?? now, DAY_PATTERN),
    time: date && isHourSegment ? format(date, TIME_PATTERN) : format(addHours(now, 1), 'HH:00'),
  };
}

export function newEvent(start: Start, now = businessNow()): EventForm {
  const { isClass, clients, request, user, editor, trainers, filter } = start;
  const form = Object.assign(new EventForm({ is_class: isClass }), firstStart(start, now), {
    durationM: defaultMinutes(user, isClass),
    cost: Number(user.default_cost) || 0,
    category_id: defaultCategoryId(start.categories, isClass),
    location_id: start.locations[0]?.id ?? '',
    class_cancellation_policy_type: 'hours',
    trainer_id: firstTrainer(trainers, filter, editor),
    clientSelected: clients,
    repeat_type: RecurringPeriod.WEEKLY_TYPE,
    ...(request && {
      durationM: Number(request.request_duration),
      trainer_id: trainerOf(request.request_trainer_id),
      clientSelected: [String(request.client_id)],
    }),
  });
  return begin(form);
}

/** The default length of this kind of event, in minutes. */
export function defaultMinutes(user: User, isClass: boolean): number {
  return Math.trunc((Number(isClass ? user.default_class_duration : user.default_session_duration) || 0) / 60);
}

export const defaultCategoryId = (categories: readonly EventCategory[], isClass: boolean): string =>
  categories.find(({ is_class }) => is_class === isClass)?.id ?? '';

/** A record of the service as the form holds it. */
export function savedFields(record: object) {
  // A member that is null counts as missing, so that the form has its default there.
  const event = new Event(Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)));
  const { date, duration, is_class, class_max_number, repeat_type = '', repeat_on, event_clients } = event;
  const isFortnightly = repeat_type === RecurringPeriod.WEEKLY_TYPE && event.frequency === 2;
  const weekdays = repeat_type === RecurringPeriod.WEEKLY_TYPE && repeat_on ? String(repeat_on).split(',') : [];
  const isUnlimited = is_class && class_max_number === Event.UNLIMITED_VALUE;
  return Object.assign({}, event, {
    date: date.slice(0, 10),
    time: date.slice(11, 16),
    durationM: Math.floor(duration / 60),
    // A session has its text where a class has its name.
    big_description: (is_class ? event.big_description : event.description) ?? '',
    trainer_id: trainerOf(event.trainer_id),
    classUnlimited: isUnlimited,
    class_max_number: isUnlimited ? 0 : class_max_number,
    class_cancellation_policy_type: event.class_cancellation_policy_type || 'minutes',
    clientSelected: event_clients.map(({ client_id }) => String(client_id)),
    show_hide_event_rooms: !!event.shared_room_event_id,
    isRecurring: !!repeat_type,
    repeat_type: isFortnightly ? RecurringPeriod.FORTNIGHTLY_TYPE : repeat_type,
    repeatDays: Object.fromEntries(weekdays.map((day) => [day, true])),
    repeat_end: toDay(event.repeat_end),
    repeat_unlimited: !!repeat_type && (!!event.repeat_unlimited || !toDay(event.repeat_end)),
    ...(hasRates(event, is_class) && { trainer_rate_overrides: true, ...withModes(event) }),
  });
}

/** The form of an event that the service has. */
export function savedEvent(record: object): EventForm {
  const fields = savedFields(record);
  return begin(Object.assign(new EventForm(fields), fields, { clientIdsCore: fields.clientSelected }));
}

function begin(form: EventForm): EventForm {
  live(form).keep();
  return form;
}

const trainerOf = (id: string | null | undefined): string =>
  !id || isNobody(id) ? Trainer.NO_ASSIGNED_TRAINER.id : id;

/** The service writes an event without a trainer in several ways. */
export const isNobody = (id: string | null | undefined): boolean =>
  ['', 'null', 'NULL', 'undefined'].includes(id ?? '');
