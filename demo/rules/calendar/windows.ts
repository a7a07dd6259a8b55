/*
 * Works out on which days and at which times a trainer's availability and blocked windows apply,
 * and shapes them for display. A window is tested in two independent parts: stretchOf and meet
 * compare the time of day, covers compares the date, and both must hold for it to apply. Conflict
 * texts and event warnings combine the two tests. A repeating window stays one record, so its
 * single days exist just as ids made of window id and date, and dropping a day edits the rule
 * itself.
 */
import { addDays, differenceInCalendarDays, differenceInCalendarMonths, format, startOfISOWeek } from 'date-fns';
import type { WindowRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { New } from '../../records/table';
import { addPeriods, atSecond, fromText, secondsOf, toDay, weekdayOf } from '../dates';

/** A stretch of one day, in seconds after midnight. */
export interface Stretch {
  readonly from: number;
  readonly to: number;
}

const DAY_SECONDS = 24 * 3600;
/** How far ahead an endless window is compared with others. */
const A_YEAR = 366;

/**
 * A whole-day window ignores its stored times and runs from 0 to 86400.
 */
export const stretchOf = ({ wholeday, time_from, time_to }: New<WindowRecord>): Stretch =>
  wholeday ? { from: 0, to: DAY_SECONDS } : { from: secondsOf(time_from), to: secondsOf(time_to) };

/**
 * The ends are exclusive, so back-to-back stretches do not meet: for 32400-36000 and 36000-39600,
 * 36000 < 36000 fails.
 */
export const meet = (a: Stretch, b: Stretch): boolean => a.from < b.to && b.from < a.to;

/**
 * Days are compared as yyyy-MM-dd texts, whose alphabetical order is their order in time. An empty
 * last_day means no end, and a day in `except` is out whatever the rule says.
 */
export function covers(window: New<WindowRecord>, day: string): boolean {
  const { first_day, last_day, repeat, weekdays, except } = window;
  if (day < first_day || (last_day && day > last_day) || except.includes(day)) return false;
  // A frequency of 0 would make every remainder NaN and the window would match no day.
  const frequency = Math.max(1, window.frequency);
  const [first, date] = [fromText(first_day), fromText(day)];
  switch (repeat) {
    case 'range':
      return true;
    case '1':
      return differenceInCalendarDays(date, first) % frequency === 0;
    case '7':
      // Weeks are counted between their Mondays, not from first_day. With frequency 2 and a start
      // on Wednesday 1 May 2024, Monday 13 May is 14 / 7 = 2 weeks on and due, while Monday 6 May
      // is 1 week on and not.
      return (
        weekdays.includes(weekdayOf(day)) &&
        (differenceInCalendarDays(startOfISOWeek(date), startOfISOWeek(first)) / 7) % frequency === 0
      );
    case '30':
    case '365': {
      // The month count ignores the day of the month: 15 January to 20 March is 2, just like 15
      // January to 15 March. Stepping that many months from first_day must therefore land on the
      // day itself.
      const months = differenceInCalendarMonths(date, first);
      const isDue = months % (repeat === '30' ? frequency : 12 * frequency) === 0;
      return isDue && addPeriods(first_day, '30', months) === day;
    }
    default:
      return day === first_day;
  }
}

export function daysFrom(first: string, count: number): string[] {
  return Array.from({ length: count }, (_, index) => toDay(addDays(fromText(first), index)));
}

/** The id names the day too, for a single day of a rule can be changed or removed. */
const DAY_ID = /^(\w+)-(\d{4}-\d\d-\d\d)$/;

/**
 * "12-2024-05-06" splits into window "12" and its day. An id of another form gives undefined, and
 * so does a day the rule no longer covers, for instance after dropDays.
 */
export function windowOfDay(db: Db, id: unknown): { window: WindowRecord; day: string } | undefined {
  const [, windowId, day] = DAY_ID.exec(String(id)) ?? [];
  const window = db.windows.get(windowId);
  return window && day && covers(window, day) ? { window, day } : undefined;
}

export function windowDayAnswer(window: WindowRecord, day: string) {
  const { from, to } = stretchOf(window);
  const label = (seconds: number) => format(fromText(atSecond(day, seconds)), 'h:mm a');
  return {
    id: `${window.id}-${day}`,
    date: day,
    seconds_from: from,
    seconds_to: to,
    format_from: label(from),
    format_to: label(to),
    is_blocked: window.type === 'blocked' ? 1 : 0,
    wholeday: window.wholeday,
    is_recurring: window.repeat ? 1 : 0,
    block_description: window.block_description,
    block_avail_color: '#b9e3c6',
    block_blocked_color: '#f4b6c2',
    block_blocked_opacity: 40,
    trainer_id: window.slot_trainer_id,
  };
}

export function windowDetails(window: WindowRecord) {
  const long = (day: string) => (day ? format(fromText(day), 'dd MMMM, yyyy') : '');
  // The date is a mere carrier that lets the time be parsed; "14:05" comes out as "02:05 PM".
  const clockTime = (time: string) => (time ? format(fromText(`2000-01-01 ${time}`), 'hh:mm a') : '');
  const days = ['1', '2', '3', '4', '5', '6', '7'].map((key) => [
    `repeat_days${key === '7' ? 0 : key}`,
    window.weekdays.includes(key) ? 1 : 0,
  ]);
  return {
    block_type: window.type === 'blocked' ? 1 : 0,
    create_slot_trainer: window.trainer_id,
    whole_day: window.wholeday,
    recurring_type: window.repeat,
    is_recurring: window.repeat ? 1 : 0,
    frequency: window.frequency,
    block_description: window.block_description,
    time_from: clockTime(window.time_from),
    time_to: clockTime(window.time_to),
    until_date: long(window.last_day),
    range_date_from: long(window.first_day),
    range_date_to: long(window.last_day),
    ...Object.fromEntries(days),
  };
}

/** Removes this day from the window, or this one and all later ones. */
export function dropDays(db: Db, window: WindowRecord, day: string, isWithLater: boolean): void {
  // Cutting a repeating window at its own first day would leave last_day before first_day, a
  // record that covers nothing, so it is removed whole. Otherwise the passed record is changed in
  // place.
  const isAll = !window.repeat || (isWithLater && day === window.first_day);
  if (isAll) db.windows.remove({ id: window.id });
  else if (isWithLater) window.last_day = addPeriods(day, '1', -1);
  else window.except = [...window.except, day];
}

/** What the trainer has set for the same time already, in words; "" when the new window stands alone. */
export function conflictsOf(db: Db, added: New<WindowRecord>, replaced?: WindowRecord): string {
  const others = db.windows.where(({ slot_trainer_id }) => slot_trainer_id === added.slot_trainer_id);
  // `replaced` is left out by identity, so it has to be the very object the table returns, not a
  // copy.
  const near = others.filter((other) => other !== replaced && meet(stretchOf(added), stretchOf(other)));
  const days = near.length ? daysFrom(added.first_day, A_YEAR).filter((day) => covers(added, day)) : [];
  return near
    .flatMap((other) => {
      // Each other window is named once, with the earliest day both cover, however many days they
      // share.
      const day = days.find((date) => covers(other, date));
      return day ? [conflictText(other, day)] : [];
    })
    .join(', ');
}

function conflictText(window: WindowRecord, day: string): string {
  const kind = window.type === 'blocked' ? 'Unavailable' : 'Available';
  const time = window.wholeday ? 'whole day' : `${window.time_from} - ${window.time_to}`;
  return `${kind} ${format(fromText(day), 'dd MMM yyyy')}, ${time}`;
}

/** Whether the trainer works at this time: the two warnings of the event form, each "" when it does not apply. */
export function windowWarnings(db: Db, trainer_id: string, time: string) {
  const day = time.slice(0, 10);
  const second = secondsOf(time.slice(11, 16));
  // One second long, because an empty stretch at the very start of a window would not meet it. The
  // closing second of a window counts as outside.
  const at = { from: second, to: second + 1 };
  const own = db.windows.where({ slot_trainer_id: trainer_id });
  const now = own.filter((window) => meet(stretchOf(window), at) && covers(window, day));
  // A trainer without a single 'avail' window counts as available at any time; the roster warning
  // needs hours that exist but do not fit.
  const isRostered = now.some(({ type }) => type === 'avail') || !own.some(({ type }) => type === 'avail');
  const isBlocked = now.some(({ type }) => type === 'blocked');
  return {
    roster_warning: isRostered ? '' : 'This time is outside the available hours of the trainer.',
    blocked_warning: isBlocked ? 'This date and time is inside blocked time frame.' : '',
  };
}
