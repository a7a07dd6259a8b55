/*
 * Moves an assigned workout or nutrition plan to another day, or deletes it alone or with the
 * later ones of its series. A move names its assignment by id, while a deletion has to find it by
 * client, kind, plan and day.
 */
import { Workout } from '#core/models/training/workout';
import { Refusal, Room, trainer } from '../engine/action';
import { dayFrom } from '../rules/dates';
import { laterInSeries, nextOrder, removeAssignments } from '../rules/training/assignments';
import { flag, text } from '../rules/texts';

const GONE = 'This assignment no longer exists';

/** What is done with assigned workouts and nutrition plans alike. */
export const trainingItems: Room = {
  set: {
    [Workout.SHIFT_TRAINING_ITEM]: trainer('CLIENTS', ({ db, body }) => {
      const assignment = db.training_assignments.get(body.recurring_item_id);
      // A missing assignment has an undefined kind, which equals neither name, so one test refuses
      // both an unknown id and the wrong kind.
      if (assignment?.kind !== (flag(body.is_nutrition_item) ? 'nutrition' : 'workout')) throw new Refusal(GONE);
      const assigned_date = dayFrom(body.shift_date);
      // Leaving here keeps the item's place in its day, which nextOrder would otherwise replace.
      if (assigned_date === assignment.assigned_date) return;
      Object.assign(assignment, { assigned_date, order: nextOrder(db, assignment.client_id, assigned_date) });
    }),
    delete_training_item: trainer('CLIENTS', ({ db, body, clientFor }) => {
      const matching = db.training_assignments.where({
        client_id: clientFor(body.client_id).id,
        kind: body.nutrition_id ? 'nutrition' : 'workout',
        plan_id: text(body.nutrition_id || body.workout_id),
        assigned_date: text(body.assigned_date),
      });
      // The request names no assignment, and a plan can stand twice on one day.
      const isSeries = flag(body.is_recurring_deletion);
      // Of two matches, one in a series and one not, a recurring deletion takes the first and a
      // single deletion the second.
      const assignment = matching.find(({ series_id }) => !!series_id === !!isSeries) ?? matching[0];
      if (!assignment) throw new Refusal(GONE);
      removeAssignments(db, isSeries ? laterInSeries(db, assignment) : [assignment]);
    }),
  },
};
