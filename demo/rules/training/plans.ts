import { ByClient, ByTrainer, NO_PERMISSION, Refusal } from '../../engine/action';
import type { Db } from '../../records/db';
import type { LegacyPlanExercise, WorkoutRecord } from '../../records/workouts';

export const BLANK_PLAN = {
  service_category_id: '',
  is_template: 1,
  template_id: '',
  qz_start_notes: '',
  qz_end_notes: '',
  qz_exercises: [],
  legacy_exercises: [],
} as const;

/** The library plan behind a plan id. Assignments move to copies when plans are edited: compare plans by this. */
export const libraryIdOf = (db: Db, planId: unknown): string => db.workouts.get(planId)?.template_id || String(planId);

/** The assignments of a library plan and of its copies. */
export const assignmentsOfPlan = (db: Db, planId: string) =>
  db.training_assignments.where(({ kind, plan_id }) => kind === 'workout' && libraryIdOf(db, plan_id) === planId);

export const eventLinksOfPlan = (db: Db, planId: string) =>
  db.event_workouts.where(({ workout_id }) => libraryIdOf(db, workout_id) === planId);

/** A client reads only the plans that it, its family or one of its events has been given. */
export function planFor(call: ByTrainer | ByClient, id: unknown): WorkoutRecord {
  const { db, sees } = call;
  const plan = db.workouts.get(id);
  if (!plan) throw new Refusal('This workout no longer exists');
  if (!call.isClient) return plan;
  const libraryId = libraryIdOf(db, plan.id);
  const isBooked = ({ event_id }: { event_id: string }) => db.event_clients.where({ event_id }).some(sees);
  if (assignmentsOfPlan(db, libraryId).some(sees) || eventLinksOfPlan(db, libraryId).some(isBooked)) return plan;
  throw new Refusal(NO_PERMISSION);
}

/** A copy outside the library, for assignments to hold. */
export const detachedCopy = (db: Db, plan: WorkoutRecord): WorkoutRecord =>
  db.workouts.add({ ...plan, id: undefined, is_template: 0, template_id: libraryIdOf(db, plan.id) });

/** Changes a library plan. What is assigned already keeps its content, unless `isSynced`: then every copy gives way. */
export function changePlan(db: Db, plan: WorkoutRecord, changes: Partial<WorkoutRecord>, isSynced: boolean): void {
  const moves = (id: string) => isSynced || id === plan.id;
  const assignments = assignmentsOfPlan(db, plan.id).filter(({ plan_id }) => moves(plan_id));
  const links = eventLinksOfPlan(db, plan.id).filter(({ workout_id }) => moves(workout_id));
  if (assignments.length || links.length) {
    const { id } = isSynced ? plan : detachedCopy(db, plan);
    for (const assignment of assignments) assignment.plan_id = id;
    for (const link of links) link.workout_id = id;
  }
  Object.assign(plan, changes);
}

export function planExercises(db: Db, plan: WorkoutRecord): readonly object[] {
  if (!plan.is_qz_workout) return plan.legacy_exercises.map((exercise) => legacyAnswer(db, exercise));
  return plan.qz_exercises.map((exercise) => {
    const known = db.exercises.get(exercise.exercise_id);
    return {
      ...exercise,
      qz_exercise_record_id: exercise.id,
      description: known?.description ?? '',
      qz_video_url: known?.video_link ?? '',
    };
  });
}

function legacyAnswer(db: Db, exercise: LegacyPlanExercise): object {
  const known = db.exercises.get(exercise.id);
  return {
    ...exercise,
    name: known?.name ?? exercise.name,
    image_url: '',
    video_link: known?.video_link ?? '',
    sets: exercise.sets.names.length ? { ...exercise.sets, records: [] } : [],
    sub_exercises: exercise.sub_exercises.map((sub) => legacyAnswer(db, sub)),
  };
}

/** A plan with its exercises, as every list sends it. */
export function planAnswer(db: Db, plan: WorkoutRecord) {
  const { id, name, is_qz_workout, qz_start_notes, qz_end_notes } = plan;
  const category = db.service_categories.get(plan.service_category_id);
  return {
    id,
    name,
    is_qz_workout,
    service_category_id: category?.id ?? '',
    service_category_name: category?.name ?? '',
    qz_start_notes,
    qz_end_notes,
    exercises: planExercises(db, plan),
  };
}
