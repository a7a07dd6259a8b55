import { isTrue } from '#core/format/checks';
import { toDay } from '#core/format/day';
import { Workout } from '#core/models/training/workout';

/** What a plan's preview closes with. */
export interface PreviewResult {
  readonly isUpdate?: boolean;
  readonly isDelete?: boolean;
}

/** What the progress graph closes with. */
export interface GraphResult {
  /** The days whose records were removed from its history. */
  readonly removedDays: readonly string[];
}

export type PlanAction = (workout: Workout) => unknown;
/** Reads a plan anew from the list that it stands in. */
export type RenewPlan = (workout: Workout) => Promise<Workout>;

/** What the opener of a preview does for it. An entry whose action is missing only closes its menu. */
export interface PlanActions {
  readonly renew?: RenewPlan;
  readonly openEdit?: PlanAction;
  /** Gets the library plan under the copy's name. */
  readonly duplicateWorkout?: PlanAction;
  readonly downloadWorkout?: PlanAction;
  readonly openWorkoutRecord?: (workout: Workout, closePreview: () => void) => unknown;
  readonly openViewGraph?: (workout: Workout) => Promise<GraphResult | undefined>;
  readonly openUnassignConfirmation?: PlanAction;
  readonly openActiveOrArchiveConfirmation?: PlanAction;
  readonly openWorkoutEmailToClientModal?: PlanAction;
  readonly onDownload?: PlanAction;
  /** Resolves with true to close the preview with `isUpdate`. */
  readonly openDuplicateWorkout?: (workout: Workout) => Promise<boolean>;
}

/** A trainer's menu of a client's workout. */
export function assignmentEntries(workout: Workout) {
  const { isCompleted = false, is_qz_workout, assigned_date } = workout;
  const isActive = isTrue(workout.is_active);
  const isOpenEnded = isActive && !toDay(assigned_date);
  return [
    { key: 'duplicate', label: 'Duplicate', icon: 'copy-outline', shown: true },
    { key: 'edit', label: 'Edit', icon: 'create-outline', shown: !isCompleted && isActive && !!is_qz_workout },
    { key: 'shift', label: 'Shift assigned date', icon: 'swap-horizontal-outline', shown: isActive && !!assigned_date },
    { key: 'download', label: 'Download', icon: 'download-outline', shown: true, isInTap: true },
    { key: 'undo', label: 'Undo completed workout', icon: 'arrow-undo-outline', shown: isCompleted },
    { key: 'email', label: 'Email', icon: 'mail-open-outline', shown: isOpenEnded },
    { key: 'unassign', label: 'Remove/Unassign Workout', icon: 'remove-circle-outline', shown: true, isDanger: true },
    { key: 'archive', label: 'Move to Archived', icon: 'archive-outline', shown: isOpenEnded },
    { key: 'restore', label: 'Restore to Active', icon: 'checkmark-outline', shown: !isActive },
  ] as const;
}
