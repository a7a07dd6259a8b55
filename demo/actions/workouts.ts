/*
 * Handles the two trainer requests that change which workouts are attached to which events: one
 * swaps the whole set of each named event, the other takes a single workout off one event. Both
 * pass the event id through eventFor with 'edit' before they touch a row of event_workouts.
 */
import { Workout } from '#core/models/training/workout';
import { Room, trainer, when } from '../engine/action';
import { eventFor } from '../rules/calendar/events';
import { idsIn } from '../rules/named';
import { idsFrom, text } from '../rules/texts';

/** The workout plans of events. */
export const workouts: Room = {
  set: {
    /** Replaces all plans of the events. */
    [Workout.ASSIGN_WORKOUT_REQUEST]: when(
      (body) => 'event_ids' in body,
      trainer((call) => {
        const { db, body } = call;
        const plans = idsIn(db.workouts, body.workout_ids);
        for (const { id: event_id } of idsFrom(body.event_ids).map((id) => eventFor(call, id, 'edit'))) {
          // Removing first means that an event keeps no old plan, and that an empty list of plans
          // leaves it with none.
          db.event_workouts.remove({ event_id });
          for (const workout_id of plans) db.event_workouts.add({ event_id, workout_id });
        }
      }),
    ),
    [Workout.MANAGE_WORKOUT_REQUEST]: when(
      (body) => 'event_id' in body,
      trainer((call) => {
        const { id: event_id } = eventFor(call, call.body.event_id, 'edit');
        call.db.event_workouts.remove({ event_id, workout_id: text(call.body.workout_id) });
      }),
    ),
  },
};
