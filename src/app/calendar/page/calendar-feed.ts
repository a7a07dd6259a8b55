import { computed, inject, Signal, signal } from '@angular/core';
import { addDays } from 'date-fns';
import { isSameId } from '#core/base/records-by-id';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Event } from '#core/models/calendar/event';
import { Failed } from '#core/models/api-reply';
import { wait } from '#core/base/wait';
import { rowsOf } from '#core/state/list-state';
import { CalendarState } from '#core/state/slices/calendar';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { CalendarService } from '../data/calendar.service';
import { covers, joinedPeriod, missingPeriod } from './load-rules';
import { dayKey, move, Period, period, Weekday } from '../data/periods';

export type CalendarFeed = ReturnType<typeof injectCalendarFeed>;

const loadedPeriod = ({ startTime, endTime }: CalendarState): Period | undefined =>
  startTime && endTime ? { start: startTime, end: endTime } : undefined;

/** Milliseconds. */
const DEBOUNCE = 200;

/**
 * The events of the calendar. Loads the visible period first, then the weeks around it, for a swipe or a change of view.
 * Only the answer to the latest request counts.
 */
export function injectCalendarFeed(weekStart: Signal<Weekday>) {
  const calendarService = inject(CalendarService);
  const state = inject(StateService);

  const isClient = inject(StorageService).isClientApp();
  const isOwnTrainers = ({ trainer_id }: Event) => isSameId(trainer_id, state.calendarState.trainerIds[0]);

  /** The days that show are being added to the loaded ones. */
  const isAdding = signal(false);
  /** Why they were not. */
  const addFailure = signal('');
  let requests = 0;

  const isKnown = (period: Period) => covers(loadedPeriod(state.calendarState), period);
  const shownPeriod = ({ mode, currentDate }: CalendarState) => period(mode, currentDate, weekStart());

  function missing(slice: CalendarState): Period | undefined {
    const shown = shownPeriod(slice);
    const weekBeside = (steps: number) => period('week', move(slice.mode, slice.currentDate, steps), weekStart());
    // A month's neighbours are not loaded ahead: three months would be a lot for what few look at.
    const around = slice.mode === 'month' ? shown : { start: weekBeside(-1).start, end: weekBeside(1).end };
    return missingPeriod(loadedPeriod(slice), shown, around);
  }

  /** Nothing when another request has followed. */
  async function ask(
    slice: CalendarState,
    wanted: Period,
    isDebounced: boolean,
  ): Promise<readonly Event[] | undefined> {
    const request = ++requests;
    // The requests for days that are only paged past would delay the one for the day that is wanted.
    if (isDebounced) await wait(DEBOUNCE);
    if (request !== requests) return undefined;
    slice.isFullCategory = !slice.categoryIds.length;
    slice.isFullLocation = !slice.locationIds.length;
    slice.isFullClient = !slice.clientIds.length;
    const [from, to] = [dayKey(wanted.start), dayKey(addDays(wanted.end, 1))];
    try {
      const events: readonly CalendarEventModel[] = rowsOf(await calendarService.getEvents(from, to, slice.trainerIds));
      if (request === requests) return isClient ? events.filter(isOwnTrainers) : events;
    } catch (error) {
      if (request === requests) throw error;
    }
    return undefined;
  }

  /** Loads the days that show anew. The old events stay visible until then. */
  async function getEvents(): Promise<void> {
    const { calendarState: slice } = state;
    const { events } = slice;
    const isPaging = events.isLoading;
    isAdding.set(false);
    addFailure.set('');
    await events.load(async () => {
      const shown = shownPeriod(slice);
      const found = await ask(slice, shown, isPaging);
      if (found) [slice.startTime, slice.endTime] = [shown.start, shown.end];
      return found ?? events.items;
    });
    if (!events.isExpired()) void complete();
  }

  function add(slice: CalendarState, days: Period, events: readonly Event[]): void {
    const { start, end } = joinedPeriod(loadedPeriod(slice), days);
    const isAll = start === days.start && end === days.end;
    const [first, last] = [dayKey(days.start), dayKey(days.end)];
    const ids = new Set(events.map(({ id }) => id));
    const isElsewhere = (day: string) => day < first || day > last;
    const others = slice.events.items.filter(({ id, date }) => isElsewhere(date.slice(0, 10)) && !ids.has(id));
    slice.events.items = [...(isAll ? [] : others), ...events];
    [slice.startTime, slice.endTime] = [start, end];
  }

  /** Adds the days that are missing, or loads all anew when it is old. */
  async function complete(): Promise<void> {
    const { calendarState: slice } = state;
    if (slice.events.isExpired()) return getEvents();
    const wanted = missing(slice);
    const isWaitedFor = !isKnown(shownPeriod(slice));
    const isPaging = isAdding();
    isAdding.set(isWaitedFor);
    addFailure.set('');
    // What was asked for before is dropped.
    if (!wanted) return void requests++;
    try {
      const events = await ask(slice, wanted, isPaging || !isWaitedFor);
      if (!events) return;
      add(slice, wanted, events);
    } catch (error) {
      if (!(error instanceof Failed)) throw error;
      isAdding.set(false);
      return isWaitedFor ? addFailure.set(error.message || 'This could not be loaded') : undefined;
    }
    // Then the weeks around, in the background.
    void complete();
  }

  /** For other trainers or filters: drops all that was loaded. */
  function restart(): void {
    const { calendarState: slice } = state;
    Object.assign(slice, { startTime: null, endTime: null });
    slice.events.items = [];
    void getEvents();
  }

  return {
    /** By day, as "yyyy-MM-dd". */
    events: computed(() =>
      Map.groupBy(state.calendarState.events.items as readonly CalendarEventModel[], ({ date }) => date.slice(0, 10)),
    ),
    isKnown,
    isStale: computed(() => state.calendarState.events.isStale),
    isLoading: computed(() => isAdding() || state.calendarState.events.isLoading),
    failure: computed(() => addFailure() || state.calendarState.events.failure),
    complete,
    getEvents,
    restart,
  };
}
