import type { Body } from '../../engine/action';
import { Db, tablesOf } from '../../records/db';
import type { Row } from '../../records/table';
import type { TrainingAssignmentRecord } from '../../records/training';
import { daysOf, repeatFrom } from '../calendar/series';
import { dayFrom } from '../dates';
import { flag, text } from '../texts';

type Assignment = TrainingAssignmentRecord;

/** The days that a request's repeat rule gives from `start` on; without a start, one unscheduled entry. */
export function trainingDays(body: Body, start: unknown): string[] {
  if (!text(start)) return [''];
  const first = dayFrom(start);
  if (!flag(body['is-recurring'])) return [first];
  const repeat_unlimited = flag(body.repeat_unlimited);
  const repeat_end = repeat_unlimited || !body.end_date ? '' : dayFrom(body.end_date);
  const repeat_type = body.repeatype;
  // The request always holds `repeat_on`, but only a monthly repetition uses it.
  const repeat_on = repeat_type === 'monthly' ? body.repeat_on : '';
  return daysOf(repeatFrom({ ...body, repeat_type, repeat_on, repeat_unlimited, repeat_end }, first), first);
}

/** Puts a plan on each of the days. Several days make a series, unless `details` names a `series_id` of its own. */
export function assignPlan(
  db: Db,
  details: Pick<Assignment, 'client_id' | 'kind' | 'plan_id'> & Partial<Omit<Assignment, keyof Row>>,
  days: readonly string[],
): Assignment[] {
  const series_id = days.length > 1 ? db.training_assignments.newId() : '';
  return days.map((assigned_date) =>
    db.training_assignments.add({
      weekdays: [],
      series_id,
      program_assignment_id: '',
      is_active: 1,
      order: nextOrder(db, details.client_id, assigned_date),
      ...details,
      assigned_date,
    }),
  );
}

export const nextOrder = (db: Db, client_id: string, assigned_date: string): number =>
  Math.max(-1, ...db.training_assignments.where({ client_id, assigned_date }).map(({ order }) => order)) + 1;

/** This assignment and the later ones of its series. */
export function laterInSeries(db: Db, assignment: Assignment): Assignment[] {
  const { series_id, assigned_date } = assignment;
  if (!series_id) return [assignment];
  return db.training_assignments.where(
    (other) => other.series_id === series_id && other.assigned_date >= assigned_date,
  );
}

/** Removes their records too, except those with a `client_id`: these, such as recorded workouts, stay as history. */
export function removeAssignments(db: Db, assignments: readonly Assignment[]): void {
  const ids = new Set(assignments.map(({ id }) => id));
  db.training_assignments.remove(({ id }) => ids.has(id));
  for (const table of tablesOf(db)) {
    table.remove((row: Row & { assignment_id?: string }) => ids.has(row.assignment_id ?? '') && !('client_id' in row));
  }
}
