/*
 * Gives a function that picks the source of a plan's PDF by its generation and hands it to the
 * document service for download.
 */
import { inject } from '@angular/core';
import { plainText } from '#core/format/plain-text';
import { SharedDocument } from '#core/models/clients/shared-document';
import { Workout } from '#core/models/training/workout';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { WorkoutService } from './workout.service';

/** `downloadWorkout = injectDownloadWorkout()`: saves the PDF of a plan of either generation, and opens it. */
export function injectDownloadWorkout() {
  // Both services are injected before the function is returned, because `inject` works only in an
  // injection context and the download is called later, outside of one.
  const downloadService = inject(SharedDocumentService);
  const workoutService = inject(WorkoutService);
  return (workout: Pick<Workout, 'id' | 'name' | 'is_qz_workout'>) => {
    const { id, is_qz_workout } = workout;
    // Cleaned once, so both generations get the same plain name.
    const name = plainText(workout.name);
    const file = is_qz_workout
      ? SharedDocument.pdf(`workout ${name}.pdf`, workoutService.getQzWorkoutPdfUrl(id, 'pdf'))
      : workoutService.getDownloadWorkoutFile({ id, name });
    return downloadService.download(file, true);
  };
}
