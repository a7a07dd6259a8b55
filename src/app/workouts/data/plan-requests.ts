/*
 * Shapes what is sent when a plan is saved, and what is read about where it is assigned. The two
 * body functions serve the two plan generations: one separates the save choices from the plan, the
 * other copies only chosen members of each exercise. `toAssignList` works in the other direction
 * and turns the server's keyed objects into lists.
 */
import { Exercise, ExerciseMode, SetValue } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';

export interface QzExerciseRecord {
  readonly name: string;
  readonly notes: string;
  readonly mode: ExerciseMode;
  readonly exercise_id: string | null;
  readonly batch_id: number;
  readonly exercise_sets?: readonly (readonly SetValue[])[];
}

/** A second-generation plan as it is saved. */
export interface QzPlanRecord {
  readonly qz_workout_name: string;
  readonly qz_start_notes: string;
  readonly qz_end_notes: string;
  readonly service_category_id: string;
  readonly is_template: 1;
  /** By batch number, from "1". */
  readonly exercises: Readonly<Record<string, readonly QzExerciseRecord[]>>;
  readonly workout_id?: string;
  readonly assigned_id?: string;
  /** The change reaches the later assignments of the series too. */
  readonly is_recurring?: 1;
  /** The change overwrites the copies that are assigned already. */
  readonly edit_workout_template_sync_assigns?: 1;
}

/**
 * Chooses between three bodies. An assigned copy takes precedence over a library plan, so with
 * both ids present the body is that of the assignment and the template choice is dropped.
 */
export function qzPlanBody(record: QzPlanRecord) {
  // Takes the assignment id and the two choices off, so that they stand beside `qzworkout` and not
  // inside it. `workout_id` stays in the plan.
  const { assigned_id, is_recurring, edit_workout_template_sync_assigns, ...qzworkout } = record;
  if (assigned_id) return { assigned_id, is_recurring, qzworkout };
  return record.workout_id ? { edit_workout_template_sync_assigns, qzworkout } : { qzworkout: record };
}

/**
 * Missing exercises become an empty list, and an empty category is left out instead of being sent
 * as an empty text. `isSynced` is always sent, as 1 or 0.
 */
export function legacyPlanBody({ id, name, exercises, service_category_id }: Workout, isSynced: boolean) {
  return {
    id,
    name,
    exercises: (exercises ?? []).map((exercise) => ({
      ...legacyExercise(exercise),
      sub_exercises: (exercise.sub_exercises ?? []).map(legacyExercise),
    })),
    ...(service_category_id && { service_category_id }),
    edit_workout_template_sync_assigns: isSynced ? 1 : 0,
  };
}

/**
 * Copies one exercise without its name or other members. The empty `sub_exercises` stays for a
 * sub-exercise, which ends the nesting at one level; for a top-level exercise `legacyPlanBody`
 * overwrites it after the spread. The type key "CircuitsRounds" is replaced by its label,
 * "Circuits/Rounds".
 */
const legacyExercise = ({ id, note, type, sets, exercises_count }: Exercise) => ({
  id,
  note: note ?? '',
  type: type === 'CircuitsRounds' ? Exercise.EXERCISE_TYPE.CircuitsRounds : type,
  sets,
  exercises_count,
  sub_exercises: [],
});

/**
 * In the server's answer `client_id` is the key and not a member; `toAssignList` adds it.
 */
interface AssignedClient {
  readonly client_id: string;
  readonly client_name: string;
  /** HTML. */
  readonly client_avatar?: string;
}

/** Where a plan is assigned. */
export interface AssignList {
  readonly clients_assigned: readonly AssignedClient[];
  readonly events_assigned: readonly { readonly event_id: string; readonly event_name: string }[];
}

/** The server sends both keyed by id, and a list in place of one that is empty. */
export function toAssignList(member: {
  readonly clients_assigned?: Readonly<Record<string, Omit<AssignedClient, 'client_id'>>>;
  readonly events_assigned?: Readonly<Record<string, string>>;
}): AssignList {
  // A list in place of the object, or nothing at all, gives no entries. `{ 7: 'Spin' }` gives the
  // pair "7" and "Spin", which becomes one event. Whole-number ids come out in ascending order,
  // whatever order they were sent in.
  const entries = <T>(keyed?: Readonly<Record<string, T>>) => (Array.isArray(keyed) ? [] : Object.entries(keyed ?? {}));
  return {
    clients_assigned: entries(member.clients_assigned).map(([client_id, client]) => ({ client_id, ...client })),
    events_assigned: entries(member.events_assigned).map(([event_id, event_name]) => ({ event_id, event_name })),
  };
}
