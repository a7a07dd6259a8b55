/*
 * Serves the trainer's library of workout plans: listing, saving, copying, assigning and mailing
 * them, and taking them out. A plan is a library plan while is_template is 1, and assignments
 * point to plans by id. Changing a plan therefore reaches its holders, unless an edit made for one
 * assignment splits off a copy first. Lists of assigned clients rest on active assignments that
 * the trainer may see.
 */
import { Services } from '#core/models/services/services';
import { QzWorkout, Workout } from '#core/models/training/workout';
import { Body, ByTrainer, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import { planPdf } from '../pages/plan-pdf';
import type { WorkoutRecord } from '../records/workouts';
import { fullName } from '../rules/accounts/people';
import { sendMail } from '../rules/messaging/mails';
import { entryOf } from '../rules/named';
import { escape, flag, idsFrom, text } from '../rules/texts';
import { assignPlan, laterInSeries, removeAssignments } from '../rules/training/assignments';
import { legacyPlanFrom, planName, qzPlanFrom } from '../rules/training/plan-saving';
import {
  assignmentsOfPlan,
  BLANK_PLAN,
  changePlan,
  detachedCopy,
  eventLinksOfPlan,
  planAnswer,
  planExercises,
  planFor,
} from '../rules/training/plans';

const activeAssignments = ({ db, sees }: ByTrainer, plan: WorkoutRecord) =>
  assignmentsOfPlan(db, plan.id).filter((assignment) => assignment.is_active && sees(assignment));

/**
 * Ids without a client record are dropped, since an empty array adds nothing in flatMap.
 */
const clientsOf = (call: ByTrainer, plan: WorkoutRecord) =>
  idsFrom(activeAssignments(call, plan).map(({ client_id }) => client_id)).flatMap(
    (id) => call.db.clients.get(id) ?? [],
  );

const library = (call: ByTrainer) =>
  call.db.workouts.where({ is_template: 1 }).map((plan) => ({
    ...planAnswer(call.db, plan),
    assigned_clients: clientsOf(call, plan).map(({ id }) => ({ id })),
  }));

/**
 * Mails one plan to the chosen clients and notes each mailing by client and plan.
 */
function mailPlan(call: ByTrainer, clientIds: unknown, isNewOnly: boolean): void {
  const { db, body, clock } = call;
  const plan = planFor(call, body.workout_id);
  for (const client of idsFrom(clientIds).map(call.clientFor)) {
    const sent = { client_id: client.id, workout_id: plan.id };
    // The 'newly' mode passes over clients with a noted mailing of this plan. The note is written
    // in the other mode too, so a full mailing also counts here later.
    if (isNewOnly && db.workout_mails.find(sent)) continue;
    sendMail(db, clock, client.email, `Your workout plan: ${plan.name}`, text(body.body));
    db.workout_mails.add(sent);
  }
}

/** Assigns each plan to the clients who lack it. The others keep its weekdays, unless new ones are sent. */
function assignToClients(call: ByTrainer, isWholeSet: boolean): void {
  const { db, body, clock } = call;
  const clientIds = idsFrom(body.client_ids).map((id) => call.clientFor(id).id);
  for (const plan of idsFrom(body.workout_ids).map((id) => planFor(call, id))) {
    // Weekdays are sent per plan, keyed by its id. A plan without an entry is meant to keep what
    // it has.
    const weekdays = idsFrom((body.assigned_days as Body | undefined)?.[plan.id]);
    // This is read before anything is assigned, so assignments made in the loop below are not in
    // it.
    const held = activeAssignments(call, plan);
    for (const client_id of clientIds) {
      // For a whole set any active assignment counts as having the plan, otherwise an undated one
      // is needed. A client who has it only on 2024-05-06 gets nothing new in the first case and
      // an undated assignment in the second.
      const own = held.filter((one) => one.client_id === client_id && (isWholeSet || !one.assigned_date));
      // The single empty date makes one assignment without a day, not an empty list of days.
      if (!own.length) assignPlan(db, { client_id, kind: 'workout', plan_id: plan.id, weekdays }, ['']);
      for (const one of own) if (!one.assigned_date && weekdays.length) one.weekdays = weekdays;
    }
    // Without a whole set the request only adds. With it, client_ids is the full list of holders,
    // and those not on it lose the plan.
    if (!isWholeSet) continue;
    const lost = held.filter(({ client_id }) => !clientIds.includes(client_id));
    // Today is not past. Undated assignments are not either, though '' sorts before any date,
    // hence the first test.
    const past = lost.filter(({ assigned_date }) => assigned_date && assigned_date < clock.day());
    // Days gone by stay as the client's history.
    for (const assignment of past) assignment.is_active = 0;
    // The past ones were made inactive just above, and that is what keeps them out of this
    // removal, so the order matters. On 2024-05-10, a lost assignment of the 8th stays as
    // inactive, while those of the 10th and without a date are removed.
    removeAssignments(
      db,
      lost.filter(({ is_active }) => is_active),
    );
  }
}

/** The library of workout plans. */
export const workoutsLibrary: Room = {
  get: {
    [Workout.CODE]: trainer(library),
    [Services.SERVICE_WORKOUT_REQUEST]: trainer((call) =>
      library(call).filter((plan) => plan.service_category_id === text(call.body.service_category_id)),
    ),
    [Workout.WORKOUT_EXERCISES]: trainerOrClient((call) => planExercises(call.db, planFor(call, call.body.workout_id))),
    [Workout.WORKOUT_CLIENTS_ASSIGNED_REQUEST]: trainer((call) =>
      clientsOf(call, planFor(call, call.body.workout_id)).map((client) => ({
        client_id: client.id,
        client_name: fullName(client),
      })),
    ),
    [Workout.WORKOUT_ASSIGN_LIST]: trainer((call) => {
      const { db } = call;
      const plan = planFor(call, call.body.workout_id);
      // With no entries the answer is an empty array, not an empty object.
      const keyed = (entries: [string, unknown][]) => (entries.length ? Object.fromEntries(entries) : []);
      // Links whose event is not found are left out.
      const events = eventLinksOfPlan(db, plan.id).flatMap(({ event_id }) => db.events.get(event_id) ?? []);
      return {
        clients_assigned: keyed(
          clientsOf(call, plan).map((client) => [
            client.id,
            {
              client_name: fullName(client),
              client_avatar: `<span>${escape(client.first.charAt(0) + client.last.charAt(0))}</span>`,
            },
          ]),
        ),
        events_assigned: keyed(events.map(({ id, description, date }) => [id, `${description || 'Session'}, ${date}`])),
      };
    }),
    [Workout.WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST]: trainer(
      ({ user }) =>
        `<p>Hello,</p><p>Your new workout plan is attached, and waits for you in the app.</p><p>${escape(fullName(user))}</p>`,
    ),
  },

  set: {
    [QzWorkout.UPDATE_QZ_WORKOUT_REQUEST]: trainer((call) => {
      const { db, body } = call;
      const sent = (body.qzworkout ?? {}) as Body;
      if (!sent.workout_id) {
        // The sent values are spread last, so they override the blank plan's defaults.
        return { success: db.workouts.add({ ...BLANK_PLAN, is_qz_workout: 1, ...qzPlanFrom(db, sent) }).id };
      }
      const plan = planFor(call, sent.workout_id);
      if (!plan.is_qz_workout) throw new Refusal('This is a legacy plan');
      const changes = qzPlanFrom(db, sent, plan);
      // Without an assignment the plan itself is changed, and the sync flag is handed on to
      // changePlan.
      if (!body.assigned_id) return changePlan(db, plan, changes, !!flag(body.edit_workout_template_sync_assigns));
      const assignment = entryOf(db.training_assignments, body.assigned_id);
      const changed = flag(body.is_recurring) ? laterInSeries(db, assignment) : [assignment];
      // The changes go to a copy, so the plan and its other holders stay as they were. The
      // assignments changed here all share this one copy, whether it is a single one or the rest
      // of a series.
      const copy = Object.assign(detachedCopy(db, plan), changes);
      for (const one of changed) one.plan_id = copy.id;
    }),
    [Workout.UPDATE_WORKOUT_REQUEST]: trainer((call) => {
      const { db, body } = call;
      const plan = planFor(call, body.id);
      // The two kinds of plan are saved by different parsers, so a qz plan is refused here, as a
      // legacy plan is in the handler above.
      if (plan.is_qz_workout) throw new Refusal('This is no legacy plan');
      changePlan(db, plan, legacyPlanFrom(db, body, plan), !!flag(body.edit_workout_template_sync_assigns));
    }),
    [Workout.WORKOUT_DUPLICATE_REQUEST]: trainer((call) => {
      const { db, body } = call;
      const plan = planFor(call, body.id);
      // The copied exercises get ids of their own, so an id still points to one plan's exercise.
      const qz_exercises = plan.qz_exercises.map((exercise) => ({ ...exercise, id: db.workouts.newId() }));
      // The fields after the spread undo what must not be carried over: the source's id and its
      // link to a template. Copying a client's plan thus gives a library plan of its own.
      db.workouts.add({
        ...plan,
        id: undefined,
        name: planName(body.name),
        is_template: 1,
        template_id: '',
        qz_exercises,
      });
    }),
    [Workout.ASSIGN_WORKOUT_REQUEST]: [
      when(
        { type: 'client' },
        trainer('CLIENTS', (call) => assignToClients(call, false)),
      ),
      when(
        { type: 'workout' },
        trainer('CLIENTS', (call) => assignToClients(call, true)),
      ),
    ],
    [Workout.MANAGE_WORKOUT_REQUEST]: when(
      { mode: 'emailing_mass' },
      trainer('CLIENTS', (call) => mailPlan(call, call.body.clients, call.body.emailing_mass_mode === 'newly')),
    ),
    [Workout.WORKOUT_CLIENTS_ASSIGNED_EMAIL_REQUEST]: trainer('CLIENTS', (call) =>
      mailPlan(call, call.body.client_ids, false),
    ),
  },

  delete: {
    /** It only leaves the library: clients, events and programs that hold it keep it. */
    [Workout.UPDATE_WORKOUT_REQUEST]: trainer((call) => {
      // The record itself has to stay, because assignments find their plan by its id.
      planFor(call, call.body.delete_id).is_template = 0;
    }),
  },

  pages: {
    '/pts/clientworkout/export': planPdf('wid'),
    '/pts/qzworkouts/export-qz-workout': planPdf('workout_id'),
  },
};
