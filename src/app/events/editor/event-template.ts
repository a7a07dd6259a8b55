/*
 * Turns a class or session template into the event fields it supplies, without touching a form
 * itself. `templateFields` gathers what both kinds share, then adds the fields of the kind that
 * `isClass` picks. A field in the result is there to replace the event's value; one that is left
 * out keeps it, which is how empty restrictions are treated.
 */
import { toInt } from '#core/models/value-parsers';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { EventForm } from './event-form';
import { defaultCategoryId } from './event-start';
import { hasRates, RATE_KINDS } from './trainer-rates';

interface Places {
  readonly categories: readonly EventCategory[];
  readonly locations: readonly EventLocation[];
}

/**
 * `isClass` has to agree with the kind of template that is passed, because the casts in
 * `templateFields` check nothing at run time.
 */
type Template = ClassTemplate | SessionTemplate;

/** What an event takes over from its template. The template without an id stands for none, and empties the form. */
export function templateFields(
  template: Template,
  isClass: boolean,
  { categories, locations }: Places,
): Partial<EventForm> {
  // Each of these names gets an entry, empty if the template has no value, so that the rates of a
  // template chosen before do not linger.
  const rates = Object.values(RATE_KINDS).flatMap(({ rate, mode, calculation }) => [rate, mode, calculation]);
  const record = template as Partial<EventForm>;
  return {
    category_id: template.category_id || defaultCategoryId(categories, isClass),
    location_id: template.location_id || (locations[0]?.id ?? ''),
    show_hide_event_rooms: !!template.shared_room_event_id,
    shared_room_event_id: template.shared_room_event_id || '',
    durationM: template.id ? Math.floor(toInt(template.duration) / 60) : 0,
    ...Object.fromEntries(rates.map((name) => [name, record[name] ?? ''])),
    trainer_rate_overrides: hasRates(record, isClass),
    ...(isClass ? ofClass(template as ClassTemplate) : ofSession(template as SessionTemplate)),
  };
}

function ofSession({ id, name, cost }: SessionTemplate): Partial<EventForm> {
  return { session_type_id: id, cost: cost || 0, big_description: id ? name : '' };
}

function ofClass(template: ClassTemplate): Partial<EventForm> {
  const { id, name, description, cancellation_policy_type, max_number } = template;
  const isUnlimited = max_number === Event.UNLIMITED_VALUE;
  const idLists = ['restrict_booking_package_ids', 'restrict_booking_membership_ids'] as const;
  // The template's name becomes `description` and its text `big_description`. A limit equal to
  // `UNLIMITED_VALUE` turns into the flag with 0 places, whereas 12 stays 12 with the flag off.
  // The conditional spreads add no key for an empty value.
  return {
    class_type_id: id,
    isClassTemplateChanges: true,
    description: id ? name : '',
    big_description: (id && description) || '',
    class_rate: template.rate || 0,
    class_cancellation_policy: template.cancellation_policy,
    ...(cancellation_policy_type && { class_cancellation_policy_type: cancellation_policy_type }),
    classUnlimited: isUnlimited,
    class_max_number: isUnlimited ? 0 : max_number,
    class_enable_booking: template.enable_booking,
    ...(template.restrict_booking_opts && { restrict_booking_opts: template.restrict_booking_opts }),
    ...Object.fromEntries(idLists.map((name) => [name, template[name]]).filter(([, ids]) => ids?.length)),
  };
}
