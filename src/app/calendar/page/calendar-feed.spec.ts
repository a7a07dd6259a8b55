import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { StateService } from '#core/state/state.service';
import { injectCalendarFeed } from './calendar-feed';

/** Every trainer has one event, known by the trainer's id. */
const eventsOf = ([id]: readonly string[]) => {
  const [start_date, end_date] = ['2026-03-05 09:00:00', '2026-03-05 10:00:00'];
  return { 1: { id, date: start_date, scheduler_event_f: { start_date, end_date } } };
};

function open(answer: (asked: { readonly trainer_ids: readonly string[] }) => unknown) {
  serve({ calendar_events: answer, calendar_blocked_frames: {} });
  const { calendarState: slice } = TestBed.inject(StateService);
  Object.assign(slice, { mode: 'day', currentDate: new Date(2026, 2, 5, 12), trainerIds: ['1'] });
  const feed = TestBed.runInInjectionContext(() => injectCalendarFeed(signal(1)));
  return { feed, slice, shown: () => slice.events.items.map(({ id }) => id) };
}

test('a late answer for the trainers chosen before is dropped', async () => {
  const late = Promise.withResolvers<object>();
  const { feed, slice, shown } = open(({ trainer_ids }) =>
    trainer_ids[0] === '1' ? late.promise : eventsOf(trainer_ids),
  );
  const first = feed.getEvents();
  slice.trainerIds = ['2'];
  feed.restart();
  await expect.poll(() => shown()).toEqual(['2']);
  late.resolve(eventsOf(['1']));
  await first;
  expect(shown()).toEqual(['2']);
});

test('a refused reload keeps the loaded events, and is repeated on the next visit', async () => {
  let isRefused = false;
  const { feed, slice, shown } = open(({ trainer_ids }) =>
    isRefused ? Response.json({ error: 'Closed' }) : eventsOf(trainer_ids),
  );
  await feed.getEvents();
  expect(slice.events.isExpired()).toBe(false);
  isRefused = true;
  await feed.getEvents();
  expect([shown(), feed.failure(), slice.events.isExpired()]).toEqual([['1'], 'Closed', true]);
});

test('paging adds further days, and what is loaded stays as old as it is', async () => {
  const { feed, slice } = open(({ trainer_ids }) => eventsOf(trainer_ids));
  await feed.getEvents();
  const loadedAt = (slice.events.lastestUpdateTime -= 1000);
  await expect.poll(() => slice.startTime).toEqual(new Date(2026, 2, 2));
  expect(slice.events.lastestUpdateTime).toBe(loadedAt);
});
