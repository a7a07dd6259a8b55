import { inject } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isTrue } from '#core/format/checks';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { injectMenu } from '#core/ui/layout/menu';
import { WorkoutAssignClientModalComponent } from '../assignment/assign/assign-clients.dialog';
import { injectDownloadWorkout } from '../data/download-workout';
import { assignmentEntries, PlanAction, PlanActions, PreviewResult } from '../data/plan-actions';
import { WorkoutService } from '../data/workout.service';
import { AssignWorkoutPlanComponent } from './assign-workout-plan.dialog';
import { injectTrainingDialogs } from './training-dialogs';
import { WorkoutGraphComponent } from './workout-graph.dialog';

const REMOVE_PLAN = {
  header: 'Remove workout plan',
  message:
    'Are you sure you want to remove this workout? It will not be removed from any client profiles which have it assigned.',
  no: 'Close',
  yes: 'Remove workout plan',
  isDanger: true,
  isLocked: true,
};

/** What the buttons and menus of a plan's preview do, in both generations. Each closes the preview where it must. */
export function injectPreviewActions(dialog: DialogRef<PreviewResult>) {
  const alert = inject(AlertService);
  const ask = injectTrainingDialogs();
  const dialogs = inject(DialogService);
  const download = injectDownloadWorkout();
  const openMenu = injectMenu();
  const run = injectRun();
  const storage = inject(StorageService);
  const toast = inject(ToastService);
  const workoutService = inject(WorkoutService);

  /** The preview holds the workout as a copy, so it closes after a change, and after one without an answer. */
  async function closeAfter(change: Promise<unknown> | undefined): Promise<void> {
    if (await mayHaveChanged(change)) dialog.close({ isUpdate: true });
  }

  function leaveTo(action: PlanAction | undefined, workout: Workout): void {
    if (!action) return;
    dialog.close();
    action(workout);
  }

  async function openPlanMenu(workout: Workout, { downloadWorkout, duplicateWorkout }: PlanActions): Promise<void> {
    let copy: Workout | undefined;
    const askName = async () => !!(copy = await ask.duplicate(workout));
    const askToRemove = async () => !!(await alert.confirm(REMOVE_PLAN));
    const key = await openMenu(workout.name, [
      { key: 'download', label: 'Download', icon: 'download-outline', isInTap: true },
      { key: 'duplicate', label: 'Duplicate', icon: 'copy-outline', attempt: askName },
      { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true, attempt: askToRemove },
    ]);
    if (key === 'download') downloadWorkout?.(workout);
    else if (key === 'remove') dialog.close({ isDelete: true });
    else if (copy && duplicateWorkout) {
      // The opener reloads when the preview closes, and must find the copy then.
      await duplicateWorkout(copy);
      dialog.close({ isUpdate: true });
    }
  }

  async function undoCompletionWorkout({ assign_id }: Workout, recordId: string | undefined): Promise<void> {
    if (!recordId) return void toast.danger('Record ID not found');
    const record = { workout_assign_id: Number(assign_id), completed_record_id: Number(recordId) };
    const undo = run({
      send: () => workoutService.undoCompletedWorkout(record),
      expect: 'success',
      done: 'Workout completion removed',
      lost: MAY_BE_DONE,
    });
    await closeAfter(undo);
  }

  async function openClientMenu(workout: Workout, recordId: string | undefined): Promise<void> {
    const key = await openMenu(workout.title || workout.name, [
      {
        key: 'download',
        label: 'Download',
        icon: 'download-outline',
        attempt: () => download(workout).then(() => false),
      },
      {
        key: 'undo',
        label: 'Undo completed workout',
        icon: 'arrow-undo-outline',
        shown: isTrue(workout.is_completed_workout),
      },
    ]);
    if (key === 'undo') await undoCompletionWorkout(workout, recordId);
  }

  async function openTrainerMenu(workout: Workout, actions: PlanActions, recordId: string | undefined): Promise<void> {
    const { assign_id: id = '', name, assigned_date: date } = workout;
    const key = await openMenu(name, assignmentEntries(workout));
    if (!key) return;
    await {
      duplicate: () => closeAfter(actions.openDuplicateWorkout?.(workout)),
      edit: () => leaveTo(actions.openEdit, workout),
      shift: () => closeAfter(ask.shift({ kind: 'workout', id, name, date, label: 'Workout name' })),
      download: () => actions.onDownload?.(workout),
      undo: () => undoCompletionWorkout(workout, recordId),
      email: () => actions.openWorkoutEmailToClientModal?.(workout),
      unassign: () => leaveTo(actions.openUnassignConfirmation, workout),
      archive: () => leaveTo(actions.openActiveOrArchiveConfirmation, workout),
      restore: () => leaveTo(actions.openActiveOrArchiveConfirmation, workout),
    }[key]();
  }

  return {
    leaveTo,
    openPlanMenu,
    /** The client's or the trainer's, by who is signed in. */
    openAssignmentMenu: (workout: Workout, actions: PlanActions, recordId?: string) =>
      storage.isClientApp() ? openClientMenu(workout, recordId) : openTrainerMenu(workout, actions, recordId),
    assignToClients: (workout: Workout) => closeAfter(dialogs.open(WorkoutAssignClientModalComponent, { workout })),
    schedule: (workout: Workout, client: Pick<Client, 'id' | 'email'>) =>
      closeAfter(dialogs.open(AssignWorkoutPlanComponent, { client, workout })),
    /** Of the signed-in client. */
    openGraph: (workout: Workout, onOpenWorkoutPreview?: PlanAction) =>
      dialogs.open(WorkoutGraphComponent, { workout, onOpenWorkoutPreview }),
  };
}
