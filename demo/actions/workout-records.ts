/*
 * Stores and reads what was done of assigned workouts, for the client or a trainer. Two
 * generations of plans meet here: qz plans record sets by batch and position, legacy plans record
 * a results object and ticks, and the plan's is_qz_workout mark chooses which form is read or
 * answered. History lookups start from a client's records of one plan and narrow them by day.
 * Saving goes through the assignment for a new record and changes the stored record for an edit.
 */
import { Client } from '#core/models/clients/client';
import type { SetValue } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { Body, ByClient, ByTrainer, Refusal, Room, trainerOrClient } from '../engine/action';
import type { WorkoutRecord } from '../records/workouts';
import type { LegacyResults, StoredSet } from '../records/workouts-assignment';
import { dayFrom } from '../rules/dates';
import { flag, int, oneOf, rowsFrom, text } from '../rules/texts';
import { planFor } from '../rules/training/plans';
import {
  addRecord,
  completeAsPlanned,
  graphAnswer,
  legacyRecordAnswer,
  recordedSets,
  recordNotes,
  recordsOfPlan,
  removeRecord,
} from '../rules/training/workout-records';

type Caller = ByTrainer | ByClient;

const NO_RECORD = 'This record no longer exists';

/**
 * Refuses an unknown id and a nutrition assignment alike, since a missing assignment has no kind
 * to match.
 */
function assignmentFor({ db }: Caller, id: unknown) {
  const assignment = db.training_assignments.get(id);
  if (assignment?.kind !== 'workout') throw new Refusal('This workout is no longer assigned');
  return assignment;
}

/**
 * The client and the workout are read from `of`, which is the request's body unless a caller
 * passes another source.
 */
const recordsFor = ({ db, body, clientFor }: Caller, of = body) =>
  recordsOfPlan(db, clientFor(of.client_id).id, of.workout_id);

/** The history asks by the recorded day, a preview by the assigned one. */
function recordOn(call: Caller, of = call.body) {
  // Deleting passes an `of` in which the fields of delete_id override the body's own, so the same
  // search finds the record to show and the record to remove.
  const [records, day] = [recordsFor(call, of), text(of.date_history)];
  const assigned = records.filter(
    ({ assignment_id }) => call.db.training_assignments.get(assignment_id)?.assigned_date === day,
  );
  const isThatDay = ({ date }: { date: string }) => date === day;
  // A record both assigned and done on the day wins, then one done on it, then one assigned to it.
  // Say A was assigned on 2024-05-06 and done on the 8th, and B was assigned on the 3rd and done
  // on the 6th: asking for the 6th gives B, and gives A if B is not there.
  const record = assigned.find(isThatDay) ?? records.find(isThatDay) ?? assigned[0];
  if (!record) throw new Refusal(NO_RECORD);
  return record;
}

/**
 * Flattens batches, then positions, then sets into one list. Two sets under batch 'b1' and
 * position '2' become two entries, both with batch 'b1' and number 2. An exercise sent without
 * sets adds nothing.
 */
function setsFrom({ qz_exercises }: WorkoutRecord, sent: unknown): StoredSet[] {
  const batches = (sent ?? {}) as Record<string, Record<string, { sets?: SetValue[][]; qzexercise_id?: unknown }>>;
  return Object.entries(batches).flatMap(([exercise_batch_id, exercises]) =>
    Object.entries(exercises).flatMap(([position, { sets = [], qzexercise_id }]) => {
      // The request names the plan's own entry, which is turned into the exercise behind it. If
      // the plan has no such entry, the sets are still kept, with null as their exercise.
      const exercise_id = qz_exercises.find(({ id }) => id === text(qzexercise_id))?.exercise_id ?? null;
      return sets.map((data) => ({
        exercise_id,
        exercise_batch_id,
        exercise_number_in_workout: int(position),
        values_of_set: { data },
      }));
    }),
  );
}

/** Notes that are not sent stay. */
const qzValues = (plan: WorkoutRecord, body: Body) => ({
  date: dayFrom(body.record_date),
  sets: setsFrom(plan, body.qzworkout_record),
  ...('record_notes' in body && { summary: text(body.record_notes) }),
  ...('record_exercises_notes' in body && {
    batch_notes: rowsFrom(body.record_exercises_notes).map(({ batch_id, exercise_id, note }) => ({
      batch_id: text(batch_id),
      exercise_id: text(exercise_id),
      note: text(note),
    })),
  }),
});

/**
 * The edit form and the record form name their date differently, and the edit's name goes first. A
 * schedule key is kept if at least one of its ticks is set: with ticks under '7' and none under
 * '8', the result is ['7'].
 */
const legacyValues = (body: Body) => ({
  date: dayFrom(body['date-client-edit-workout'] ?? body['date-client-record-workout']),
  legacy_results: (body.exercises ?? {}) as LegacyResults,
  legacy_ticks: Object.entries((body.sets_schedule ?? {}) as Record<string, object>).flatMap(([key, tick]) =>
    Object.values(tick).some(flag) ? key : [],
  ),
});

