/*
 * Requests a client's assigned workouts, their e-mail text and their recorded history, and deletes
 * records from that history. The lists come back as raw records, while the history reads pass a
 * function that builds a model from the answer. The requests are arrow functions held in fields,
 * so they keep `this` when handed on as plain values. Client and plan ids are both strings, so the
 * compiler does not notice when they are swapped.
 */
import { Service } from '@angular/core';
import { WorkoutHistoryDetail, WorkoutHistoryList } from './workout-history';
import { Client } from '#core/models/clients/client';
import { Raw } from '#core/models/record';
import { Setting } from '#core/models/settings/setting';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/**
 * Everything is optional; the defaults for sorting and paging are filled in by
 * `getClientWorkouts`.
 */
interface WorkoutQuestion {
  readonly clientId?: string;
  readonly sort?: 'asc' | 'desc';
  readonly limit?: number;
  readonly offset?: number;
  readonly assigned_before_date?: string | null;
  readonly assigned_after_date?: string | null;
}

/** The workouts assigned to a client, and what was recorded of them. */
@Service()
export class ClientWorkoutsService extends ApiService {
  /**
   * An empty or missing `clientId` leaves `client_id` out of the request altogether. The date
   * limits are passed on as given, including null, since the defaults apply only to undefined.
   */
  getClientWorkouts = ({ clientId, sort = 'asc', limit = 10, offset = 0, ...dates }: WorkoutQuestion) =>
    this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_WORKOUTS_REQUEST, {
      ...(clientId && { client_id: clientId }),
      sort,
      limit,
      offset,
      ...dates,
    });
  /**
   * Has no paging defaults, unlike `getClientWorkouts`: the caller must give `limit` and `offset`,
   * and the members are sent exactly as named.
   */
  getClientUnscheduledWorkout = (members: {
    readonly client_id?: string;
    readonly limit: number;
    readonly offset: number;
    /** The archived ones. */
    readonly mode?: 'history';
  }) => this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_UNSCHEDULED_WORKOUTS, members);
  /**
   * The names of the parameters are the names sent in the request, so renaming one changes the
   * request.
   */
  getClientWorkoutEmail = (client_id: string, workout_id: string) =>
    this.hapiGet<{ readonly email_body?: string }>(Client.GET_CLIENT_WORKOUT_EMAIL_REQUEST, { client_id, workout_id });

  // Mind the order: these three name the plan first, their twins below the client.
  getClientWorkoutHistory = (workout_id: string, client_id: string) =>
    this.hapiRead(
      Client.GET_WORKOUT_HISTORY_LIST_REQUEST,
      { get_params: { workout_id, client_id } },
      (member: object) => new WorkoutHistoryList(member),
    );
  /**
   * `date_history` picks the record of one day; without it the request would be the same as that
   * for the list, apart from its code.
   */
  getClientWorkoutHistoryDetail = (workout_id: string, client_id: string, date_history: string) =>
    this.hapiRead(
      Client.GET_WORKOUT_HISTORY_DETAILS_REQUEST,
      { get_params: { workout_id, client_id, date_history } },
      (member: object) => new WorkoutHistoryDetail(member),
    );
  /**
   * The ids go directly into the request here, whereas the two reads above wrap them in
   * `get_params`.
   */
  deleteClientWorkoutHistoryDetail = (workout_id: string, client_id: string, date_history: string) =>
    this.hapiDelete(Client.DELETE_WORKOUT_HISTORY_DETAILS_REQUEST, { workout_id, client_id, date_history });

  /** What the trainer lets the signed-in client see of the exercises. */
  getMyPTSettings = (members: { readonly fields?: readonly string[] } = {}) =>
    this.hapiRead(
      Setting.CLIENT_CODE,
      { mode: 'pt', fields: ['hide_watch_exercise_video'], ...members },
      (member: object) => new Setting(member),
    );

  // No screen uses what follows.

  setWorkoutAssignsDays = (client_id: string, workout_id: string, assigned_days: readonly string[]) =>
    this.hapiSet<ApiActionResult>(Client.SET_WORKOUT_ASSIGNS_DAYS_REQUEST, { client_id, workout_id, assigned_days });
  /**
   * Swaps the arguments on the way: called with client "5" and plan "9", it passes on "9", "5".
   */
  getWorkoutHistoryList = (clientId: string, workoutId: string) => this.getClientWorkoutHistory(workoutId, clientId);
  getWorkoutHistoryDetails = (clientId: string, workoutId: string, day: string) =>
    this.getClientWorkoutHistoryDetail(workoutId, clientId, day);
  /**
   * Calls the API itself instead of forwarding to a twin, and gives the raw record without
   * building a model.
   */
  getPreviousRecord = (client_id: string, workout_id: string) =>
    this.hapiGet<Raw>(Client.GET_PREVIOUS_RECORD_REQUEST, { get_params: { client_id, workout_id } });
  /**
   * Same swap as in the two reads, and here a mix-up would ask to delete with the wrong ids.
   */
  deleteRecordedHistory = (clientId: string, workoutId: string, day: string) =>
    this.deleteClientWorkoutHistoryDetail(workoutId, clientId, day);
}
