/*
 * Keeps training programs, which are lists of seven-day weeks, and their assignments to clients. A
 * program is saved from checked weeks, then assigned from a start date and a start day within the
 * week. An assignment has a name and weeks of its own to read from, and progress is worked out
 * from these on request. Archiving only marks an assignment, while deleting it also takes away the
 * days it put on the client's calendar.
 */
import { differenceInCalendarDays } from 'date-fns';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { Body, ByTrainer, done, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import type { Db } from '../records/db';
import type { ProgramDayRecord } from '../records/workouts-assignment';
import { fullName } from '../rules/accounts/people';
import { dayFrom, fromText } from '../rules/dates';
import { escape, flag, idsFrom, int, text } from '../rules/texts';
import { removeAssignments } from '../rules/training/assignments';
import { assignProgram, programData } from '../rules/training/programs';

/**
 * Turns a failed lookup into a refusal. It serves programs and program assignments alike, and
 * callers run it before they change anything.
 */
function found<T>(record: T | undefined): T {
  if (!record) throw new Refusal('This program no longer exists');
  return record;
}

function weeksFrom(db: Db, sent: unknown): ProgramDayRecord[][] {
  const isWeek = (days: unknown) => Array.isArray(days) && days.length === 7;
  // The shape is checked here because the cast below checks nothing at run time. An empty program
  // is refused too.
  if (!Array.isArray(sent) || !sent.length || !sent.every(isWeek)) throw new Refusal('A program has whole weeks');
  // A day is either 'rest' or a list of workout ids. Ids that find no workout are dropped, so
  // '12,99' gives ['12'] when there is no workout 99. A day sent as null is read through optional
  // chaining and does not throw.
  const dayOf = (day: Body | null): ProgramDayRecord =>
    flag(day?.is_rest_day)
      ? 'rest'
      : text(day?.workouts_day)
          .split(',')
          .filter((id) => db.workouts.get(id));
  return (sent as (Body | null)[][]).map((days) => days.map(dayOf));
}

/**
 * Pairs the unarchived assignments that the trainer may see with their clients, and drops those
 * whose client is not found. A client who holds the program twice comes twice: answers keyed by
 * assignment id keep both, while the one keyed by client id folds them into one.
 */
const holdersOf = ({ db, body, sees }: ByTrainer) =>
  db.program_assignments
    .where({ program_id: text(body.program_id), is_archived: 0 })
    .filter(sees)
    .flatMap(({ id, client_id }) => db.clients.where({ id: client_id }).map((client) => ({ id, client })));

/**
 * The name filter of the program list ignores case, and an empty filter lets all programs through,
 * since any string includes the empty one.
 */
export const workoutPrograms: Room = {
  get: {
    [WorkoutProgram.PROGRAMS]: trainer(({ db, body }) =>
      Object.fromEntries(
        db.programs
          .where(({ name }) => name.toLowerCase().includes(text(body.name_filter).toLowerCase()))
          .map(({ id, name, description, weeks }) => [
            id,
            {
              program_id: id,
              program_name: name,
              program_description: description,
              program_duration_weeks: weeks.length,
              is_archived: '0',
            },
          ]),
      ),
    ),
    [WorkoutProgram.PROGRAM_DETAILS]: trainer((call) => {
      const program = found(call.db.programs.get(call.body.program_id));
      const clients_assigned = Object.fromEntries(holdersOf(call).map(({ client }) => [client.id, fullName(client)]));
      return { program_data: programData(call.db, program, program.id), clients_assigned };
    }),
    [WorkoutProgram.PROGRAMS_ASSIGNED_CLIENTS]: trainer('CLIENTS', (call) =>
      Object.fromEntries(
        holdersOf(call).map(({ id, client }) => {
          // The initials go into markup, so they are escaped. A missing first or last name given
          // as an empty string just adds no letter.
          const client_avatar = `<b>${escape(client.first.charAt(0) + client.last.charAt(0))}</b>`;
          return [id, { assign_id: id, name: fullName(client), client_name: fullName(client), client_avatar }];
        }),
      ),
    ),
    [WorkoutProgram.PROGRAMS_ALL_ASSIGNS]: trainerOrClient('CLIENTS', ({ db, body, clock, clientFor }) =>
      db.program_assignments.where({ client_id: clientFor(body.client_id).id }).map((held) => {
        // The days before the start day in the first week do not count: 2 weeks from day 3 make 14
        // - 2 = 12 days.
        const days = held.weeks.length * 7 - (held.start_day - 1);
        // This is negative before the start date, and the inner Math.max then counts it as 0, so
        // the full length remains. With 12 days, 5 passed leave 7, and 20 passed leave 0 because
        // of the outer Math.max.
        const passed = differenceInCalendarDays(clock.now(), fromText(held.start_date));
        return {
          assign_id: held.id,
          program_id: held.program_id,
          program_name: held.name,
          is_archived: String(held.is_archived),
          program_weeks_duration: held.weeks.length,
          program_duration_days: days,
          program_remaining_days: Math.max(0, days - Math.max(0, passed)),
          program_start_date: held.start_date,
        };
      }),
    ),
    [WorkoutProgram.PROGRAMS_ASSIGN_DETAILS]: trainer('CLIENTS', ({ db, body }) => {
      // The details come from the assignment, not from the program it was made of, so the program
      // need not be looked up.
      const held = found(db.program_assignments.get(body.assign_id));
      return { program_data: programData(db, held, held.program_id, held.id), clients_assigned: {} };
    }),
  },

  set: {
    [WorkoutProgram.PROGRAM]: done(
      trainer(({ db, body }) => {
        const { program_name, program_description } = (body.program_details ?? {}) as Body;
        const values = {
          name: text(program_name),
          description: text(program_description),
          weeks: weeksFrom(db, body.week_days),
        };
        // The values are built before anything is stored, so a missing name or a broken week
        // leaves an existing program as it was.
        if (!values.name) throw new Refusal('Please enter a name');
        if (body.program_id) Object.assign(found(db.programs.get(body.program_id)), values);
        else db.programs.add(values);
      }),
    ),
    [WorkoutProgram.PROGRAM_ASSIGN_CLIENTS]: done(
      trainer('CLIENTS', ({ db, body, clientFor }) => {
        const program = found(db.programs.get(body.program_id));
        const clients = idsFrom(body.program_assigned_clients).map(clientFor);
        const [date, day] = [dayFrom(body.program_start_date), int(body.program_start_day)];
        if (!clients.length) throw new Refusal('Please choose a client');
        // Both checks come before the loop, so a refusal here leaves no client assigned. Day 1
        // starts with the whole first week, and day 7 with its last day.
        if (day < 1 || day > 7) throw new Refusal('Please choose a start day');
        for (const { id } of clients) assignProgram(db, program, id, date, day);
      }),
    ),
    [WorkoutProgram.PROGRAM_ARCHIVE]: done(
      trainer('CLIENTS', ({ db, body }) => {
        // From now on holdersOf passes over this assignment, but the list of a client's programs
        // still shows it, with its archived mark.
        found(db.program_assignments.get(body.assign_id)).is_archived = 1;
      }),
    ),
  },

  delete: {
    [WorkoutProgram.PROGRAM]: trainer(({ db, body }) =>
      db.programs.remove({ id: found(db.programs.get(body.delete_id)).id }),
    ),
    /** Workouts that were recorded stay. */
    [WorkoutProgram.PROGRAM_ASSIGN]: trainer('CLIENTS', ({ db, body }) => {
      const { id } = found(db.program_assignments.get(body.delete_id));
      const days = db.training_assignments.where({ program_assignment_id: id });
      // A day with a workout record is left out of the removal, so the record keeps the assignment
      // it points to. Rest days have no records and all go.
      removeAssignments(
        db,
        days.filter((day) => !db.workout_records.find({ assignment_id: day.id })),
      );
      db.rest_days.remove({ program_assignment_id: id });
      db.program_assignments.remove({ id });
    }),
  },
};
