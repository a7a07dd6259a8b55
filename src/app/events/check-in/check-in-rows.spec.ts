import { CheckInRow } from '#calendar/data/event.service';
import { EventClient } from '#core/models/calendar/event';
import { mark, withMarks } from './check-in-rows';

const row = (id: string, checked_in: boolean | 0 | 1 = 0, checked_out: boolean | 0 | 1 = 0) =>
  ({ event_client_id: id, client_id: `c${id}`, checked_in, checked_out }) as CheckInRow;

it('a mark is set, changed, and cleared by a second tap', () => {
  const marks: string[] = [];
  let shown = row('1', 1);
  for (const kind of ['checked_out', 'checked_in', 'checked_in'] as const) {
    shown = mark(shown, kind);
    marks.push(shown.checked_in ? 'in' : shown.checked_out ? 'out' : '');
    expect(shown.checked_in && shown.checked_out).toBe(false);
  }
  expect(marks).toEqual(['out', 'in', '']);
});

it('marks survive a reload, except for clients who cancelled', () => {
  const fresh = [row('1'), row('2', 1), row('3'), row('4', 1)];
  const shown = [row('1', true), row('2', false, true), row('3', true)];
  const clients = [{ client_id: 'c3', checkin_attendance: 'cancelled' }] as EventClient[];
  expect(withMarks(fresh, shown, clients)).toEqual([
    row('1', true),
    row('2', false, true),
    row('3', false, true),
    row('4', 1),
  ]);
});
