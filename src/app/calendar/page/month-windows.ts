import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { startOfMonth } from 'date-fns';
import { Timeslot } from '#core/models/calendar/timeslot';
import { ListState, listState, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { CalendarService } from '../data/calendar.service';
import { dayKey, Period, period, Weekday } from '../data/periods';
import { covers } from './load-rules';

export type MonthWindows = ReturnType<typeof injectMonthWindows>;

interface Month {
  /** "yyyy-MM-dd". */
  readonly first: string;
  readonly trainerIds: readonly string[];
  /** A record for each day. */
  readonly list: ListState<Timeslot>;
}

const newList = () =>
  listState<Timeslot>({
    pageSize: 0,
    timeRefresh: StorageKeys.TIME_REFRESH_10MINS,
    follows: ['windows'],
    keyOf: ({ id, date }) => `${date} ${id}`,
  });

/** The availability windows of the month that shows. Clients see none. */
export function injectMonthWindows(weekStart: Signal<Weekday>) {
  const calendarService = inject(CalendarService);
  const isClient = inject(StorageService).isClientApp();
  const state = inject(StateService);

  const first = computed(() => dayKey(startOfMonth(state.calendarState.currentDate)));
  const trainerIds = computed(() => state.calendarState.trainerIds);
  const shown = computed((): Month => ({ first: first(), trainerIds: trainerIds(), list: newList() }));
  /** Until it has loaded, the month before, which came with the days that both show; never that of other trainers. */
  const loaded = linkedSignal<Month, Month>({
    source: shown,
    computation: (month, before) =>
      !month.list.isInit && before?.value.trainerIds === month.trainerIds ? before.value : month,
  });

  return {
    list: computed(() => shown().list),
    byDay: computed(() => Map.groupBy(loaded().list.items, ({ date }) => date)),
    isKnown: (day: Period): boolean => {
      const month = period('month', new Date(`${loaded().first}T00:00`), weekStart());
      return loaded().list.isInit && covers(month, day);
    },
    load: (): Promise<void> => {
      const { first, trainerIds, list } = shown();
      return list.load(async () => (isClient ? [] : rowsOf(await calendarService.getBlockedFrames(first, trainerIds))));
    },
  };
}
