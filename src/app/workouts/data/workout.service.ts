import { Service } from '@angular/core';
import { modelsOf } from '#core/format/lists';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Raw } from '#core/models/record';
import { Services } from '#core/models/services/services';
import { Exercise } from '#core/models/training/exercise';
import { QzWorkout, Workout } from '#core/models/training/workout';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { Environment } from '#core/base/environment';
import { StorageKeys } from '#core/base/storage-keys';
import { legacyPlanBody, qzPlanBody, QzPlanRecord, toAssignList } from './plan-requests';
import { WorkoutRecord } from './record-request';
import { TrainingRecurrence } from './training-recurrence';

type Id = string | number;
type Plan = Pick<Workout, 'id' | 'name'>;
type ManageMode = 'email' | 'plan' | 'to_history' | 'restore_from_history' | 'unassign';

interface ManageMembers {
  readonly client_id?: string;
  readonly event_id?: string;
  readonly body?: string;
  readonly plan?: string;
}

type AssignMembers =
  | { readonly event_ids: readonly string[] }
  /** `assigned_days`: by plan id its weekdays, "1" being Monday. */
  | { readonly client_ids: readonly string[]; readonly assigned_days: Readonly<Record<string, readonly string[]>> };

interface MassEmail {
  readonly mode: 'newly' | 'all';
  readonly workout_id: Id;
  readonly clients: readonly Id[];
  readonly body: string;
}

type ShiftedItem = ({ readonly is_workout_item: true } | { readonly is_nutrition_item: true }) & {
  readonly recurring_item_id: Id | undefined;
  readonly shift_date: string;
};

export interface ExerciseCompletion {
  readonly exercise_id: Id;
  readonly status: 'missed' | 'completed';
  readonly batch_id: Id;
}

export interface RestDayRecord {
  readonly id: string;
  readonly assigned_day: string;
}

/** Workout plans of both generations, their assignments, records and rest days. */
@Service()
export class WorkoutService extends ApiService {
  /** Cached for 30 minutes. Nothing when the server refuses. */
  async getAll(): Promise<readonly Workout[] | undefined> {
    const records = await this.getStorageData<readonly object[]>(Workout.CODE, StorageKeys.TIME_REFRESH_30MINS);
    if (!records) return undefined;
    return modelsOf(Workout, records);
  }

  /** Without an id, the plans of no category. */
  getWorkoutsInCategory = (service_category_id?: string | null) =>
    this.hapiGet<readonly Raw[]>(Services.SERVICE_WORKOUT_REQUEST, service_category_id ? { service_category_id } : {});
  getExercisesByWorkoutId = (workout_id: Id) =>
    this.hapiGet<readonly Raw[]>(Workout.WORKOUT_EXERCISES, { get_params: { workout_id } });

  updateWorkout = (plan: Workout, isSynced = false) =>
    this.changing(this.set(Workout.UPDATE_WORKOUT_REQUEST, legacyPlanBody(plan, isSynced)));
  updateOrCreateQz = (record: QzPlanRecord) =>
    this.changing(this.set(QzWorkout.UPDATE_QZ_WORKOUT_REQUEST, qzPlanBody(record)));
  deleteWorkout = ({ id }: Plan) => this.changing(this.hapiDelete(Workout.UPDATE_WORKOUT_REQUEST, id));
  /** Takes the plan under the copy's name. */
  duplicateWorkout = ({ id, name }: Plan) => this.changing(this.set(Workout.WORKOUT_DUPLICATE_REQUEST, { id, name }));
  duplicateCalendarWorkout = (record: { readonly assigned_id: Id; readonly workout_start_date: string }) =>
    this.changing(this.set(Workout.CALENDAR_WORKOUT_DUPLICATE_REQUEST, record));

  manage = (mode: ManageMode, workout_id?: Id | null, type?: 'client' | 'event' | null, members: ManageMembers = {}) =>
    this.set(Workout.MANAGE_WORKOUT_REQUEST, {
      mode,
      workout_id: workout_id ?? undefined,
      type: type ?? undefined,
      ...members,
    });
  /** "event" takes the event's whole set of plans, "workout" the plan's whole set of clients; "client" adds. */
  assign = (workout_ids: readonly string[], type: 'client' | 'event' | 'workout', members: AssignMembers) =>
    this.set(Workout.ASSIGN_WORKOUT_REQUEST, { workout_ids, type, ...members });
  unAssignUnscheduledWorkout = ({ client_id, workout_id }: { readonly client_id: string; readonly workout_id: Id }) =>
    this.manage('unassign', workout_id, 'client', { client_id });
  setWorkoutRecurring = (recurrence: TrainingRecurrence) => this.set(Workout.WORKOUT_RECURRING, recurrence);
  getClientsAssigned = (workout_id: Id) =>
    this.hapiGet<readonly { readonly client_id: string; readonly client_name: string }[]>(
      Workout.WORKOUT_CLIENTS_ASSIGNED_REQUEST,
      { workout_id },
    );
  getWorkoutAssignList = (workout_id: Id) =>
    this.hapiRead(Workout.WORKOUT_ASSIGN_LIST, { get_params: { workout_id } }, toAssignList);
  sortWorkoutAssigned = (record: { readonly goal_id: Id; readonly move_to: 'up' | 'down'; readonly donor_id: Id }) =>
    this.set(Workout.SORT_WORKOUT_ASSIGNED, record);
  shiftTrainingItem = (record: ShiftedItem) => this.set(Workout.SHIFT_TRAINING_ITEM, record);

