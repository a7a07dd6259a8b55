/*
 * Converts an availability window between the service's fields and the form, and holds the rules
 * for a valid one. windowForm gives every window its full set of fields; savedWindow builds on it
 * to read the details, and windowPayload turns the form back into what is sent. isWeekly and
 * hasUntilDate decide both what is sent and what is required, so the payload and WINDOW_RULES stay
 * in step. windowTrainers stands apart and prepares the choice of trainers.
 */
import { findById } from '#core/base/records-by-id';
import { DAY_PATTERN, reformat, TIME_PATTERN } from '#core/format/dates';
import { Raw } from '#core/models/record';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { toBoolean, toInt } from '#core/models/value-parsers';
import { live } from '#core/state/live';
import { required, Rule } from '#core/ui/form/rules';
import { tickedDays } from '#core/models/payments/repeat';

const { WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, MONTHLY_NUM_TYPE, RANGE_TYPE } = RecurringPeriod;

/** A window as the form edits it. A field without a value would not be live. */
export const windowForm = (fields: Partial<Timeslot> = {}): Timeslot =>
  live(
    Object.assign(new Timeslot(), {
      id: '',
      date: '',
      type: '' as Timeslot['type'],
      trainer_id: '',
      slot_trainer_id: '',
      block_description: '',
      wholeday: true,
      start_time: '',
      end_time: '',
      is_recurring: false,
      frequency_type: '',
      frequency: 1,
      until_date: '',
      start_date: '',
      end_date: '',
      ...fields,
    }),
  );

/** The details of an existing window. Its trainer and its day stand in the calendar's record of it. */
export function savedWindow({ id, date, trainer_id }: Timeslot, details: Raw): Timeslot {
  const keys = Object.keys(RecurringPeriod.WEEK_COLS);
  // The form counts Sunday as 7, the details as 0: key '7' reads repeat_days0, and key '3' reads
  // repeat_days3.
  const isTicked = (key: string) => toBoolean(details[`repeat_days${key === '7' ? '0' : key}`]);
  // As a string, since it is compared with the string types: 7 becomes '7', and a missing value
  // becomes empty. Further down '0' becomes empty as well, which means no rule.
  const period = String(details['recurring_type'] ?? '');
  // The trainers change names on the way: the record's trainer_id becomes slot_trainer_id, and
  // trainer_id is filled from create_slot_trainer. Only ticked days get a key in repeat_days.
  return windowForm({
    id,
    date,
    slot_trainer_id: trainer_id,
    trainer_id: String(details['create_slot_trainer'] ?? ''),
    type: toBoolean(details['block_type']) ? Timeslot.BLOCKED_TYPE : Timeslot.AVAIL_TYPE,
    block_description: String(details['block_description'] ?? ''),
    wholeday: toBoolean(details['whole_day']),
    start_time: reformat(details['time_from'], 'hh:mm a', TIME_PATTERN),
    end_time: reformat(details['time_to'], 'hh:mm a', TIME_PATTERN),
    is_recurring: toBoolean(details['is_recurring']),
    frequency_type: period === '0' ? '' : period,
    frequency: toInt(details['frequency']) || 1,
    repeat_days: Object.fromEntries(keys.filter(isTicked).map((key) => [key, true])),
    until_date: longDay(details['until_date']),
    start_date: longDay(details['range_date_from']),
    end_date: longDay(details['range_date_to']),
  });
}

/** What is sent to save a window: one day, or with `isFuture` the later days of its rule too. */
export function windowPayload(window: Timeslot, isFuture = false, isForced = false) {
  const { id, date, wholeday, is_recurring, frequency_type, frequency } = window;
  // A fortnight is sent as the weekly type with twice the frequency: every 2nd fortnight becomes
  // every 4 weeks.
  const isFortnightly = frequency_type === FORTNIGHT_NUM_TYPE;
  const isRange = frequency_type === RANGE_TYPE;
  // Some fields are sent as null when they don't apply, others are left out altogether, such as
  // whole_day, force_add and the ids of a new window. is_recurring_options goes along for a new
  // window with a rule, and for an existing one only with isFuture.
  return {
    mode: 'edit',
    ...(id && { id_area: id, block_id: id }),
    is_reccuring: id && is_recurring ? 1 : null,
    type: window.type,
    slot_trainer_id: window.slot_trainer_id,
    trainer_id: window.trainer_id,
    block_description: window.block_description,
    'selected-date-value': date,
    ...(wholeday && { whole_day: 'on' }),
    time_from: wholeday ? null : reformat(window.start_time, TIME_PATTERN, 'h:mm aaa'),
    time_to: wholeday ? null : reformat(window.end_time, TIME_PATTERN, 'h:mm aaa'),
    repeatype_rec: (isFortnightly ? WEEKLY_NUM_TYPE : frequency_type) || null,
    frequency: (frequency || 1) * (isFortnightly ? 2 : 1),
    RepeatDays: isWeekly(window) ? tickedDays(window.repeat_days) : [],
    until_date: hasUntilDate(window) ? window.until_date : null,
    date_from: isRange ? window.start_date : null,
    date_to: isRange ? window.end_date : null,
    ...(is_recurring && (!id || isFuture) && { is_recurring_options: 'on' }),
    ...(isForced && { force_add: 1 }),
  } as const;
}

