/*
 * Builds the actions that a workout preview offers for the managed client, from recording and
 * editing to mailing, archiving and copying. What changes data first opens a dialog or asks a
 * question, and a dismissal there ends the action without a request from here. Where the list
 * behind the preview has to follow, `reload` is called directly or handed to `run` as `stale`.
 * `client` is a signal read when an action runs, so the actions follow a change of client. Call it
 * in an injection context, since it injects its services at once.
 */
import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { formatDay, toDay } from '#core/format/day';
import { Workout } from '#core/models/training/workout';
import { injectManagedClient } from '#core/data/managed-client';
import { StateService } from '#core/state/state.service';
import { isRecorded } from '#workouts/data/assigned-workouts';
import { ClientWorkoutsService } from '#workouts/data/client-workouts.service';
import { injectDownloadWorkout } from '#workouts/data/download-workout';
import { PlanActions, RenewPlan } from '#workouts/data/plan-actions';
import { ALWAYS_TRY_AGAIN, SERVER_TEXT_OR_TRY_AGAIN } from '#workouts/data/plan-labels';
import { WorkoutService } from '#workouts/data/workout.service';
import { WorkoutRecordComponent } from '#workouts/widgets/legacy-record.dialog';
import { injectTrainingDialogs } from '#workouts/widgets/training-dialogs';
import { WorkoutGraphComponent } from '#workouts/widgets/workout-graph.dialog';
import { TrainingService } from '../data/training.service';
import { WorkoutEmailToClientModalComponent } from './workout-email.dialog';

/** What the preview of one of the managed client's workouts can ask for. */
export function injectWorkoutActions(renew: RenewPlan, reload: () => void): PlanActions {
  const ask = injectTrainingDialogs();
  const clientWorkouts = inject(ClientWorkoutsService);
  const dialogs = inject(DialogService);
  const onDownload = injectDownloadWorkout();
  const { client } = injectManagedClient();
  const run = injectRun();
  const state = inject(StateService);
  const trainingService = inject(TrainingService);
  const workoutService = inject(WorkoutService);

  async function openWorkoutRecord(workout: Workout, closePreview: () => void): Promise<void> {
    const inputs = { workout, clientId: client().id, isEdit: isRecorded(workout) };
    if (!(await dialogs.open(WorkoutRecordComponent, inputs, { isLocked: true }))) return;
    // Reached only after a truthy result, so a dismissed dialog leaves the preview open. The
    // preview closes before the reload, as it still holds the workout from before the recording.
    closePreview();
    reload();
  }

  async function openEdit(workout: Workout): Promise<void> {
    // Imported on demand, which keeps the plan builder's code from loading until someone edits a
    // plan.
    const { QzWorkoutPlanCreateModalComponent } = await import('#workouts/widgets/plan-builder/plan-builder.dialog');
    const inputs = { workout, renew, assigned: true, client: client() };
    if (await dialogs.open(QzWorkoutPlanCreateModalComponent, inputs)) reload();
  }

  async function openUnassignConfirmation({ id, assigned_date, is_recurring }: Workout): Promise<void> {
    // The last argument is true only for a recurring workout that has a date. The answer's
    // `isRecurring` matters in the dated branch below and nowhere else.
    const reach = await ask.confirm('remove', 'workout', client(), !!is_recurring && !!assigned_date);
    if (!reach) return;
    const item = { client_id: client().id, workout_id: id };
    await run({
      removes: true,
      // A workout with a date is removed as a training item of that day, and the flag '1' extends
      // the removal to its recurrences. One without a date has no day to name, so client and
      // workout id are enough.
      send: () =>
        assigned_date
          ? trainingService.deleteTrainingItem({
              ...item,
              assigned_date: toDay(assigned_date) || null,
              is_recurring_deletion: reach.isRecurring ? '1' : '0',
            })
          : workoutService.unAssignUnscheduledWorkout(item),
      expect: 'success',
      done: 'Workout removed',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      stale: reload,
    });
  }

  async function openWorkoutEmailToClientModal({ id }: Workout): Promise<void> {
    // Read once, so the template, the `once` key and the mail belong to the same client even if
    // another one is managed by the time the user sends.
    const client_id = client().id;
    const emailTemplate = (await run.load(() => clientWorkouts.getClientWorkoutEmail(client_id, id)))?.email_body;
    // Covers a load that gave nothing as well as an empty body: there would be no text to start
    // from, so the dialog does not open.
    if (!emailTemplate) return;
    // The result of `run` has to be returned, because the dialog closes only when it is truthy.
    const mailToClient = (body: string) =>
      run({
        once: ['workout email', client_id],
        send: () => workoutService.manage('email', id, null, { client_id, body }),
        expect: 'success',
        done: 'Email has been sent successfully',
        ...ALWAYS_TRY_AGAIN,
      });
    await dialogs.open(WorkoutEmailToClientModalComponent, { client: client(), emailTemplate, send: mailToClient });
  }

  async function openActiveOrArchiveConfirmation({ id, is_active }: Workout): Promise<void> {
    const { id: client_id, first, last } = client();
    // One action serves both directions: an active workout is archived and an inactive one
    // restored. Question, request and notice all follow this flag, which is settled before the
    // user answers.
    const isRestored = !isTrue(is_active);
    const name = `${first} ${last}`;
    const message = isRestored
      ? html`Are you sure you want to restore this Workout for ${name} and move to 'Active' tab?`
      : html`Are you sure you want to archive this Workout for ${name}?`;
    await run({
      ask: { header: 'Confirmation', message, no: 'No', yes: 'Yes', isLocked: true },
      send: () =>
        workoutService.manage(isRestored ? 'restore_from_history' : 'to_history', id, 'client', { client_id }),
      expect: 'success',
      done: `Workout ${isRestored ? 'restored' : 'archived'}`,
      ...ALWAYS_TRY_AGAIN,
      stale: reload,
    });
  }

  /** The preview closes once the copy exists, so that the reload finds it. */
  async function openDuplicateWorkout(workout: Workout): Promise<boolean> {
    // A cancelled question and a failed request both give false. Unlike the other requests for
    // changes here, the one below passes no `stale`: the caller learns of the copy from the
    // returned boolean.
    const copy = await ask.duplicate(workout, true);
    if (!copy) return false;
    // This action takes its date in the user's own format.
    const pattern = (state.globalState.dateFormat || 'DD/MM/YYYY').replace('YYYY', 'yyyy').replace('DD', 'dd');
    // `pattern` has the user's format in the tokens of `formatDay`, so 'DD/MM/YYYY' has become
    // 'dd/MM/yyyy'. MM means the month in both and needs no change.
    const record = { assigned_id: workout.assign_id ?? '', workout_start_date: formatDay(copy.assigned_date, pattern) };
    return !!(await run({
      once: ['copy workout', client().id],
      send: () => workoutService.duplicateCalendarWorkout(record),
      expect: 'success',
      done: 'Workout plan has been duplicated',
      ...SERVER_TEXT_OR_TRY_AGAIN,
    }));
  }

  // `onDownload` and `downloadWorkout` are the same function under two names.
  return {
    onDownload,
    downloadWorkout: onDownload,
    openViewGraph: (workout) => dialogs.open(WorkoutGraphComponent, { workout, client: client() }),
    openWorkoutRecord,
    openEdit,
    openUnassignConfirmation,
    openWorkoutEmailToClientModal,
    openActiveOrArchiveConfirmation,
    openDuplicateWorkout,
  };
}
