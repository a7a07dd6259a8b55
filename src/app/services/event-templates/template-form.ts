/*
 * Turns a class or session template into editable form values and the edited form back into a
 * request body. templateForm fills the form from a stored template, or from presets when there is
 * no id. TEMPLATE_RULES says which edited values are not acceptable, and templateBody then builds
 * the body, with different extra fields for a class and a session. The two conversions mirror each
 * other, so a field added to one usually needs its counterpart in the other.
 */
import { isSet, isUnlimited, toBit } from '#core/format/checks';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { Event } from '#core/models/calendar/event';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { required, Rule } from '#core/ui/form/rules';

type Ids = readonly string[];

/** A class or session template while it is edited. What is undefined is left out of the request. */
export interface TemplateForm {
  readonly id: string | null;
  readonly isClass: boolean;
  name: string;
  /** Minutes. */
  duration: number | null;
  /** Of a session, or for each person of a class. */
  price: number | null;
  use_package_membership: boolean;
  description: string | undefined;
  max_number: number | null;
  classUnlimited: boolean;
  payment_category_id: string;
  category_id: string;
  location_id: string;
  enable_cancellation_policy: boolean;
  cancellation_policy: number | null;
  cancellation_policy_type: string;
  /**
   * templateForm gives true or undefined here, not false, so a template without a room leaves the
   * switch out of the request.
   */
  show_hide_event_rooms: boolean | undefined;
  shared_room_event_id: string | undefined;
  enable_booking: boolean;
  restriction: string | undefined;
  packages: Ids | undefined;
  memberships: Ids | undefined;
  trainer_ids: Ids | null | undefined;
}

interface Opening {
  readonly template: Partial<ClassTemplate & SessionTemplate>;
  readonly isClass?: boolean;
  readonly categories: readonly { readonly id: string }[];
  readonly locations: readonly { readonly id: string }[];
}

/**
 * Used when a template has no unit or an empty one. The list must have a second entry, or loading
 * this module throws.
 */
const DEFAULT_POLICY_UNIT = Event.CANCEL_POLICY_TYPES[1]!.key;

export function templateForm({ template, isClass = false, categories, locations }: Opening): TemplateForm {
  // Without an id, these presets replace the given template, so anything else set on it is
  // ignored. Empty look-up lists give undefined here, which becomes an empty string below.
  const known: Opening['template'] = template.id
    ? template
    : { category_id: isClass ? categories[0]?.id : '', location_id: locations[0]?.id, enable_booking: true };
  // Only a class can be unlimited. A max_number of -1 sets this flag and leaves the number itself
  // null, so the marker does not show up as a number to edit.
  const classUnlimited = isClass && isUnlimited(known.max_number);
  // Stored seconds become whole minutes: 5400 gives 90, and 30 gives 0, which the duration rule
  // then rejects. The one price field is read from rate for a class and from cost for a session.
  return {
    id: known.id ?? null,
    isClass,
    name: known.name ?? '',
    duration: known.duration ? Math.floor(known.duration / 60) : null,
    price: (isClass ? known.rate : known.cost) ?? null,
    use_package_membership: !!known.use_package_membership,
    description: known.description,
    max_number: classUnlimited ? null : (known.max_number ?? null),
    classUnlimited,
    payment_category_id: known.payment_category_id ?? '',
    category_id: known.category_id ?? '',
    location_id: known.location_id ?? '',
    enable_cancellation_policy: !!known.cancellation_policy,
    cancellation_policy: known.cancellation_policy ?? null,
    cancellation_policy_type: known.cancellation_policy_type || DEFAULT_POLICY_UNIT,
    show_hide_event_rooms: isSet(known.shared_room_event_id) || undefined,
    shared_room_event_id: known.shared_room_event_id,
    enable_booking: !!known.enable_booking,
    restriction: known.restriction,
    packages: known.packages,
    memberships: known.memberships,
    trainer_ids: known.trainer_ids,
  };
}

/**
 * The second argument tells when a value counts as missing, so a duration of 0 fails just as null
 * does. The number of spaces is asked for only in a class that is not unlimited.
 */
export const TEMPLATE_RULES: readonly Rule<TemplateForm>[] = [
  required('name'),
  required('duration', (form) => !form.duration),
  required('max_number', (form) => form.isClass && !form.classUnlimited && !form.max_number),
  {
    field: 'shared_room_event_id',
    // A room is needed only while the switch is on; off or undefined passes.
    isBroken: (form) => !!form.show_hide_event_rooms && !isSet(form.shared_room_event_id),
    message: 'Please select room',
  },
];

/**
 * An empty duration or price is sent as 0. Both kinds send the price as rate, although a session
 * is read from cost.
 */
export function templateBody(form: TemplateForm) {
  const common = {
    id: form.id,
    name: form.name,
    duration_m: form.duration ?? 0,
    rate: form.price ?? 0,
    payment_category: form.payment_category_id,
    category_id: form.category_id,
    location_id: form.location_id,
    enable_booking: toBit(form.enable_booking),
    restrict_booking_opts: form.restriction,
    restrict_booking_package_ids: form.packages,
    restrict_booking_membership_ids: form.memberships,
    shared_room_event: form.show_hide_event_rooms,
    show_hide_event_rooms: form.show_hide_event_rooms,
    shared_room_event_id: form.shared_room_event_id,
  };
  // Trainers and the use of packages or memberships go out for a session only.
  if (!form.isClass)
    return {
      ...common,
      use_package_membership: toBit(form.use_package_membership),
      assigned_trainers: form.trainer_ids,
    };
  // With the switch off, a notice of 24 is sent as 0; with it on, as 24. A null notice stays null
  // either way.
  return {
    ...common,
    description: form.description,
    max_number_unlim: toBit(form.classUnlimited),
    max_number: form.max_number,
    // The switch itself is not sent: a notice of 0 is no policy.
    cancellation_policy: form.cancellation_policy && (form.enable_cancellation_policy ? form.cancellation_policy : 0),
    cancellation_policy_type: form.cancellation_policy_type,
  };
}

/** No ids means all trainers. */
export function trainersText(ids: Ids | null | undefined, staffCount: number): string {
  // A full selection is tested before the count, so one chosen trainer out of a staff of one reads
  // "All trainers selected", while one out of five reads "1 trainer selected".
  const count = !ids?.length || ids.length === staffCount ? 'All' : ids.length;
  return count === 1 ? '1 trainer selected' : `${count} trainers selected`;
}
