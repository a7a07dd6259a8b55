/*
 * Checks the bodies in which plans of both generations are saved, and the reading of a plan's
 * assignments. The expected objects leave out members that are undefined, since `toEqual` treats
 * those as absent.
 */
import { Workout } from '#core/models/training/workout';
import { legacyPlanBody, qzPlanBody, QzPlanRecord, toAssignList } from './plan-requests';

it('sends the choices of a save beside the plan, each only where it applies', () => {
  const plan = { qz_workout_name: 'Legs', workout_id: '4' } as QzPlanRecord;
  // Both choices are set on purpose, so that each expectation also proves that the other one is
  // dropped.
  const record = { ...plan, is_recurring: 1, edit_workout_template_sync_assigns: 1 } as const;
  expect(qzPlanBody(record)).toEqual({ qzworkout: plan, edit_workout_template_sync_assigns: 1 });
  expect(qzPlanBody({ ...record, assigned_id: '9' })).toEqual({ qzworkout: plan, assigned_id: '9', is_recurring: 1 });
});

it('sends a legacy plan without an empty category, and with one level of sub-exercises', () => {
  // "Dip" has a sub-exercise of its own, which must be gone from the body, as must the names of
  // the exercises.
  const sub = { id: '2', name: 'Dip', sub_exercises: [{ id: '3' }] };
  const exercises = [{ id: '1', type: 'CircuitsRounds', sub_exercises: [sub] }];
  expect(legacyPlanBody(new Workout({ id: '4', name: 'Push', service_category_id: '', exercises }), false)).toEqual({
    id: '4',
    name: 'Push',
    edit_workout_template_sync_assigns: 0,
    exercises: [
      { id: '1', note: '', type: 'Circuits/Rounds', sub_exercises: [{ id: '2', note: '', sub_exercises: [] }] },
    ],
  });
});

it('reads where a plan is assigned, also when a list stands for nothing', () => {
  // An empty list stands for "no clients" here, while the events come keyed by id.
  expect(toAssignList({ clients_assigned: [] as never, events_assigned: { 7: 'Spin' } })).toEqual({
    clients_assigned: [],
    events_assigned: [{ event_id: '7', event_name: 'Spin' }],
  });
});
