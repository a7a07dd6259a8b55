/*
 * Carries out a trainer's actions on one client's workouts: moving undated assignments to and from
 * the history, unassigning them, setting the client's plan text, mailing a workout, swapping two
 * places in a day and copying an assignment to another day. One request code serves several of
 * these, and the mode in its body picks the handler.
 */
import { format, isValid, parse } from 'date-fns';
import { Workout } from '#core/models/training/workout';
import { ByTrainer, Refusal, Room, trainer, when } from '../engine/action';
import { sendMail } from '../rules/messaging/mails';
import { entryOf } from '../rules/named';
import { text } from '../rules/texts';
import { assignPlan, removeAssignments } from '../rules/training/assignments';
import { planFor } from '../rules/training/plans';

/** The client's assignments of the named plan that have no date. */
function unscheduled({ db, body, clientFor }: ByTrainer) {
  const [client_id, plan_id] = [clientFor(body.client_id).id, text(body.workout_id)];
  // The empty date is part of the match, so assignments of the same plan that stand on a day are
  // left alone.
  const found = db.training_assignments.where({ client_id, kind: 'workout', plan_id, assigned_date: '' });
  // Callers can count on at least one assignment, so archiving or unassigning nothing is refused
  // instead of passing in silence.
  if (!found.length) throw new Refusal('This workout is no longer assigned');
  return found;
}

const setActive = (is_active: 0 | 1) =>
  trainer('CLIENTS', (call) => {
    for (const assignment of unscheduled(call)) assignment.is_active = is_active;
  });

/** What a trainer does with one client's workout. */
export const workoutManaging: Room = {
  set: {
    [Workout.MANAGE_WORKOUT_REQUEST]: [
      when({ mode: 'to_history' }, setActive(0)),
      when({ mode: 'restore_from_history' }, setActive(1)),
      when(
        { mode: 'unassign', type: 'client' },
        trainer('CLIENTS', (call) => removeAssignments(call.db, unscheduled(call))),
      ),
      when(
        { mode: 'plan' },
        trainer('CLIENTS', ({ body, clientFor }) => {
          clientFor(body.client_id).plan = text(body.plan);
        }),
      ),
      when(
        { mode: 'email' },
        trainer('CLIENTS', (call) => {
          const { db, body, clock } = call;
          const { email } = call.clientFor(body.client_id);
          if (!email) throw new Refusal('This client has no email address');
          sendMail(db, clock, email, `Your workout plan: ${planFor(call, body.workout_id).name}`, text(body.body));
        }),
      ),
    ],

    [Workout.SORT_WORKOUT_ASSIGNED]: trainer('CLIENTS', ({ db, body }) => {
      const [goal, donor] = [
        entryOf(db.training_assignments, body.goal_id),
        entryOf(db.training_assignments, body.donor_id),
      ];
      // An order ranks workouts within one client's day, so swapping across days or clients would
      // put numbers into a list they were not made for.
      if (goal.client_id !== donor.client_id || goal.assigned_date !== donor.assigned_date) {
        throw new Refusal('Only workouts of one day can change places');
      }
      // Both orders are read before either is written: a goal at 1 and a donor at 3 end at 3 and
      // 1.
      [goal.order, donor.order] = [donor.order, goal.order];
    }),

    /** The date comes in the business's own format. */
    [Workout.CALENDAR_WORKOUT_DUPLICATE_REQUEST]: trainer('CLIENTS', ({ db, body, business, clock }) => {
      const { client_id, kind, plan_id } = entryOf(db.training_assignments, body.assigned_id);
      const day = parse(text(body.workout_start_date), business.date_format, clock.now());
      // An unreadable date makes parse return an invalid Date without throwing, and format would
      // then throw a RangeError, so the check has to stand between them.
      if (!isValid(day)) throw new Refusal('Please choose a date');
      assignPlan(db, { client_id, kind, plan_id }, [format(day, 'yyyy-MM-dd')]);
    }),
  },
};
