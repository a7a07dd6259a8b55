import { CheckInRow } from '#calendar/data/event.service';
import { isSameId } from '#core/data/records-by-id';
import { EventClient } from '#core/models/calendar/event';
import { withFlags } from '#core/models/record';

/** The loaded rows, with the marks from the screen that are not saved yet. */
export function withMarks(
  rows: readonly CheckInRow[],
  shown: readonly CheckInRow[],
  clients: readonly EventClient[],
): readonly CheckInRow[] {
  return rows.map(withFlags).map((row) => {
    const isCancelled = clients.some(
      ({ client_id, checkin_attendance }) => checkin_attendance === 'cancelled' && isSameId(client_id, row.client_id),
    );
    if (isCancelled) return { ...row, checked_in: false, checked_out: true };
    const marked = shown.find(({ event_client_id }) => isSameId(event_client_id, row.event_client_id));
    return marked ? { ...row, checked_in: marked.checked_in, checked_out: marked.checked_out } : row;
  });
}

/** A client is in, out, or neither: a tap on the mark that is set clears it. */
export function mark(row: CheckInRow, kind: 'checked_in' | 'checked_out'): CheckInRow {
  return { ...row, checked_in: false, checked_out: false, [kind]: !row[kind] };
}
