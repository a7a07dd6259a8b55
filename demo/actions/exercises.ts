/*
 * Serves the exercise libraries, which share one table and are split by is_qz_exercise, while
 * is_custom_exercise marks the rows that may be edited or deleted. Lists filter on these flags and
 * mostly go out in pages. Both save actions build their own details and hand them to saveOwn,
 * which creates a row or changes one that ownExercise lets through.
 */
import { Exercise, ExerciseCategory, ExerciseStaticData } from '#core/models/training/exercise';
import { Body, Call, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import type { Flag } from '../records/table';
import type { ExerciseRecord } from '../records/workouts';
import { entryOf } from '../rules/named';
import { escape, idsFrom, int, text } from '../rules/texts';
import {
  BLANK_EXERCISE,
  DEFAULT_SETS,
  exerciseAnswer,
  FIELD_OPTIONS,
  MEASUREMENTS,
  STATIC_DATA,
} from '../rules/training/exercises';

const PAGE = 20;

/**
 * search_term may be plain text or an object with an exercise_id. For text this gives undefined,
 * so QZ_CODE goes on to its ordinary search.
 */
const lookedUpId = (body: Body) => (body.search_term as Body | undefined)?.exercise_id;
/**
 * An empty search matches every name. filter makes a new array, so sorting it leaves the given
 * rows in their order.
 */
const byName = (rows: ExerciseRecord[], search?: unknown) =>
  rows
    .filter(({ name }) => name.toLowerCase().includes(text(search).toLowerCase()))
    .sort((a, b) => a.name.localeCompare(b.name));
/**
 * A missing or zero limit means PAGE rows: offset 40 without a limit gives the rows at positions
 * 40 to 59.
 */
const page = (rows: ExerciseRecord[], offset: unknown, limit: unknown) =>
  rows.slice(int(offset), int(offset) + (int(limit) || PAGE)).map(exerciseAnswer);

/**
 * Guards both editing and deleting: an exercise that isn't custom can be read but not changed
 * through these.
 */
function ownExercise({ db }: Call, id: unknown): ExerciseRecord {
  const exercise = entryOf(db.exercises, id);
  if (!exercise.is_custom_exercise) throw new Refusal('Only your own exercises can be changed');
  return exercise;
}

function saveOwn(call: Call, id: unknown, is_qz_exercise: Flag, details: Partial<ExerciseRecord>) {
  const name = text(call.body.name);
  if (!name) throw new Refusal('Please enter a name for the exercise');
  // The name is checked before this, so a refused save adds no row. Both flags are set only on
  // creation, so an edit can't move an exercise to the other library.
  const exercise = id
    ? ownExercise(call, id)
    : call.db.exercises.add({ ...BLANK_EXERCISE, name, is_qz_exercise, is_custom_exercise: 1 });
  Object.assign(exercise, details, { name, description: text(call.body.description) });
  return { success: exercise.id };
}

/** The exercise libraries of both generations. */
export const exercises: Room = {
  get: {
    [ExerciseStaticData.STATIC_DATA]: trainerOrClient(() => STATIC_DATA),
    [Exercise.MEASUREMENT_TYPE_REQUEST]: trainerOrClient(() => MEASUREMENTS),
    [Exercise.DEFAULT_MEASUREMENT_VALUES_REQUEST]: trainerOrClient(() => ({ all: DEFAULT_SETS })),
    [ExerciseCategory.CODE]: trainer(({ db }) => db.exercise_categories.all().map(({ id, name }) => ({ id, name }))),

    [Exercise.CODE]: trainer(({ db, body }) => {
      // Without a category the spread adds no condition, so exercises of all categories match.
      const category = body.category_id ? { category_id: text(body.category_id) } : {};
      const rows = db.exercises.where({ is_qz_exercise: 0, is_custom_exercise: 0, ...category });
      return page(byName(rows, body.search), body.offset, body.limit);
    }),
    [Exercise.CUSTOM_EXERCISES_REQUEST]: trainer(({ db, body }) =>
      page(db.exercises.where({ is_qz_exercise: 0, is_custom_exercise: 1 }), body.offset, body.limit),
    ),
    [Exercise.EXERCISE_DETAILS_REQUEST]: trainerOrClient(({ db, body }) => {
      // The description is escaped before line breaks become tags; in the other order the new tags
      // would be escaped too.
      const { category_id, type, equipment, level, description, video_link } = entryOf(db.exercises, body.id);
      return {
        cat_name: db.exercise_categories.get(category_id)?.name ?? '',
        type,
        equipment,
        level,
        description: `<p>${escape(description).replaceAll('\n', '<br>')}</p>`,
        custom_exercise_video_url: video_link,
      };
    }),
    [Exercise.QZ_CODE]: [
      when(
        lookedUpId,
        trainerOrClient(({ db, body }) => db.exercises.where({ id: text(lookedUpId(body)) }).map(exerciseAnswer)),
      ),
      trainer(({ db, body }) => {
        const { section, category, search_term, page: number } = body;
        const rows = byName(db.exercises.where({ is_qz_exercise: 1 }), search_term);
        // Pages count from 1, and a number below that is raised to 1. Page 3 starts at (3 - 1) *
        // 20 = 40.
        if (!section) return page(rows, (Math.max(1, int(number)) - 1) * PAGE, PAGE);
        // With a section there is no paging: all exercises come back whose ids under that section
        // include the category.
        return rows.filter(({ fields }) => idsFrom(fields[text(section)]).includes(text(category))).map(exerciseAnswer);
      }),
    ],
  },

  set: {
    [Exercise.CUSTOM_EXERCISE_SAVE_REQUEST]: trainer((call) => {
      const { db, body } = call;
      // The category is looked up while the arguments are built, before saveOwn can add a row.
      return saveOwn(call, body.id, 0, {
        category_id: entryOf(db.exercise_categories, body.category_id).id,
        type: text(body.type),
        equipment: text(body.equipment),
        level: text(body.level),
        video_link: text(body.video_link),
      });
    }),
    [Exercise.QZ_SET_CODE]: trainer((call) => {
      const { body } = call;
      // Only the keys of FIELD_OPTIONS are read from the body, and the result replaces the stored
      // fields as a whole.
      const fields = Object.fromEntries(Object.keys(FIELD_OPTIONS).map((key) => [key, idsFrom(body[key])]));
      return saveOwn(call, body.exercise_id, 1, { video_link: text(body.qz_video_url), fields });
    }),
    [Exercise.MANAGE_EXERCISE_VIDEO_REQUEST]: trainer(({ db, body }) => {
      // Goes through entryOf and not ownExercise, so the video of a library exercise can be set
      // too. Any mode other than edit clears the link.
      entryOf(db.exercises, body.exercise_id).video_link = body.mode === 'edit' ? text(body.video_link) : '';
    }),
  },

  delete: {
    [Exercise.CUSTOM_EXERCISE_SAVE_REQUEST]: trainer((call) => {
      // ownExercise runs first, so a library exercise is refused before remove is called.
      call.db.exercises.remove({ id: ownExercise(call, call.body.delete_id).id });
    }),
  },
};