/**
 * Asks the form's own type, where a fortnight is still distinct; both types repeat on chosen
 * weekdays.
 */
export const isWeekly = ({ frequency_type }: Timeslot): boolean =>
  frequency_type === WEEKLY_NUM_TYPE || frequency_type === FORTNIGHT_NUM_TYPE;

/**
 * Yearly windows, ranges and windows without a rule have no last day, so it is neither required
 * nor sent.
 */
export const hasUntilDate = (window: Timeslot): boolean =>
  isWeekly(window) || window.frequency_type === MONTHLY_NUM_TYPE;

/** The rule of an existing window can't be changed, and so can't be wrong. */
const isNewRange = ({ id, frequency_type }: Timeslot) => !id && frequency_type === RANGE_TYPE;

/**
 * Broken when the field is asked for and empty. A field that isn't asked for may stay empty.
 */
const requiredWhen = (field: Rule<Timeslot>['field'], isAsked: (window: Timeslot) => boolean) =>
  required<Timeslot>(field, (window) => isAsked(window) && !window[field]);

/**
 * A window with an id skips the checks of its rule, but its type and times are still checked.
 */
export const WINDOW_RULES: readonly Rule<Timeslot>[] = [
  required('date'),
  requiredWhen('type', () => true),
  requiredWhen('start_time', ({ wholeday }) => !wholeday),
  requiredWhen('end_time', ({ wholeday }) => !wholeday),
  requiredWhen('until_date', (window) => !window.id && hasUntilDate(window)),
  requiredWhen('start_date', isNewRange),
  requiredWhen('end_date', isNewRange),
  {
    field: 'end_time',
    // Times are compared as text, which works because they are padded: '08:59' comes before
    // '09:00'. An end equal to the start passes.
    isBroken: ({ wholeday, start_time, end_time }) => !wholeday && end_time < start_time,
    message: 'End time should not be less than start time',
  },
  {
    field: 'end_date',
    // Days are written year first, so comparing them as text follows the calendar. A range of one
    // day passes.
    isBroken: (window) => isNewRange(window) && window.end_date < window.start_date,
    message: 'End date should not be less than start date',
  },
  {
    field: 'repeat_days',
    // Days that are present but false don't count, so { 1: false } is marked.
    isBroken: (window) => !window.id && isWeekly(window) && !tickedDays(window.repeat_days).length,
    message: 'Please select Recurring days',
    isHint: true,
  },
];

/** The trainers of the calendar's filter lead the others. A new window is for the user, or for the first of them. */
export function windowTrainers(trainers: readonly Trainer[], filter: readonly string[], ownId: string) {
  // Follows the order of the filter. An id that isn't among the trainers yields an empty array,
  // which flatMap drops.
  const shown = filter.flatMap((id) => findById(trainers, id) ?? []);
  // If the filter leaves nobody, the choice is made from all trainers. The user's own id wins if
  // it is in that list, then the first trainer, and without any trainer the id is empty.
  const likely = shown.length ? shown : trainers;
  // Trainers 1, 2, 3 with the filter 3, 1 give the order 3, 1, 2. For the user 2 the chosen one is
  // 3, as 2 is not in the filter.
  return {
    trainers: [...shown, ...trainers.filter((trainer) => !shown.includes(trainer))],
    chosenId: (findById(likely, ownId) ?? likely[0])?.id ?? '',
  };
}

/**
 * Turns '30 April, 2026' into '2026-04-30', the form in which the rules can compare days.
 */
const longDay = (text: unknown) => reformat(text, 'dd MMMM, yyyy', DAY_PATTERN);
