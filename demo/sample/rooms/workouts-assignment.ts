/*
 * Assigns workouts to dana in several forms: a weekly series, single days, plans without a date,
 * and two programs. The past weeks of the series are completed as planned and their weights then
 * adjusted by PROGRESS. Workouts are looked up by name, so they have to be in the library
 * beforehand. Today's open workouts and the running program are returned.
 */
import type { ProgramDayRecord } from '../../records/workouts-assignment';
import { assignPlan } from '../../rules/training/assignments';
import { assignProgram } from '../../rules/training/programs';
import { completeAsPlanned } from '../../rules/training/workout-records';
import type { BaseSample } from '../base';

/** The kilos that Dana lifted on top of the plan, week by week. */
const PROGRESS = [-10, -7.5, -7.5, -5, -2.5, -5, 0, 2.5];

/** Dana has a weekly series with eight weeks of results, a running program, an archived one, and undated plans. */
export function addWorkoutsAssignmentSample({ db, clock, clients: { dana } }: BaseSample) {
  const idOf = (name: string) => db.workouts.find({ name })!.id;
  const assign = (name: string, days: readonly string[], is_active: 0 | 1 = 1) =>
    assignPlan(db, { client_id: dana.id, kind: 'workout', plan_id: idOf(name), is_active }, days);

  // Twelve weeks: week 0 falls on day -56, week 8 on today and week 11 on day 21. The length of
  // PROGRESS sets how many lie in the past.
  const series = assign(
    'Pull day',
    Array.from({ length: PROGRESS.length + 4 }, (_, week) => clock.day((week - PROGRESS.length) * 7)),
  );
  // Only the eight past weeks are completed; today's workout and the three after it stay open.
  PROGRESS.forEach((kilos, week) => {
    const record = completeAsPlanned(db, series[week]!, series[week]!.assigned_date);
    record.summary = kilos > 0 ? 'A new best, and the last set still moved well.' : '';
    record.sets = record.sets.map((set) => {
      // Weights are text, so they are converted and back. In week 0 a '60' becomes '50', while
      // anything under 25 stays as planned; even 25 less 10 is still above zero.
      const data = set.values_of_set.data.map((cell) =>
        cell.name === 'kg' && Number(cell.value) >= 25 ? { ...cell, value: String(Number(cell.value) + kilos) } : cell,
      );
      return { ...set, values_of_set: { data } };
    });
  });
  const [lastPush] = assign('Push day', [clock.day(-4)]);
  completeAsPlanned(db, lastPush!, clock.day(-4));
  // Today's one is left open, unlike that of four days ago.
  const [legacyToday] = assign('Push day', [clock.day()]);
  // An empty string stands for no date. The travel workout also passes 0 for is_active.
  assign('Hill sprints', ['']);
  assign('Travel workout', [''], 0);

  // 'rest' is kept as it is, an empty string becomes a day without workouts, and any other name
  // becomes a list with the id of that workout.
  const week = (...days: string[]): ProgramDayRecord[] =>
    days.map((day) => (day === 'rest' ? day : day ? [idOf(day)] : []));
  // The four weeks differ only in their fourth day, which takes the easy workout.
  const program = db.programs.add({
    name: 'Four weeks to stronger',
    description: 'Two lifting days and one easy day a week.',
    weeks: ['Gentle core', 'Easy intervals', 'Gentle core', 'Rowing ladder'].map((easy) =>
      week('Leg day', 'rest', '', easy, 'Kettlebell circuit', '', ''),
    ),
  });
  const starter = db.programs.add({
    name: 'First week',
    description: 'A gentle start for new clients.',
    weeks: [week('First steps', 'rest', 'Walk and stretch', '', 'Chair strength', '', '')],
  });
  // Started six days ago, this program of four weeks is still running. The other lasts one week
  // from day -70, is long over, and is archived through the record that assignProgram returns.
  assignProgram(db, program, dana.id, clock.day(-6));
  assignProgram(db, starter, dana.id, clock.day(-70)).is_archived = 1;
  // The index equals the number of completed weeks, which makes it the workout of today.
  return { program, qzToday: series[PROGRESS.length]!, legacyToday: legacyToday! };
}