  /** The default text of the e-mail that goes with an assignment. */
  getWorkoutClientsAssignedEmail = () =>
    this.hapiGet<string>(Workout.WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST, { assigned_days: [] });
  setEmailMass = ({ mode, workout_id, clients, body }: MassEmail) =>
    this.set(Workout.MANAGE_WORKOUT_REQUEST, {
      mode: 'emailing_mass',
      emailing_mass_mode: mode,
      workout_id: Number(workout_id),
      clients: clients.map(Number),
      body,
    });

  getClientPreviousRecords = <T = Raw>(of: { readonly clientId: Id; readonly workoutId: Id; readonly date?: string }) =>
    this.hapiGet<T>('get_previous_record', {
      get_params: { client_id: of.clientId, workout_id: of.workoutId, date: of.date },
    });
  saveRecordWorkout = (record: WorkoutRecord) => this.set('set_record_workout', record);
  instantWorkoutComplete = (record: { readonly workout_assign_id: Id; readonly assign_date: string }) =>
    this.set(Workout.INSTANT_WORKOUT_COMPLETE, record);
  undoCompletedWorkout = (record: { readonly workout_assign_id: Id; readonly completed_record_id: Id }) =>
    this.set(Workout.UNDO_WORKOUT_COMPLETION, record);
  getWorkoutGraphData = <T = Raw>(get_params: { readonly client_id: Id; readonly workout_id: Id }) =>
    this.hapiGet<T>('get_workout_graphs_data', { get_params });
  getCompleteExData = (workout_assign_id: Id) =>
    this.hapiGet<readonly ExerciseCompletion[]>(Workout.COMPLETE_EX_DATA, { get_params: { workout_assign_id } });
  setCompleteExData = (workout_assign_id: Id, data: readonly ExerciseCompletion[]) =>
    this.set(Workout.COMPLETE_EX_DATA, { workout_assign_id, [Workout.COMPLETE_EX_DATA]: data });

  /** Without an id, those of the signed-in client. */
  getWorkoutTrainingRestDay = (client_id?: Id) =>
    this.hapiGet<readonly RestDayRecord[]>(Workout.TRAINING_REST_DAYS, client_id ? { get_params: { client_id } } : {});
  addRestDay = (client_id: Id, rest_day_date: string) =>
    this.set(Workout.TRAINING_REST_DAY, { client_id, rest_day_date });
  shiftRestDay = (rest_day_id: Id, shift_date: string) =>
    this.set(Workout.TRAINING_REST_DAY, { shift_date, rest_day_id });
  removeRestDay = (id: Id) => this.hapiDelete(Workout.TRAINING_REST_DAY, id);

  /** The PDF of a first-generation plan. */
  getDownloadWorkoutFile = ({ id, name }: Plan) =>
    SharedDocument.pdf(`workout ${name}.pdf`, this.address('/pts/clientworkout/export/', { wid: id, mode: 'pdf' }));
  /** The PDF of a second-generation plan. The address holds the session token: fetch it, never open or show it. */
  getQzWorkoutPdfUrl = (workout_id: string, mode: 'pdf' | 'save_pdf') =>
    this.address('/pts/qzworkouts/export-qz-workout/', { workout_id, mode });

  /** Writes an exercise's video link into the cached plans. */
  updateExerciseInStorage({ id, video_link }: Exercise): Promise<void> {
    return this.patchStorageData<{ exercises?: readonly { id: string }[] }>(Workout.CODE, (plans) =>
      plans.map((plan) => ({
        ...plan,
        exercises: plan.exercises?.map((held) => (String(held.id) === String(id) ? { ...held, video_link } : held)),
      })),
    );
  }

  private set(action: string, record: object) {
    return this.hapiSet<ApiActionResult>(action, record);
  }

  /** The cached list goes stale. */
  private changing<T>(request: Promise<T>): Promise<T> {
    return request.finally(() => this.refreshStorageTime(Workout.CODE));
  }

  private address(path: string, query: Record<string, string>): string {
    return `${Environment.BASE_URL}${path}?${new URLSearchParams({ ...query, hapi_token: this.storage.getToken() ?? '' })}`;
  }

  // No screen uses what follows.

  setWorkoutClientsAssignedEmail = (workout_id: Id, client_ids: readonly string[], body: string) =>
    this.set(Workout.WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST, { client_ids, workout_id, body, assigned_days: {} });
}
