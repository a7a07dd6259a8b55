/*
 * Builds the exercise libraries and a set of training plans from short text outlines.
 * `addWorkouts` splits each outline into entries, looks the exercises up by name, and turns the
 * entries into one of two formats: flat rows from `qzBatch`, or nested ones from `legacyEntry`.
 * Both draw on the same table of starting weights and the same three sets. The names in the
 * outlines, in `LEGACY` and in `KILOS` must match letter for letter, as they are the only link
 * between them.
 */
import type { Db } from '../records/db';
import type { ExerciseRecord, LegacyPlanExercise, PlanExerciseRecord } from '../records/workouts';
import { BLANK_PLAN } from '../rules/training/plans';
import { addExercises } from '../rules/training/stock-exercises';

/** Entries stand between commas; "+" makes a superset, ">" a circuit. */
const PLANS = {
  Beginners: {
    'First steps': 'Chair squat, Wall push-up + Band pull-apart, Treadmill walk',
    'Gentle core': 'Cable woodchop, Bird dog + Glute bridge, Plank',
    'Walk and stretch': 'Treadmill walk, Hamstring stretch > Hip circle stretch',
    'Chair strength': 'Chair squat, Wall push-up + Biceps curl, Calf raise',
    'Balance basics': 'Step-up, Single-leg deadlift + Side lunge, Side plank',
    'Easy intervals': 'Treadmill walk, Chair squat > Wall push-up > Step-up',
  },
  Strength: {
    'Push day': 'Bench press, Overhead press + Lateral raise, Push-up > Dip > Plank',
    'Pull day': 'Deadlift, Barbell row + Face pull, Pull-up > Hammer curl > Farmer carry',
    'Leg day': 'Back squat, Romanian deadlift + Walking lunge, Leg press, Calf raise',
    'Kettlebell circuit': 'Goblet squat, Kettlebell swing > Farmer carry > Push-up, Plank',
    'Barbell basics': 'Back squat, Bench press + Barbell row, Deadlift',
    'Heavy singles': 'Back squat, Bench press, Deadlift',
  },
  '': {
    'Travel workout': 'Push-up + Side lunge, Towel slide curl, Wall sit > Plank',
    'Hill sprints': 'Skipping, Hill sprint, Walking lunge + Calf raise',
    'Mobility & breath': 'Open book stretch, Hip circle stretch + Hamstring stretch, Dead bug',
    'Rowing ladder': 'Rowing machine, Push-up > Goblet squat > Rowing machine',
  },
};

/** Left from the first generation of plans. */
const LEGACY = ['Balance basics', 'Push day', 'Barbell basics', 'Travel workout'];

/** What the first set is done with; the heavy lifts go up set by set. */
const KILOS: Readonly<Record<string, number>> = {
  'Back squat': 50,
  Deadlift: 60,
  'Romanian deadlift': 45,
  'Bench press': 40,
  'Overhead press': 25,
  'Barbell row': 35,
  'Leg press': 90,
  'Goblet squat': 16,
  'Kettlebell swing': 12,
  'Single-leg deadlift': 10,
  'Farmer carry': 20,
  'Cable woodchop': 5,
  'Walking lunge': 8,
  'Face pull': 15,
  'Hammer curl': 7,
  'Biceps curl': 6,
  'Lateral raise': 4,
};
/**
 * Counted from 0 so that the first set adds nothing to the starting weight and takes nothing off
 * the repetitions.
 */
const SETS = [0, 1, 2];

/**
 * 'plank' counts anywhere in the name, but 'sit' only at its end, so 'Side plank' and 'Wall sit'
 * are both timed although their type may be another.
 */
const isTimed = ({ type, name }: ExerciseRecord) =>
  ['Conditioning', 'Mobility'].includes(type) || /plank|sit$/i.test(name);
/**
 * From 25 kilos up, each set adds 2.5: the overhead press goes 25, 27.5, 30. A goblet squat stays
 * at 16 throughout.
 */
const kilosOf = ({ name }: ExerciseRecord, set: number) => {
  const kilos = KILOS[name] ?? 0;
  return kilos < 25 ? kilos : kilos + set * 2.5;
};

function qzBatch(
  db: Db,
  exercises: readonly ExerciseRecord[],
  isCircuit: boolean,
  batch_id: number,
): PlanExerciseRecord[] {
  // A circuit becomes one row without an exercise or sets. Its exercises survive only as lines of
  // text in the notes.
  if (isCircuit) {
    const notes = ['Three rounds, 40 seconds each:', ...exercises.map(({ name }) => name)].join('\n');
    const circuit = { mode: 'circuit', name: 'Three-round circuit', notes, exercise_sets: [] } as const;
    return [{ id: db.workouts.newId(), exercise_id: null, batch_id, superset_id: 0, ...circuit }];
  }
  // Rows of one entry share `batch_id` and are told apart by `superset_id`, which counts from 0. A
  // back squat gets 50, 52.5 and 55 kg for 12, 10 and 8 repetitions. An exercise without a weight
  // in `KILOS` has no kg field at all, because spreading undefined adds nothing. The order of the
  // keys is the order of the stored fields.
  return exercises.map((exercise, superset_id) => ({
    id: db.workouts.newId(),
    exercise_id: exercise.id,
    batch_id,
    superset_id,
    mode: exercises.length > 1 ? 'superset' : 'single',
    name: exercise.name,
    notes: batch_id === 1 ? 'Stop while the form is still good.' : '',
    exercise_sets: SETS.map((set) =>
      Object.entries(
        isTimed(exercise)
          ? { 'Time (min:sec)': 45 + set * 15, 'RPE (0-10)': 6 + set, 'REST (SEC)': 30 }
          : { ...(KILOS[exercise.name] && { kg: kilosOf(exercise, set) }), Reps: 12 - set * 2, 'REST (SEC)': 60 },
      ).map(([name, value]) => ({ name, value: String(value) })),
    ),
  }));
}

