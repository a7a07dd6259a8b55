/*
 * Fetches the library records for a plan's exercises and opens the details of one. openDetails
 * goes through lookUp, so a failed request and an unknown exercise stay apart: the first gives
 * undefined, the second an empty list. It has to be called in an injection context, since it
 * injects its services at once.
 */
import { inject } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Exercise } from '#core/models/training/exercise';
import { ExerciseService } from '../../data/exercise.service';
import { injectExerciseDetails } from '../../widgets/exercise-details';

/** The library's records of a plan's exercises, which hold their videos and descriptions. */
export function injectQzExercises() {
  const exerciseService = inject(ExerciseService);
  const run = injectRun();
  const showDetails = injectExerciseDetails();
  const toast = inject(ToastService);

  /** Resolves with nothing when a request failed. */
  async function lookUp(exercises: readonly Exercise[]): Promise<Exercise[] | undefined> {
    // Exercises without an exercise_id drop out, and an id that occurs twice is requested once.
    const ids = new Set(exercises.flatMap(({ exercise_id }) => exercise_id || []));
    const answers = await Promise.all([...ids].map((id) => run.lookUp(() => exerciseService.getQzExercises({ id }))));
    // One failed request discards the other answers too, so a caller can't mistake a partial list
    // for a full one.
    return answers.includes(undefined) ? undefined : answers.flat().map((record) => new Exercise(record));
  }

  async function openDetails(
    exercise: Exercise,
    options: { hideAllActions?: boolean; isClientView?: boolean } = {},
  ): Promise<void> {
    const known = await lookUp([exercise]);
    const found = findById(known ?? [], exercise.exercise_id);
    if (found) await showDetails(found, { isPreview: true, ...options });
    else if (known) toast.danger('Exercise not found!');
  }

  return { lookUp, openDetails };
}
