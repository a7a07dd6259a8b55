import { fromUnixTime, getUnixTime, isValid, parseISO } from 'date-fns';

// Some records hold Unix seconds in place of a text, mostly for the business's midnight. On a phone in another time
// zone that moment may belong to another day, so such seconds are read and written on the business's clock.

const DAY = 24 * 60 * 60 * 1000;
const clocks = new Map<string, Intl.DateTimeFormat | undefined>();
let zoneOfUser = (): string | null => null;

/** Called by `StorageService` alone, which knows the business of the signed-in user. */
export function followTimezone(zone: () => string | null): void {
  zoneOfUser = zone;
}

/** What the business's clock shows at that moment: a local date, as the server's texts are read. */
export function businessTime(seconds: number | string | undefined, zone = zoneOfUser()): Date {
  const date = fromUnixTime(Number(seconds));
  const clock = clockOf(zone);
  return clock && isValid(date) ? parseISO(new Date(readClock(clock, +date)).toISOString().replace('Z', '')) : date;
}

export const businessNow = () => businessTime(Date.now() / 1000);

/** The Unix seconds at which a day, "yyyy-MM-dd", begins for the business. */
export function businessMidnight(day: string, zone = zoneOfUser()): number {
  const clock = clockOf(zone);
  if (!clock) return getUnixTime(parseISO(day));
  const midnight = Date.parse(day);
  // The clocks may change on that day, even at midnight: the offsets before and after give the two candidates.
  const candidates = [midnight - DAY, midnight + DAY].map((near) => midnight - (readClock(clock, near) - near));
  const [earlier, later] = [Math.min(...candidates), Math.max(...candidates)];
  return (readClock(clock, earlier) < midnight ? later : earlier) / 1000;
}

/** The time that the clock shows, as if it were UTC. */
function readClock(clock: Intl.DateTimeFormat, time: number): number {
  const parts = Object.fromEntries(clock.formatToParts(time).map(({ type, value }) => [type, Number(value)]));
  const { year, month, day, hour, minute, second } = parts as Record<Intl.DateTimeFormatPartTypes, number>;
  return Date.UTC(year, month - 1, day, hour, minute, second);
}

/** None without a time zone, or for one that this phone does not know: then the phone's own clock counts. */
function clockOf(zone: string | null): Intl.DateTimeFormat | undefined {
  if (!zone) return undefined;
  if (!clocks.has(zone)) clocks.set(zone, newClock(zone));
  return clocks.get(zone);
}

function newClock(timeZone: string): Intl.DateTimeFormat | undefined {
  const number = 'numeric';
  const parts = { year: number, month: number, day: number, hour: number, minute: number, second: number } as const;
  try {
    return new Intl.DateTimeFormat('en', { ...parts, hourCycle: 'h23', timeZone });
  } catch {
    return undefined;
  }
}
