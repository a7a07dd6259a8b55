import { Calendar } from '#core/models/calendar/calendar';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Timeslot } from '#core/models/calendar/timeslot';

const { LAST_HOUR, TIME_SCALE_HEIGHT } = Calendar;
/** Shorter events are drawn as half an hour, or their text would not fit. */
const LEAST_HEIGHT = TIME_SCALE_HEIGHT / 2;

/** Where an event stands in its day: pixels downwards, parts of the width across. */
export interface Tile {
  readonly event: CalendarEventModel;
  readonly top: number;
  readonly height: number;
  readonly left: number;
  readonly width: number;
}

const heightOf = (minutes: number) => (minutes / 60) * TIME_SCALE_HEIGHT;
const minutesOf = (time: Date) => time.getHours() * 60 + time.getMinutes();

/** The events of one day. Those that overlap share the width. */
export function tilesOf(events: readonly CalendarEventModel[]): Tile[] {
  const boxes = events.map(boxOf).sort((a, b) => a.top - b.top || b.bottom - a.bottom);
  const groups: (typeof boxes)[] = [];
  let bottom = -1;
  for (const box of boxes) {
    if (box.top >= bottom) groups.push([]);
    groups.at(-1)?.push(box);
    bottom = Math.max(bottom, box.bottom);
  }
  return groups.flatMap(sideBySide);
}

type Box = ReturnType<typeof boxOf>;

function boxOf(event: CalendarEventModel) {
  const top = heightOf(minutesOf(event.start));
  // What goes on until midnight or longer reaches the end of the day.
  const isOver = event.end.getDate() === event.start.getDate();
  const bottom = heightOf(isOver ? minutesOf(event.end) : LAST_HOUR * 60);
  return { event, top, bottom: Math.max(bottom, top + LEAST_HEIGHT) };
}

/** Each takes the first lane that is free. */
function sideBySide(boxes: readonly Box[]): Tile[] {
  const lanes: number[] = [];
  const placed = boxes.map((box) => {
    const free = lanes.findIndex((bottom) => bottom <= box.top);
    const lane = free < 0 ? lanes.length : free;
    lanes[lane] = box.bottom;
    return { ...box, lane };
  });
  const width = 1 / lanes.length;
  return placed.map(({ event, top, bottom, lane }) => ({
    event,
    top,
    height: bottom - top,
    left: lane * width,
    width,
  }));
}

/** An availability window behind the tiles. Without a colour of its own it has the one of its kind. */
export interface Band {
  readonly isBlocked: boolean;
  readonly top: number;
  readonly height: number;
  readonly color: string | null;
  /** How much of the colour shows, as a percentage. */
  readonly strength: string | null;
  readonly description: string;
}

/** The windows of one day. Trainers with the same hours share a band: one over the other would hide the grid. */
export function bandsOf(windows: readonly Timeslot[]): Band[] {
  const bands = windows.map((window): Band => {
    const { is_blocked, seconds_from, seconds_to, block_blocked_opacity, block_description } = window;
    const color = (is_blocked ? window.block_blocked_color : window.block_avail_color) || null;
    return {
      isBlocked: is_blocked,
      top: Math.floor(heightOf(seconds_from / 60)),
      height: Math.max(0, Math.floor(heightOf((seconds_to - seconds_from) / 60))),
      color,
      strength: color && block_blocked_opacity ? `${block_blocked_opacity}%` : null,
      description: block_description || '',
    };
  });
  return [...new Map(bands.map((band) => [JSON.stringify(band), band])).values()];
}

/** The pixels of a tile that its text takes. */
const TITLE_HEIGHT = 48;

/**
 * Where a day first scrolls to: an hour before now, or else before its first event or window, and never into a title.
 * `lowest` is as far as the day can scroll.
 */
export function openingOf(tiles: readonly Tile[], bands: readonly Band[], now?: Date, lowest = Infinity): number {
  const starts = [...tiles, ...bands.filter(({ isBlocked }) => !isBlocked)].map(({ top }) => top);
  const first = now ? heightOf(minutesOf(now)) : starts.length ? Math.min(...starts) : heightOf(8 * 60);
  let opening = Math.min(first - TIME_SCALE_HEIGHT, lowest);
  // From the lowest tile up: moving up to the top of one may cut the title of another above it.
  for (const { top, height } of [...tiles].sort((a, b) => b.top - a.top)) {
    if (top < opening && opening < top + Math.min(height, TITLE_HEIGHT)) opening = top;
  }
  return Math.max(0, opening);
}
