import { format } from 'date-fns';
import type { Clock } from '../../engine/clock';
import type { ClientAreaSettings } from '../../records/client-area-settings';
import type { Db } from '../../records/db';
import { addSeconds, atSecond, dayOf, fromText, secondsOf } from '../dates';
import { covers, Stretch, stretchOf } from '../calendar/windows';

export interface Slot {
  /** The start, "yyyy-MM-dd HH:mm:ss". */
  readonly time: string;
  readonly isFree: boolean;
  /** Seconds until the trainer has something else to do. */
  readonly longest: number;
}

/** The starts that a trainer's available hours of one day offer, less what is blocked or taken by events. */
export function slotsOf(db: Db, clock: Clock, settings: ClientAreaSettings, trainer_id: string, day: string): Slot[] {
  const windows = db.windows.where({ slot_trainer_id: trainer_id }).filter((window) => covers(window, day));
  const stretches = (type: string) => windows.filter((window) => window.type === type).map(stretchOf);
  const blocked = stretches('blocked');
  const events = eventsOn(db, trainer_id, day);
  const most = mostAtOnce(settings);
  const earliest = addSeconds(clock.time(), Number(settings.restrict_sessions_booking_before_hours) * 3600);
  const step = (Number(settings.timeslots_increment) || 30) * 60;

  const slots = new Map<number, Slot>();
  for (const { from, to } of stretches('avail')) {
    for (let start = from; start < to; start += step) {
      const time = atSecond(day, start);
      const isFree = !blocked.some(holds(start)) && events.filter(holds(start)).length < most && time > earliest;
      const others = most > 1 ? blocked : [...blocked, ...events];
      const next = Math.min(to, ...others.map((stretch) => stretch.from).filter((begin) => begin > start));
      const longest = next - start;
      if (longest > (slots.get(start)?.longest ?? 0)) slots.set(start, { time, isFree, longest });
    }
  }
  return [...slots.entries()].sort(([a], [b]) => a - b).map(([, slot]) => slot);
}

const holds = (second: number) => (stretch: Stretch) => stretch.from <= second && second < stretch.to;

/** How many events may run at the same time; more than one only where the business takes bookings on top. */
function mostAtOnce(settings: ClientAreaSettings): number {
  if (!settings.client_allow_blocked_requests) return 1;
  return Number(settings.client_allow_blocked_requests_max_count) || Infinity;
}

function eventsOn(db: Db, trainer_id: string, day: string): Stretch[] {
  return db.events
    .where((event) => event.trainer_id === trainer_id && !event.cancelled && dayOf(event.date) === day)
    .map(({ date, duration }) => {
      const from = secondsOf(date.slice(11));
      return { from, to: from + duration };
    });
}

/** Keyed by position from 1, so that they stay in the order of time. */
export function slotAnswers(slots: readonly Slot[], shortest: number) {
  return Object.fromEntries(
    slots.map(({ time, isFree, longest }, index) => [
      index + 1,
      {
        timeslot: format(fromText(time), 'h:mm a'),
        to_between_label: format(fromText(time), 'hh:mma'),
        is_show: isFree && longest >= shortest ? 1 : 0,
        max_duration: longest,
      },
    ]),
  );
}
