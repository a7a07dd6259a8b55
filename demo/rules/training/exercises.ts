/*
 * Holds the fixed option lists and starting values of the exercise library, and shapes its
 * answers. The constants are plain data for other modules to read, while `exerciseAnswer` turns a
 * stored record into one of two flat shapes, chosen by `is_qz_exercise`.
 */
import type { ExerciseRecord } from '../../records/workouts';

export const MEASUREMENTS = {
  T: 'Time',
  RP: 'Rest Period',
  W: 'Weight',
  R: 'Reps',
  S: 'Speed',
  D: 'Distance',
  NA: 'Not Applicable (Skip)',
};

export const DEFAULT_SETS = { names: ['Reps', 'Weight', 'Rest Period'], values: [['10', '0 kg', '1m 0s']] };

export const FIELD_OPTIONS = {
  qz_type_of_movement: ['Strength', 'Core', 'Conditioning', 'Mobility'],
  qz_primary_muscles: [
    'Chest',
    'Back',
    'Shoulders',
    'Arms',
    'Abdominals',
    'Glutes',
    'Quadriceps',
    'Hamstrings',
    'Calves',
  ],
  qz_movement_patterns: ['Push', 'Pull', 'Squat', 'Hinge', 'Lunge', 'Brace', 'Rotate', 'Gait'],
  qz_plan_movements: ['Sagittal', 'Frontal', 'Transverse'],
};

/**
 * The values under `qz_exercise_optional_fields` are keys of `FIELD_OPTIONS`, spread in beside
 * them, so the label 'Primary muscles' leads to `qz_primary_muscles` and its list. Renaming a key
 * means changing both places.
 */
export const STATIC_DATA = {
  qz_exercise: {
    qz_exercise_set_options: [
      ...['kg', 'lbs', 'Reps', 'REST (SEC)', 'Time (min:sec)', 'RPE (0-10)'],
      ...['Metres', 'kph', 'mph', 'Level', 'Not applicable (skip)'],
    ],
    qz_exercise_optional_fields: {
      'Type of movement': 'qz_type_of_movement',
      'Primary muscles': 'qz_primary_muscles',
      'Movement patterns': 'qz_movement_patterns',
      'Planes of movement': 'qz_plan_movements',
    },
    ...FIELD_OPTIONS,
  },
};

/**
 * Meant to be spread first, with known values after it. A spread copies only the reference to
 * `fields`, so replace that object instead of writing into it.
 */
export const BLANK_EXERCISE = {
  description: '',
  video_link: '',
  category_id: '',
  type: '',
  equipment: '',
  level: '',
  fields: {},
};

export function exerciseAnswer(exercise: ExerciseRecord) {
  const { id, name, description, video_link, category_id, type, equipment, level, is_custom_exercise } = exercise;
  const common = { id, name, description, image_url: '', is_custom_exercise };
  if (!exercise.is_qz_exercise) return { ...common, video_link, category_id, type, equipment, level };
  // Each list goes out as JSON text under its own key: the array holding Chest becomes the string
  // ["Chest"].
  const lists = Object.entries(exercise.fields).map(([key, names]) => [key, JSON.stringify(names)] as const);
  return { ...common, is_qz_exercise: 1, qz_video_url: video_link, ...Object.fromEntries(lists) };
}
