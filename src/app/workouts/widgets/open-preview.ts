import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { PlanActions, PreviewResult } from '../data/plan-actions';

interface PreviewInputs {
  readonly workout: Workout;
  readonly client?: Client;
  /** The assigned day, in milliseconds. */
  readonly date?: number;
  readonly isClientView?: boolean;
  readonly hideAllActions?: boolean;
  readonly actions?: PlanActions;
}

/** `openPreview = injectOpenPreview()`: shows a plan in the preview of its generation. */
export function injectOpenPreview() {
  const dialogs = inject(DialogService);
  // Loaded on demand: the previews bring the recorders along, and their graph opens previews in turn.
  return async (inputs: PreviewInputs): Promise<PreviewResult | undefined> =>
    inputs.workout.is_qz_workout
      ? dialogs.open((await import('./qz-preview.dialog')).QzWorkoutPlanPreviewModalComponent, inputs)
      : dialogs.open((await import('./workout-preview.dialog')).WorkoutPreviewModalComponent, inputs);
}