/**
 * Nests instead of listing: the first exercise stands for the entry, and the others go into its
 * `sub_exercises`. 'Push-up > Dip > Plank' gives a push-up with two exercises inside.
 */
function legacyEntry(exercises: readonly ExerciseRecord[], isCircuit: boolean, position: number): LegacyPlanExercise {
  // In a circuit each exercise has one row of values, in place of the three of a superset or a
  // single exercise.
  const sets = isCircuit ? [0] : SETS;
  const [lead, ...sub_exercises] = exercises.map((exercise) => ({
    id: exercise.id,
    name: exercise.name,
    type: isCircuit ? 'Circuits/Rounds' : exercises.length > 1 ? 'Supersets' : 'Sets',
    note: '',
    exercises_count: SETS.length,
    sets: isTimed(exercise)
      ? { names: ['Time', 'Rest Period'], values: sets.map(() => ['1m 30s', '0m 30s']) }
      : KILOS[exercise.name]
        ? {
            names: ['Reps', 'Weight', 'Rest Period'],
            values: sets.map((set) => [String(12 - set * 2), `${kilosOf(exercise, set)} kg`, '1m 0s']),
          }
        : { names: ['Reps', 'Rest Period'], values: sets.map((set) => [String(12 - set * 2), '1m 0s']) },
    sub_exercises: [],
  }));
  // `sub_exercises` has to come after the spread, or the empty list that `lead` brings along would
  // win.
  return { ...lead!, note: position === 1 ? 'Warm up with two light sets.' : '', sub_exercises };
}

/**
 * The two groups feed the two libraries. 'Travel workout' is a legacy plan and uses the towel
 * slide curl, so that exercise belongs in the first group.
 */
const OWN_EXERCISES = {
  legacy: [
    ['Sandbag shouldering', 'Back', 'Hinge', 'Sandbag', 'Lap the bag, then pop it onto one shoulder.'],
    ['Stairwell climb', 'Calves', 'Gait', 'None', 'Two steps at a time up to the roof terrace.'],
    ['Towel slide curl', 'Hamstrings', 'Pull', 'Towel', 'Hips up while the heels slide in.'],
  ],
  qz: [
    ['Car park sled push', 'Quadriceps', 'Gait', 'Sled', 'Arms long, from the door to the far fence.'],
    ['Northside get-up', 'Shoulders', 'Brace', 'Kettlebell', 'Eyes on the bell.\nSee www.northside.example/get-up'],
    ['Tyre flip', 'Glutes', 'Hinge', 'Tyre', 'Chest against the tread, and drive forward.'],
  ],
} as const;

/** The exercise libraries and the plans made of them. */
export function addWorkouts(db: Db): void {
  // Has to run before the plans, which look their exercises up in these libraries.
  addExercises(db, OWN_EXERCISES);
  for (const [category, plans] of Object.entries(PLANS)) {
    // A category that is not found raises no error; the plan is stored with an empty category id.
    const service_category_id = db.service_categories.find({ service: 'workout', name: category })?.id ?? '';
    for (const [name, outline] of Object.entries(plans)) {
      // This flag decides three things at once: which library the exercises come from, which
      // format the content takes, and what the plan says of itself.
      const is_qz_workout = LEGACY.includes(name) ? 0 : 1;
      // The signs split an entry only with a space on both sides, which leaves hyphens in names
      // such as 'Push-up' alone. One ">" is enough to make the whole entry a circuit. A misspelt
      // exercise gets past the `!` and fails later, when its name is read.
      const entries = outline.split(', ').map((entry) => ({
        exercises: entry.split(/ [+>] /).map((name) => db.exercises.find({ name, is_qz_exercise: is_qz_workout })!),
        isCircuit: entry.includes('>'),
      }));
      // Entries are numbered from 1, and the first one gets the extra note. 'First steps' becomes
      // four rows, with `batch_id` 1, 2, 2, 3 and `superset_id` 0, 0, 1, 0; `flatMap` is what
      // keeps them in one flat list.
      const content = is_qz_workout
        ? {
            qz_start_notes: 'Five easy minutes to get warm.',
            qz_end_notes: 'Walk until your breath has settled.',
            qz_exercises: entries.flatMap(({ exercises, isCircuit }, at) => qzBatch(db, exercises, isCircuit, at + 1)),
          }
        : {
            legacy_exercises: entries.map(({ exercises, isCircuit }, at) => legacyEntry(exercises, isCircuit, at + 1)),
          };
      db.workouts.add({ ...BLANK_PLAN, name, is_qz_workout, service_category_id, ...content });
    }
  }
}
