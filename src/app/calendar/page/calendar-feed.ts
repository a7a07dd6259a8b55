import { computed, inject, Signal, signal } from '@angular/core';
import { addDays, startOfMonth } from 'date-fns';
import { isSameId } from '#core/data/records-by-id';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Event } from '#core/models/calendar/event';
import { Failed } from '#core/remote/api-reply';
import { wait } from '#core/remote/wait';
import { dataOf } from '#core/state/loaded-state';
import { CalendarState } from '#core/state/slices/calendar';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { CalendarService } from '../data/calendar.service';
import { covers, joinedPeriod, missingPeriod } from './load-rules';
import { dayKey, move, Period, period, Weekday } from '../data/periods';

export type CalendarFeed = ReturnType<typeof injectCalendarFeed>;

const loadedPeriod = ({ startTime, endTime }: CalendarState): Period | undefined =>
  startTime && endTime ? { start: startTime, end: endTime } : undefined;

/** Keeps the old record of an unchanged event, so that its row is not rendered again. */
function unchanged(known: readonly Event[], events: readonly Event[]): Event[] {
  const before = new Map(known.map((event) => [event.id, event]));
  return events.map((event) => {
    const same = before.get(event.id);
    return same && JSON.stringify(same) === JSON.stringify(event) ? same : event;
  });
}

function reasonOf(error: unknown): string {
  if (!(error instanceof Failed)) throw error;
  return error.message || 'This could not be loaded';
}

/** Milliseconds. */
const DEBOUNCE = 200;

/**
 * The events and availability windows of the calendar. Loads the visible period first, then the weeks around it, for a
 * swipe or a change of view. Only the answer to the latest request counts.
 */
