import { inject } from '@angular/core';
import { searchable, searchFormat } from '#core/format/string.service';
import { Exercise } from '#core/models/training/exercise';
import { ApiReply } from '#core/models/api-reply';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { ExerciseService } from './exercise.service';

const ALL = { offset: 0, limit: 100000 };

export const toExercises = (reply: ApiReply<readonly object[]> | undefined): Exercise[] =>
  rowsOf(reply).map((record) => new Exercise(record));

/**
 * One search over both libraries, for an `app-list` with `[query]="exercises.searchStr"`: the business's own
 * first-generation exercises, filtered here, and after them the server's pages of the second generation.
 */
export function injectExerciseSearch() {
  const exerciseService = inject(ExerciseService);
  const exercises = listState<Exercise>({ endsOnEmptyPage: true });

  const load: LoadPage<Exercise> = async ({ page }) => {
    const searchTerm = exercises.searchStr;
    const [own, found] = await Promise.all([
      page === 1 ? exerciseService.getCustomExercises(ALL).then(toExercises) : [],
      exerciseService.getQzExercises({ page, searchTerm }).then(toExercises),
    ]);
    const matches = own.filter(({ name }) => searchable(name).includes(searchFormat(searchTerm)));
    return [...matches.map((exercise) => exercise.with({ is_custom_exercise: true })), ...found];
  };
  return { exercises, load };
}
