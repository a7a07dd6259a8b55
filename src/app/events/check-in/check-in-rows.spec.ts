import { CheckInRow } from '#calendar/data/event.service';
import { EventClient } from '#core/models/calendar/event';
import { lastingMarks, marked, Marks, rowsFrom, withMark } from './check-in-rows';

const row = (id: string, checked_in: boolean | 0 | 1 = 0, checked_out: boolean | 0 | 1 = 0) =>
  ({ event_client_id: id, client_id: `c${id}`, checked_in, checked_out }) as CheckInRow;

it('a mark is set, changed, and cleared by a second tap', () => {
  const shown: string[] = [];
  let marks: Marks = {};
  for (const kind of ['checked_out', 'checked_in', 'checked_in'] as const) {
    marks = marked(row('1', 1), kind, marks);
    const { checked_in, checked_out } = withMark(row('1', 1), marks);
    shown.push(checked_in ? 'in' : checked_out ? 'out' : '');
    expect(checked_in && checked_out).toBe(false);
  }
  expect(shown).toEqual(['out', 'in', '']);
});

it('what was tapped here stands over what others have marked since; who has cancelled is never left without a mark', () => {
  const clients = ['c3', 'c4'].map((client_id) => ({ client_id, checkin_attendance: 'cancelled' })) as EventClient[];
  const came = marked(row('4', 0, 1), 'checked_in', marked(row('1'), 'checked_in', {}));
  const marks = marked(row('3', 0, 1), 'checked_out', came);
  const fresh = rowsFrom([row('1', 0, 1), row('2', 1), row('3'), row('4')], clients);
  const shown = (from: Marks) => fresh.map((one) => withMark(one, from));
  const [one, two, four] = [row('1', true, false), row('2', 1), row('4', true, false)];
  expect(shown(marks)).toEqual([one, two, row('3', false, false), four]);
  expect(shown(lastingMarks(marks, fresh, clients))).toEqual([one, two, row('3', 0, true), four]);
});