/** What clients have done of their workouts. */
export const workoutRecords: Room = {
  get: {
    [Client.GET_WORKOUT_HISTORY_LIST_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      const { id, name } = planFor(call, call.body.workout_id);
      // The mapping makes a new array, so reversing it for the answer does not turn round the list
      // it was made from.
      const data = recordsFor(call).map(({ date, assignment_id }) => ({ date, id: assignment_id }));
      return {
        workout_id: id,
        workout_name: name,
        client_id: call.clientFor(call.body.client_id).id,
        data: data.reverse(),
      };
    }),
    [Client.GET_WORKOUT_HISTORY_DETAILS_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      const record = recordOn(call);
      // The form follows the recorded plan. If that plan is not found, the record is answered in
      // the legacy form.
      const data = call.db.workouts.get(record.plan_id)?.is_qz_workout
        ? recordedSets(record)
        : legacyRecordAnswer(call.db, record);
      return { workout_id: record.plan_id, date_history: record.date, record_notes: recordNotes(record), data };
    }),
    [Client.GET_PREVIOUS_RECORD_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      // Turns '06/05/2024' into '2024-05-06', which can be compared with record dates as a string.
      const until = text(call.body.date).split('/').reverse().join('-');
      const records = recordsFor(call);
      // This gives the nearest earlier record as long as recordsFor returns the oldest first. With
      // an empty `until` no date is smaller, so the last record is taken, as it is when all
      // records are later.
      const record = records.findLast(({ date }) => date < until) ?? records.at(-1);
      if (!record) return {};
      // Sending a date also chooses the form of the answer: recorded sets with it, the legacy maps
      // without it.
      if (until) return { record: recordedSets(record), notes: recordNotes(record) };
      const exercises = Object.values(legacyRecordAnswer(call.db, record));
      // The sets of all exercises are merged into one list of fields, which is then split by type:
      // strings go to result, objects to result_with_time. If a field name repeats, the later
      // value wins.
      const values = exercises.flatMap(({ sets }) => Object.values(sets).flatMap((set) => Object.entries(set)));
      return {
        result: Object.fromEntries(values.filter(([, value]) => typeof value === 'string')),
        result_with_time: Object.fromEntries(values.filter(([, value]) => typeof value === 'object')),
        sets_schedule: Object.fromEntries(exercises.flatMap(({ sets_schedule }) => Object.entries(sets_schedule))),
      };
    }),
    get_workout_graphs_data: trainerOrClient('CLIENTS', (call) => graphAnswer(call, recordsFor(call))),
    [Workout.COMPLETE_EX_DATA]: trainerOrClient('CLIENTS', ({ db, body }) =>
      db.exercise_completions
        .where({ assignment_id: text(body.workout_assign_id) })
        .map(({ exercise_id, status, batch_id }) => ({ exercise_id, status, batch_id })),
    ),
  },

  set: {
    set_record_workout: trainerOrClient('CLIENTS', (call) => {
      const { db, body } = call;
      const plan = planFor(call, body.workout_id);
      // Note fields that were not sent are absent from these values, not undefined, and so
      // Object.assign leaves the stored ones alone in an edit.
      const values = plan.is_qz_workout ? qzValues(plan, body) : legacyValues(body);
      const id = text(body.edit_record_id ?? body.record_id);
      const assignmentId = body.assigned_id ?? body.workout_assign_id;
      // An edit of a first-generation record names its assignment alone.
      const isEdit = !!id || 'date-client-edit-workout' in body;
      // A new record needs a workout assignment that still exists. An edit does not check this, as
      // it looks for the record itself.
      if (!isEdit) return { success: addRecord(db, assignmentFor(call, assignmentId), values).id };
      const edited = db.workout_records.find(id ? { id } : { assignment_id: text(assignmentId) });
      if (!edited) throw new Refusal(NO_RECORD);
      return { success: Object.assign(edited, values).id };
    }),
    [Workout.COMPLETE_EX_DATA]: trainerOrClient('CLIENTS', (call) => {
      const { id: assignment_id } = assignmentFor(call, call.body.workout_assign_id);
      for (const { exercise_id, batch_id, status } of rowsFrom(call.body[Workout.COMPLETE_EX_DATA])) {
        const of = { assignment_id, exercise_id: text(exercise_id) };
        // Removing first keeps one completion for an assignment and exercise. If the same exercise
        // is sent twice, the last row stands.
        call.db.exercise_completions.remove(of);
        call.db.exercise_completions.add({
          ...of,
          batch_id: int(batch_id),
          status: oneOf(['completed', 'missed'], status),
        });
      }
    }),
    [Workout.INSTANT_WORKOUT_COMPLETE]: trainerOrClient('CLIENTS', (call) => {
      completeAsPlanned(call.db, assignmentFor(call, call.body.workout_assign_id), dayFrom(call.body.assign_date));
    }),
    [Workout.UNDO_WORKOUT_COMPLETION]: trainerOrClient('CLIENTS', ({ db, body }) => {
      const record = db.workout_records.get(body.completed_record_id);
      // The record must belong to the assignment named in the request. A record that is not found
      // fails the same test.
      if (record?.assignment_id !== text(body.workout_assign_id)) throw new Refusal(NO_RECORD);
      removeRecord(db, record);
    }),
  },

  delete: {
    [Client.DELETE_WORKOUT_HISTORY_DETAILS_REQUEST]: trainerOrClient('CLIENTS', (call) =>
      removeRecord(call.db, recordOn(call, { ...call.body, ...(call.body.delete_id as Body) })),
    ),
  },
};
