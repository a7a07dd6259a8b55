/*
 * Checks that resumeDraft carries entered sets, notes and marks over to a plan that has changed
 * since. One shared draft of a three-exercise plan is laid over several new plans, some tests
 * replacing parts of it.
 */
import { Exercise } from '#core/models/training/exercise';
import { resumeDraft } from './resume-draft';
import { Sets, toBatchNotes, toRecordedSets, toRecording, withSets } from './workout-record';

const sets = (...rows: readonly (readonly [kilos: string, reps: string])[]): Sets =>
  rows.map(([kilos, reps]) => [
    { name: 'kg', value: kilos },
    { name: 'Reps', value: reps },
  ]);
/**
 * The name doubles as exercise_id, except for a Circuit: its null id makes the match fall back to
 * the name.
 */
const exercise = (id: string, batch_id: number, name: string, exercise_sets: Sets) =>
  new Exercise({
    qz_exercise_record_id: id,
    exercise_id: name === 'Circuit' ? null : name,
    name,
    batch_id,
    exercise_sets,
  });

const plan = [
  exercise('1', 1, 'Squat', sets(['50', '8'], ['50', '8'])),
  exercise('2', 2, 'Row', sets(['30', '10'])),
  exercise('3', 3, 'Circuit', []),
];
/**
 * Just the first weight differs from the plan, 55 against 50, so that one cell counts as entered.
 */
const typed = withSets(toRecording(plan), plan[0]!, sets(['55', '8'], ['50', '8']));
const entered = { ...typed, batches: typed.batches.map((batch) => ({ ...batch, note: `Note ${batch.id}` })) };
const draft = {
  plan,
  data: toRecordedSets(entered, '2026-03-02'),
  workout_id: '7',
  client_id: '',
  record_notes: { workout_notes: 'Hard', record_exercises_notes: toBatchNotes(entered) },
  completeData: { 3: { status: 'completed', exercise_id: '3', batch_id: 3 } },
} as const;

it('finds what was entered behind an exercise that was put before it, whatever its new id', () => {
  const changed = [
    exercise('11', 1, 'Plank', sets(['0', '1'])),
    exercise('12', 2, 'Squat', plan[0]!.exercise_sets!),
    exercise('13', 3, 'Circuit', []),
  ];
  // Squat moved from batch 1 to batch 2 and took its 55 and Note 1 along. Row is gone, and Note 2
  // with it; Plank is new and keeps its planned sets.
  const { recording, completions } = resumeDraft(changed, draft);
  expect(recording).toEqual({
    summary: 'Hard',
    batches: [
      { id: 1, exercises: [changed[0]], note: '' },
      { id: 2, exercises: [changed[1]!.with({ exercise_sets: sets(['55', '8'], ['50', '8']) })], note: 'Note 1' },
      { id: 3, exercises: [changed[2]], note: 'Note 3' },
    ],
  });
  // The mark was stored under id 3 and comes back under 13, the circuit's id in the new plan.
  expect(completions).toEqual([{ status: 'completed', exercise_id: '13', batch_id: 3 }]);
});

// In the first case 55 goes into the first row, while the unchanged 8 reps give way to the planned
// 5. The other two plans have no kg cell to put it in, so the entered sets stay whole.
it.each<[string, Sets, Sets]>([
  [
    'other targets and one more set',
    sets(['60', '5'], ['60', '5'], ['60', '5']),
    sets(['55', '5'], ['60', '5'], ['60', '5']),
  ],
  ['no set for what was entered', [], sets(['55', '8'], ['50', '8'])],
  ['another measure', [[{ name: 'lbs', value: '90' }]], sets(['55', '8'], ['50', '8'])],
])('keeps an entry under a plan with %s', (_, planned, expected) => {
  const [squat] = resumeDraft([exercise('1', 1, 'Squat', planned)], draft).recording.batches[0]!.exercises;
  expect(squat!.exercise_sets).toEqual(expected);
});

it('keeps an exercise that was marked, or took fewer sets from an earlier result, as it was done', () => {
  const changed = [exercise('1', 1, 'Squat', sets(['60', '5'], ['60', '5']))];
  const setsAfter = (changes: object) =>
    resumeDraft(changed, { ...draft, ...changes }).recording.batches[0]!.exercises[0]!.exercise_sets;
  expect(setsAfter({ completeData: { 1: { status: 'missed' } } })).toEqual(sets(['55', '8'], ['50', '8']));
  // One recorded set against two planned ones is fewer, so the new targets are not mixed in.
  expect(setsAfter({ data: draft.data.slice(0, 1) })).toEqual(sets(['55', '8']));
});
