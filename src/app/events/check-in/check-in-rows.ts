import { CheckInRow } from '#calendar/data/event.service';
import { isSameId } from '#core/base/records-by-id';
import { EventClient } from '#core/models/calendar/event';
import { withFlags } from '#core/models/record';

/** The marks that were tapped here and are not saved yet, by the row's `event_client_id`. */
export type Marks = Readonly<Record<string, Pick<CheckInRow, 'checked_in' | 'checked_out'>>>;

/**
 * The rows as the server has them. Who has cancelled did not come, unless somebody has seen them since the event was
 * loaded.
 */
export function rowsFrom(rows: readonly CheckInRow[], clients: readonly EventClient[]): readonly CheckInRow[] {
  return rows
    .map(withFlags)
    .map((row) => (hasCancelled(row, clients) && !row.checked_in ? { ...row, checked_out: true } : row));
}

export const withMark = (row: CheckInRow, marks: Marks): CheckInRow => ({ ...row, ...marks[row.event_client_id] });

/** A client is in, out, or neither: a tap on the mark that is set clears it. */
export const marked = (row: CheckInRow, kind: 'checked_in' | 'checked_out', marks: Marks): Marks => ({
  ...marks,
  [row.event_client_id]: { checked_in: false, checked_out: false, [kind]: !withMark(row, marks)[kind] },
});

/** The marks that outlast a reload. Who has cancelled counts as not come again where a tap has only cleared that. */
export function lastingMarks(marks: Marks, rows: readonly CheckInRow[], clients: readonly EventClient[]): Marks {
  const cancelled = new Set(rows.filter((row) => hasCancelled(row, clients)).map((row) => String(row.event_client_id)));
  const lasts = ([id, mark]: [string, Marks[string]]) => mark.checked_in || mark.checked_out || !cancelled.has(id);
  return Object.fromEntries(Object.entries(marks).filter(lasts));
}

const hasCancelled = ({ client_id }: CheckInRow, clients: readonly EventClient[]) =>
  clients.some((one) => one.checkin_attendance === 'cancelled' && isSameId(one.client_id, client_id));
