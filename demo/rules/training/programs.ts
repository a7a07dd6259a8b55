/*
 * Puts a program on a client's days and lays out its weeks for display. `assignProgram` stores the
 * program assignment first, because the workouts and rest days that follow carry its id.
 * `programData` only reads, turning the nested weeks into one flat list of days.
 */
import type { Db } from '../../records/db';
import type { ProgramAssignmentRecord, ProgramRecord } from '../../records/workouts-assignment';
import { addPeriods } from '../dates';
import { assignPlan } from './assignments';

/** Puts the program's workouts and rest days on the client's days. */
export function assignProgram(
  db: Db,
  program: ProgramRecord,
  client_id: string,
  start_date: string,
  start_day = 1,
): ProgramAssignmentRecord {
  const { id: program_id, name, description, weeks } = program;
  const held = db.program_assignments.add({
    client_id,
    program_id,
    name,
    description,
    weeks,
    start_date,
    start_day,
    is_archived: 0,
  });
  const owner = { client_id, program_assignment_id: held.id };
  // The weeks become one run of days, in which `start_day` counts from 1. With a `start_day` of 3
  // the first two days are dropped, and the third gets index 0, so no periods are added to
  // `start_date` for it.
  weeks
    .flat()
    .slice(start_day - 1)
    .forEach((plans, index) => {
      const assigned_day = addPeriods(start_date, '1', index);
      if (plans !== 'rest') {
        // An empty day assigns nothing. If the client already has a rest day on this date, that
        // one stays and no second is added.
        for (const plan_id of plans) assignPlan(db, { ...owner, kind: 'workout', plan_id }, [assigned_day]);
      } else if (!db.rest_days.find({ client_id, assigned_day })) db.rest_days.add({ ...owner, assigned_day });
    });
  return held;
}

export function programData(db: Db, { name, description, weeks }: ProgramRecord, program_id: string, assign_id = '') {
  // Weeks count from 1 but days from 0: the first day of the second week is week 2, day 0.
  const week_days = weeks.flatMap((days, week) =>
    days.map((plans, program_day_number) => ({
      program_week_number: week + 1,
      program_day_number,
      is_rest_day: plans === 'rest' ? 1 : 0,
      // Open days are listed too, or a week without any plan would get lost.
      workouts_day:
        plans === 'rest' || !plans.length
          ? null
          : Object.fromEntries(plans.map((id) => [id, db.workouts.get(id)?.name])),
    })),
  );
  return {
    program_id,
    assign_id,
    program_details: { program_name: name, program_description: description },
    week_days,
  };
}
