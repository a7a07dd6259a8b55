/*
 * Runs CalendarService against prepared replies and checks both what it sends and what it makes of
 * the answers. Each service test starts with `open`, which registers the usual replies and chooses
 * the module; the tests of odd answers then call `serve` again with the answer in question. An
 * error has to survive as an error, while a text, false or null in place of a list gives an empty
 * one. The last table tests `isFullFilter` alone, without a service.
 */
import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { User } from '#core/models/account/user';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { isFullFilter } from './calendar-rules';
import { CalendarService } from './calendar.service';

const period = (start_date: string) => ({ scheduler_event_f: { start_date, end_date: start_date }, date: start_date });

/**
 * Local storage is emptied first, so that nothing stored by an earlier test carries over, and the
 * module is set before CalendarService is injected. `asked[0]` is the first request made.
 */
function open(module: string) {
  localStorage.clear();
  TestBed.inject(StorageService).setModule(module);
  // Event 3 starts at 18:00 and event 7 at 09:00, so the order of the ids is the reverse of the
  // order in time, and a missing sort would show.
  const asked = serve({
    calendar_events: { 3: period('2026-03-10 18:00:00'), 7: period('2026-03-10 09:00:00') },
    calendar_blocked_frames: { avail: [{ id: '1' }], blocked: [{ id: '2', is_blocked: '1', wholeday: '0' }] },
  });
  return { service: TestBed.inject(CalendarService), state: TestBed.inject(StateService), asked };
}

test.each([
  ['a trainer', 'pts', { locs: ['4', '5'] }],
  ['a client', User.CLIENT_MODULE, {}],
])('asks for %s with the filters that leave something out', async (_, module, filters) => {
  const { service, state, asked } = open(module);
  const { calendarState } = state;
  // The category filter is marked full, so its id stays out of the request. The locations have no
  // such mark, so both ids go out as `locs`, but only for the trainer: the client sends no filters
  // from this same state.
  Object.assign(calendarState, {
    categoryIds: ['1'],
    isFullCategory: true,
    locationIds: ['4', '5'],
    isFullClient: true,
  });
  const reply = await service.getEvents('2026-03-10', '2026-03-11', ['7']);
  const sent = { calendar_from: '2026-03-10', calendar_to: '2026-03-11', trainer_ids: ['7'], token: null };
  expect(asked[0]?.body).toEqual({ ...sent, ...filters });
  // Keyed by id, they came in the order of their ids.
  expect(reply?.data?.map(({ start }) => start.getHours())).toEqual([9, 18]);
});

test('gives the windows of a month, the available ones first', async () => {
  const { service } = open('pts');
  const reply = await service.getBlockedFrames('2026-03-01');
  expect(reply?.data).toMatchObject([
    { id: '1', is_blocked: false, frequency: 0, repeat_days: {} },
    { id: '2', is_blocked: true, wholeday: false },
  ]);
});

// Spreading false or null into an array would throw, so both have to become empty lists first.
test('a month without windows may have no lists', async () => {
  const { service } = open('pts');
  serve({ calendar_blocked_frames: { avail: false, blocked: null } });
  expect((await service.getBlockedFrames('2026-03-01'))?.data).toEqual([]);
});

test('a refusal is not read as an empty calendar', async () => {
  const { service } = open('pts');
  serve({ calendar_events: Response.json({ error: 'No permission' }) });
  expect(await service.getEvents('2026-03-10', '2026-03-11')).toMatchObject({ error: 'No permission' });
});

test('a text in place of the events is an empty calendar', async () => {
  const { service } = open('pts');
  serve({ calendar_events: 'No events' });
  expect((await service.getEvents('2026-03-10', '2026-03-11'))?.data).toEqual([]);
});

// No selection counts as full whatever the total is; otherwise the count decides: 2 of 5 is not
// full, 2 of 2 is.
test.each([
  [[], 5, true],
  [undefined, 5, true],
  [['1', '2'], 5, false],
  [['1', '2'], 2, true],
])('a filter of %j among %i is full: %s', (selected, all, isFull) => {
  // `Array(5)` has a length but no elements, so the result can rest on the length alone.
  expect(isFullFilter(selected, Array(all))).toBe(isFull);
});
