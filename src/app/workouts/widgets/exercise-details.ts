/*
 * Picks the dialog that fits an exercise's generation and opens it, so that callers need not know
 * which library the exercise comes from.
 */
import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { Exercise } from '#core/models/training/exercise';
import { ExerciseDetailsModalComponent } from './exercise/legacy-exercise.dialog';
import { WorkoutExerciseDetailsModalComponent } from './exercise/qz-exercise.dialog';

interface Options {
  readonly isPreview?: boolean;
  /** First generation: the opener supplies `details`. */
  readonly isClientView?: boolean;
  readonly hideAllActions?: boolean;
}

/** `openDetails = injectExerciseDetails()`: shows an exercise of either library. */
export function injectExerciseDetails() {
  // `inject` needs an injection context, so call the outer function while a class is being built;
  // the function it returns can run later, from an event handler.
  const dialogs = inject(DialogService);
  // Second-generation exercises take over `isPreview` alone, which becomes true when left out; the
  // first-generation dialog gets the options as they are.
  return (exercise: Exercise, options: Options = {}): Promise<unknown> =>
    isTrue(exercise.is_qz_exercise)
      ? dialogs.open(WorkoutExerciseDetailsModalComponent, { exercise, isPreview: options.isPreview ?? true })
      : dialogs.open(ExerciseDetailsModalComponent, { exercise, ...options });
}
