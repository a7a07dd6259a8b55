import { inject } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { ExerciseService } from '../../data/exercise.service';
import { ALWAYS_TRY_AGAIN } from '../../data/plan-labels';

/** Asks, and deletes one of the business's own first-generation exercises. Resolves with nothing when it stays. */
export function injectDeleteCustomExercise() {
  const exerciseService = inject(ExerciseService);
  const run = injectRun();
  const message = 'Are you sure to remove this custom exercise?';
  return (id: string) =>
    run({
      removes: true,
      ask: { message, no: 'Cancel', yes: 'OK', isLocked: true },
      send: () => exerciseService.deleteCustomExercise(id),
      done: null,
      ...ALWAYS_TRY_AGAIN,
    });
}
