/*
 * Checks how exercises are grouped into batches, how recorded sets and notes are laid over them,
 * and how the result turns back into rows and a request. The tests share one plan of three
 * exercises in two batches, handed over out of order. The functions build new recordings instead
 * of changing this plan, so one test does not affect the next.
 */
import { Exercise } from '#core/models/training/exercise';
import {
  recordedSetsOf,
  supersetLetter,
  toBatchNotes,
  toRecordedSets,
  toRecording,
  toSentSets,
  withRecord,
  withSets,
} from './workout-record';

/**
 * Each value becomes a set of its own with a single measurement, so `reps('6', '4')` is two sets.
 */
const reps = (...values: string[]) => values.map((value) => [{ name: 'Reps', value }]);
const exercises = [
  { qz_exercise_record_id: 'c', batch_id: '10', exercise_sets: [] },
  { qz_exercise_record_id: 'a', batch_id: '2', exercise_sets: reps('8') },
  { qz_exercise_record_id: 'b', batch_id: '2', superset_id: '1', exercise_sets: reps('5') },
].map((record) => new Exercise(record));
const plan = toRecording(exercises);

it('orders batches as numbers and letters only a superset', () => {
  // Sorted as text, "10" would come before "2". A missing `superset_id` counts as 0 and gives "a",
  // '1' gives "b", and batch 10 gets no letter because its exercise is alone.
  const labels = plan.batches.flatMap((batch) => batch.exercises.map((one) => batch.id + supersetLetter(batch, one)));
  expect(labels).toEqual(['2a', '2b', '10']);
});

it('reads the sets of a record that come as a list or keyed, and none of the first generation', () => {
  // The empty `data` is deliberate: a row counts by having `values_of_set`, not by having values
  // in it.
  const row = { exercise_batch_id: '2', exercise_number_in_workout: 1, values_of_set: { data: [] } };
  for (const data of [[row], { 7: row }]) expect(recordedSetsOf(data)).toEqual([row]);
  expect(recordedSetsOf({ '5-1': { id: '5', sets: {} } })).toEqual([]);
});

it('gives back from a draft what went into it', () => {
  // `exercises[2]` is "b", the second in batch 2, so its rows must find their way back by batch 2
  // and position 2.
  const typed = { ...withSets(plan, exercises[2]!, reps('6', '4')), summary: 'Hard' };
  const notes = { workout_notes: typed.summary, record_exercises_notes: toBatchNotes(typed) };
  expect(withRecord(plan, toRecordedSets(typed, '2026-03-02'), notes)).toEqual(typed);
  expect(toSentSets(typed)).toEqual({
    2: { 1: { sets: reps('8'), qzexercise_id: 'a' }, 2: { sets: reps('6', '4'), qzexercise_id: 'b' } },
  });
});

it('keeps a summary that comes as a mere text, and reads null where a list belongs', () => {
  expect(withRecord(plan, [], 'Hard')).toEqual({ ...plan, summary: 'Hard' });
  const notes = { workout_notes: 'Hard', record_exercises_notes: null as never };
  expect(withRecord(plan, [], notes).summary).toBe('Hard');

  const withoutSets = [new Exercise({ qz_exercise_record_id: 'd', batch_id: 1, exercise_sets: null })];
  const recording = toRecording(withoutSets);
  expect(toRecordedSets(recording, '2026-03-02')).toEqual([]);
});