export function injectCalendarFeed(weekStart: Signal<Weekday>) {
  const calendarService = inject(CalendarService);
  const state = inject(StateService);

  const isClient = inject(StorageService).isClientApp();
  const isOwnTrainers = ({ trainer_id }: Event) => isSameId(trainer_id, state.calendarState.trainerIds[0]);

  const isLoading = signal(false);
  /** Why the events that are waited for did not load. */
  const failure = signal('');
  /** The same of the availability windows. */
  const windowFailure = signal('');
  /** The month whose windows are loaded. */
  const windowMonth = signal(state.calendarState.currentBlockFramesDate);
  /** The loaded events must be replaced; they stay visible until then. */
  let isOutdated = false;
  /** They are being replaced because a step has changed one of them. */
  const isChanged = signal(false);
  let [eventRequests, windowRequests] = [0, 0];

  const isKnown = (period: Period) => covers(loadedPeriod(state.calendarState), period);
  /** A month comes with the weeks that it shares with its neighbours. */
  const hasWindows = (day: Period) => {
    if (isClient) return true;
    const month = windowMonth();
    return !!month && covers(period('month', new Date(`${month}T00:00`), weekStart()), day);
  };
  const shownPeriod = ({ mode, currentDate }: CalendarState) => period(mode, currentDate, weekStart());

  function missing(slice: CalendarState): Period | undefined {
    const shown = shownPeriod(slice);
    const weekBeside = (steps: number) => period('week', move(slice.mode, slice.currentDate, steps), weekStart());
    // A month's neighbours are not loaded ahead: three months would be a lot for what few look at.
    const around = slice.mode === 'month' ? shown : { start: weekBeside(-1).start, end: weekBeside(1).end };
    return missingPeriod(loadedPeriod(slice), shown, around);
  }

  function take(slice: CalendarState, wanted: Period, events: readonly CalendarEventModel[]): void {
    const { start, end } = joinedPeriod(isOutdated ? undefined : loadedPeriod(slice), wanted);
    const isAll = start === wanted.start && end === wanted.end;
    const [first, last] = [dayKey(wanted.start), dayKey(wanted.end)];
    const ids = new Set(events.map(({ id }) => id));
    const isElsewhere = (day: string) => day < first || day > last;
    const others = slice.events.filter(({ id, date }) => isElsewhere(date.slice(0, 10)) && !ids.has(id));
    slice.events = [...(isAll ? [] : others), ...unchanged(slice.events, events)];
    [slice.startTime, slice.endTime] = [start, end];
    if (isAll) slice.lastestUpdateTime = Date.now();
    isOutdated = false;
    isChanged.set(false);
  }

  /** Loads what is missing, or outdated. */
  async function complete(): Promise<void> {
    const { calendarState: slice } = state;
    const request = ++eventRequests;
    const isWaitedFor = isOutdated || !isKnown(shownPeriod(slice));
    const isPaging = isLoading();
    failure.set('');
    isLoading.set(isWaitedFor);
    const wanted = isOutdated ? shownPeriod(slice) : missing(slice);
    if (!wanted || !(isWaitedFor || navigator.onLine)) return;
    // Debounced: the requests for days that are only paged past would delay the one for the day that is wanted.
    if (isPaging || !isWaitedFor) await wait(DEBOUNCE);
    if (request !== eventRequests) return;
    try {
      const [from, to] = [dayKey(wanted.start), dayKey(addDays(wanted.end, 1))];
      slice.isFullCategory = !slice.categoryIds.length;
      slice.isFullLocation = !slice.locationIds.length;
      slice.isFullClient = !slice.clientIds.length;
      const events = dataOf(await calendarService.getEvents(from, to, slice.trainerIds));
      if (request !== eventRequests) return;
      take(slice, wanted, isClient ? events.filter(isOwnTrainers) : events);
    } catch (error) {
      if (request !== eventRequests) return;
      // The old events stay visible, and the next visit loads again.
      if (isOutdated) slice.lastestUpdateTime = 0;
      isOutdated = false;
      const text = reasonOf(error);
      return isWaitedFor ? failure.set(text) : undefined;
    } finally {
      if (request === eventRequests) isLoading.set(false);
    }
    // Then the weeks around, in the background.
    void complete();
  }

  function getEvents(): Promise<void> {
    isOutdated = true;
    if (state.calendarState.forceEventUpdate) isChanged.set(true);
    // Cleared before the request: set again while it runs, it tells of a later change.
    state.calendarState.forceEventUpdate = false;
    return complete();
  }

  /** For other trainers or filters: drops all that was loaded. */
  function restart(): void {
    Object.assign(state.calendarState, { events: [], startTime: null, blockFrames: [] });
    windowMonth.set(null);
    void getEvents();
    void getBlockFrames(true);
  }

  async function getBlockFrames(isForced = false): Promise<void> {
    const { calendarState: slice } = state;
    const month = dayKey(startOfMonth(slice.currentDate));
    // Clients see no availability windows.
    if (isClient || (!isForced && month === slice.currentBlockFramesDate)) return;
    const request = ++windowRequests;
    slice.currentBlockFramesDate = month;
    slice.forceBlockFrameUpdate = false;
    windowFailure.set('');
    try {
      const windows = dataOf(await calendarService.getBlockedFrames(month, slice.trainerIds));
      if (request !== windowRequests) return;
      slice.blockFrames = windows;
      windowMonth.set(month);
    } catch (error) {
      if (request !== windowRequests) return;
      slice.currentBlockFramesDate = null;
      slice.forceBlockFrameUpdate = true;
      windowFailure.set(reasonOf(error));
    }
  }

  return {
    /** By day, as "yyyy-MM-dd". */
    events: computed(() =>
      Map.groupBy(state.calendarState.events as readonly CalendarEventModel[], ({ date }) => date.slice(0, 10)),
    ),
    windows: computed(() => Map.groupBy(state.calendarState.blockFrames, ({ date }) => date)),
    hasWindows,
    isKnown,
    isLoading: isLoading.asReadonly(),
    failure: failure.asReadonly(),
    windowFailure: windowFailure.asReadonly(),
    /** A step has changed an event that shows: no other step may start from it. */
    isStale: computed(() => !!state.calendarState.startTime && (state.calendarState.forceEventUpdate || isChanged())),
    complete,
    getEvents,
    getBlockFrames,
    restart,
  };
}
