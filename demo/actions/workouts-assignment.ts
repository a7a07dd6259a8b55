/*
 * Lists and plans what stands on a client's days, both workouts and rest days. The two workout
 * lists share one paging function and differ in the test they hand to it. Assigning works out the
 * days once, then gives them to each chosen client and mails the plan if asked. Rest days are
 * added or moved by one handler, which keeps a client from having two on one day.
 */
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { ByClient, ByTrainer, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import type { Db } from '../records/db';
import type { TrainingAssignmentRecord } from '../records/training';
import { dayFrom } from '../rules/dates';
import { sendMail } from '../rules/messaging/mails';
import { escape, flag, idsFrom, int, text } from '../rules/texts';
import { assignPlan, trainingDays } from '../rules/training/assignments';
import { planFor } from '../rules/training/plans';
import { assignedWorkoutAnswer } from '../rules/training/workout-records';

/**
 * Tests, sorts and cuts in that order, so offset and limit count listed workouts and not stored
 * ones. The unscheduled list passes a test that takes inactive assignments in 'history' mode and
 * active ones otherwise.
 */
function workoutPage(call: ByTrainer | ByClient, isListed: (assignment: TrainingAssignmentRecord) => unknown) {
  const { db, body } = call;
  // The sign turns the order of dates alone. Within one day the workouts still run by rising
  // order, even under 'desc'. An offset of 20 with a limit of 5 gives places 20 to 24, and a limit
  // of 0 counts as 10.
  const [offset, sign] = [int(body.offset), body.sort === 'desc' ? -1 : 1];
  return db.training_assignments
    .where({ client_id: call.clientFor(body.client_id).id, kind: 'workout' })
    .filter(isListed)
    .sort((a, b) => sign * a.assigned_date.localeCompare(b.assigned_date) || a.order - b.order)
    .slice(offset, offset + (int(body.limit) || 10))
    .map((assignment) => assignedWorkoutAnswer(db, assignment));
}

function restDayOf(db: Db, id: unknown) {
  const restDay = db.rest_days.get(id);
  if (!restDay) throw new Refusal('This rest day no longer exists');
  return restDay;
}

/** The workouts and rest days on a client's days. */
export const workoutsAssignment: Room = {
  get: {
    /** Today is upcoming, not past. */
    [Client.GET_CLIENT_WORKOUTS_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      // The first date is included and the second is not: from 2024-05-06 until 2024-05-13 covers
      // the 6th to the 12th. An empty second date leaves the range open, and undated assignments
      // are never listed.
      const [from, until] = [text(call.body.assigned_after_date), text(call.body.assigned_before_date)];
      return workoutPage(call, ({ assigned_date: day }) => day && day >= from && (!until || day < until));
    }),
    [Client.GET_CLIENT_UNSCHEDULED_WORKOUTS]: trainerOrClient('CLIENTS', (call) =>
      workoutPage(
        call,
        ({ assigned_date, is_active }) => !assigned_date && !is_active === (call.body.mode === 'history'),
      ),
    ),
    [Client.GET_CLIENT_WORKOUT_EMAIL_REQUEST]: trainer('CLIENTS', (call) => {
      // Both names are typed text that goes into markup, so they are escaped below.
      const [{ first }, { name }] = [call.clientFor(call.body.client_id), planFor(call, call.body.workout_id)];
      return { email_body: `<p>Hi ${escape(first)},</p><p>Your workout plan <b>${escape(name)}</b> is attached.</p>` };
    }),
    [Workout.TRAINING_REST_DAYS]: trainerOrClient('CLIENTS', ({ db, body, clientFor }) =>
      db.rest_days
        .where({ client_id: clientFor(body.client_id).id })
        .map(({ id, assigned_day }) => ({ id, assigned_day })),
    ),
  },

  set: {
    [Workout.WORKOUT_RECURRING]: trainer('CLIENTS', (call) => {
      const { db, body, clock } = call;
      const plan = planFor(call, body.workout_id);
      const clients = idsFrom(body.client_ids).map(call.clientFor);
      const days = trainingDays(body, body.workout_start_date);
      if (!clients.length) throw new Refusal('Please choose a client');
      // Both refusals come before the loop, so neither can leave some clients assigned and others
      // not.
      if (!days.length) throw new Refusal('No day falls between these dates');
      for (const { id: client_id, email } of clients) {
        assignPlan(db, { client_id, kind: 'workout', plan_id: plan.id }, days);
        if (flag(body.email_training_assigns))
          sendMail(db, clock, email, `Your workout plan: ${plan.name}`, text(body['workout-sendemail-preview']));
      }
    }),
    [Workout.TRAINING_REST_DAY]: trainer('CLIENTS', ({ db, body, clientFor }) => {
      // A sent rest_day_id makes this a move, and an unknown one is refused. Without it a new rest
      // day is added.
      const moved = body.rest_day_id ? restDayOf(db, body.rest_day_id) : undefined;
      // A move keeps the client of the stored rest day, so the client in the body is not read, and
      // the new day comes from shift_date.
      const day = {
        client_id: moved?.client_id ?? clientFor(body.client_id).id,
        assigned_day: dayFrom(moved ? body.shift_date : body.rest_day_date),
      };
      // Moving a rest day to the day it already has is allowed, because the record itself is not
      // counted. That comparison is by identity, so it needs `where` to return the same objects as
      // `get`.
      if (db.rest_days.where(day).some((other) => other !== moved)) throw new Refusal('This is a rest day already');
      // Just the client and the day are written, so a rest day that came from a program stays tied
      // to it.
      if (moved) Object.assign(moved, day);
      else db.rest_days.add({ ...day, program_assignment_id: '' });
    }),
  },

  delete: {
    [Workout.TRAINING_REST_DAY]: trainer('CLIENTS', ({ db, body }) =>
      db.rest_days.remove({ id: restDayOf(db, body.delete_id).id }),
    ),
  },
};
