/*
 * Turns raw workouts and rest days into entries with a common `day`, and arranges them into the
 * rows of a tab. `toAssignedWorkout` and `toRestDay` must run first, because `arrangeEntries`
 * filters and compares by that `day`. Days are compared as text, which works for the form
 * 2026-03-15.
 */
import { isTrue } from '#core/format/checks';
import { Raw } from '#core/models/record';
import { Workout } from '#core/models/training/workout';
import { inDayOrder, onDay, OnDay, SortOrder } from './training-days';
import { RestDayRecord } from './workout.service';

export type WorkoutTab = 'upcoming' | 'past' | 'unscheduled';

export const WORKOUT_TABS = [
  { key: 'upcoming', title: 'Upcoming' },
  { key: 'past', title: 'Past' },
  { key: 'unscheduled', title: 'Unscheduled' },
] as const;

/**
 * `is_rest_day` is typed as undefined here and as true on a rest day, so testing it tells the
 * compiler which kind an entry is.
 */
export type AssignedWorkout = Workout & OnDay & { readonly assign_id: string; readonly is_rest_day?: undefined };
export type RestDay = RestDayRecord & OnDay & { readonly is_rest_day: true };
export type WorkoutEntry = AssignedWorkout | RestDay;

export function toAssignedWorkout(record: Raw): AssignedWorkout {
  // Set after the spread, so it replaces any `isCompleted` that the record brings along.
  const isCompleted = !!record['completed_record_date'];
  return new Workout({ ...record, ...onDay(record['assigned_date']), isCompleted }) as AssignedWorkout;
}

export const toRestDay = (record: RestDayRecord): RestDay => ({
  ...record,
  ...onDay(record.assigned_day),
  is_rest_day: true,
});

/** It has a recorded result. */
export const isRecorded = ({ is_completed_workout, isCompleted, completed_record_date }: Workout): boolean =>
  (isTrue(is_completed_workout) || !!isCompleted) && !!completed_record_date;

interface TabView {
  readonly tab: WorkoutTab;
  readonly order: SortOrder;
  readonly today: string;
  /** No further page of workouts will come. */
  readonly isComplete: boolean;
}

/** The rows of a tab. Rest days come all at once, so they show only as far as the workouts have been loaded. */
export function arrangeEntries(
  loaded: readonly WorkoutEntry[],
  restDays: readonly RestDay[],
  { tab, order, today, isComplete }: TabView,
): readonly WorkoutEntry[] {
  // Rest days are left out here, and the workouts keep the order in which they were loaded.
  if (tab === 'unscheduled') return loaded.filter(({ day }) => !day);
  const isUpcoming = tab === 'upcoming';
  // `>=` binds before `===`: the day's side of today must match the tab. Today itself is upcoming,
  // and an entry without a day belongs to neither dated tab.
  const belongs = ({ day }: OnDay) => !!day && day >= today === isUpcoming;
  const days = loaded.map(({ day }) => day).sort();
  // With nothing loaded, `to` is an empty text that no day is below, so rest days wait until
  // `isComplete`. Upcoming starts at today even if the first workout is later; past starts at the
  // earliest loaded day.
  const [from = today, to = ''] = [isUpcoming ? today : days[0], days.at(-1)];
  const rests = restDays.filter((rest) => belongs(rest) && (isComplete || (rest.day >= from && rest.day <= to)));
  // Decides which comes first on a shared day: after today the rest day, otherwise the workout.
  // With workouts on the 15th and 17th, today being the 15th, the rows read 15, rest 15, rest 17,
  // 17.
  const leads = ({ day }: OnDay) => day > today;
  return inDayOrder(
    [...rests.filter(leads), ...loaded.filter(belongs), ...rests.filter((rest) => !leads(rest))],
    order,
  );
}
