import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Timeslot } from '#core/models/calendar/timeslot';
import { bandsOf, openingOf, tilesOf } from './day-layout';

const event = (time: string) => {
  const [start, end] = time.split('-');
  const on = (clock = '') => (clock === '24:00' ? '2026-03-05 00:00:00' : `2026-03-04 ${clock}:00`);
  return new CalendarEventModel({ id: time, scheduler_event_f: { start_date: on(start), end_date: on(end) } });
};

/** What each event takes of the width, as "from-to" in percent, with its pixels from the top. */
const layout = (...times: string[]) =>
  tilesOf(times.map(event)).map(({ top, height, left, width }) => [
    `${top}+${height}`,
    `${Math.round(left * 100)}-${Math.round((left + width) * 100)}`,
  ]);

test.each([
  ['an hour', ['09:00-10:00'], [['360+40', '0-100']]],
  ['half an hour', ['09:00-09:30'], [['360+20', '0-100']]],
  ['a quarter, drawn so that it can be read', ['09:00-09:15'], [['360+20', '0-100']]],
  ['until midnight', ['22:30-24:00'], [['900+60', '0-100']]],
  [
    'one after the other',
    ['09:00-10:00', '10:00-11:00'],
    [
      ['360+40', '0-100'],
      ['400+40', '0-100'],
    ],
  ],
  [
    'three at once, and one that finds a lane free again',
    ['09:00-12:00', '09:00-10:00', '09:30-10:30', '10:00-11:00', '12:00-13:00'],
    [
      ['360+120', '0-33'],
      ['360+40', '33-67'],
      ['380+40', '67-100'],
      ['400+40', '33-67'],
      ['480+40', '0-100'],
    ],
  ],
])('%s', (_, times, expected) => expect(layout(...times)).toEqual(expected));

const window = (record: object) => new Timeslot({ seconds_from: 8 * 3600, seconds_to: 12 * 3600, ...record });

test.each([
  [{}, { isBlocked: false, top: 320, height: 160, color: null, strength: null, description: '' }],
  [
    { is_blocked: '1', block_blocked_color: '#a00', block_avail_color: '#0a0', block_blocked_opacity: '50' },
    { isBlocked: true, color: '#a00', strength: '50%' },
  ],
  [
    { block_avail_color: '#0a0', block_blocked_opacity: '50' },
    { isBlocked: false, color: '#0a0', strength: '50%' },
  ],
  [
    { is_blocked: 1, block_avail_color: '#0a0', block_blocked_opacity: 50 },
    { color: null, strength: null },
  ],
  [
    { seconds_to: 7 * 3600, block_description: 'Lunch' },
    { height: 0, description: 'Lunch' },
  ],
])('the band of %o', (record, expected) => expect(bandsOf([window(record)])).toMatchObject([expected]));

test('trainers with the same hours share a band', () => {
  expect(bandsOf([window({ id: '1' }), window({ id: '2' }), window({ id: '3', seconds_to: 0 })])).toHaveLength(2);
});

test('a day opens an hour before now, else before what comes first', () => {
  const tiles = tilesOf([event('09:00-10:00')]);
  const [open, blocked] = [bandsOf([window({})]), bandsOf([window({ is_blocked: 1 })])];
  expect(openingOf(tiles, open, new Date('2026-03-04T15:30'))).toBe(14.5 * 40);
  expect(openingOf(tiles, open)).toBe(7 * 40);
  expect(openingOf(tiles, blocked)).toBe(8 * 40);
  expect(openingOf([], [])).toBe(7 * 40);
  expect(openingOf(tilesOf([event('14:15-15:15')]), [], new Date('2026-03-04T15:30'))).toBe(14.25 * 40);
});
