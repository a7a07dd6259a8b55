/*
 * Manages nutrition plans, their assignments to clients and the trainers' custom foods. A plan
 * with in_library 1 can be listed, edited, copied and assigned; a plan with 0 is either a client's
 * own variant or one taken out of the library, and stays stored for the assignments that point to
 * it. Assignments hold only the plan's id, so editing a library plan changes it for the clients
 * who have it, whereas editing through an assignment creates a variant. An assignment with an
 * empty date is a standing one, found again through undated. Handlers resolve clients and plans
 * first and write afterwards.
 */
import { Client } from '#core/models/clients/client';
import { FoodItem, NutritionPlan } from '#core/models/training/nutrition';
import { ByTrainer, client, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import { pdfByToken } from '../pages/plan-pdf';
import type { Db } from '../records/db';
import type { NutritionPlanRecord } from '../records/nutrition';
import { sendMail } from '../rules/messaging/mails';
import { entryOf } from '../rules/named';
import { pdf } from '../rules/pdf';
import { escape, flag, idsFrom, int, text } from '../rules/texts';
import { assignPlan, laterInSeries, removeAssignments, trainingDays } from '../rules/training/assignments';
import {
  figureFrom,
  figuresBy,
  foodAnswer,
  ingredientOf,
  nameFrom,
  nutritionPlanFor,
  planBlocks,
  planFrom,
  portionFrom,
  totalsOf,
} from '../rules/training/nutrition';
import { FOODS } from '../sample/foods';

/**
 * Reduces a plan to its head data for lists. The meals are left out here and come from
 * nutrition_plan_details instead.
 */
const planAnswer = ({ id, name, note, target }: NutritionPlanRecord) => ({ id, name, note, target });
const byName = (a: { name: string }, b: { name: string }) => a.name.localeCompare(b.name);
/**
 * Serves both as the suggested email text and as the mail sent with a recurring assignment. The
 * name is escaped because it is placed into HTML.
 */
const greeting = (first: string) => `<p>Hi ${escape(first)},</p><p>Your nutrition plan is attached.</p>`;

/**
 * Lists a client's active assignments, with the plan's head data merged in. The plan is looked up
 * without asking for in_library, so variants and plans taken out of the library still appear. An
 * assignment counts as recurring when it has a series_id.
 */
const assignedTo = (db: Db, client_id: string) =>
  db.training_assignments.where({ client_id, kind: 'nutrition', is_active: 1 }).map((assignment) => ({
    ...planAnswer(entryOf(db.nutrition_plans, assignment.plan_id)),
    assigned_date: assignment.assigned_date,
    nutrition_assign_id: assignment.id,
    is_recurring: assignment.series_id ? 1 : 0,
  }));

/**
 * Gives the stored record itself, which callers change in place. An unknown id, a removed plan and
 * a client's variant are refused alike, since the last two have in_library 0.
 */
function libraryPlan({ db }: ByTrainer, id: unknown): NutritionPlanRecord {
  const plan = db.nutrition_plans.get(id);
  if (!plan?.in_library) throw new Refusal('This nutrition plan no longer exists');
  return plan;
}

/** The client's assignments of the named plan that have no date. */
function undated({ db, body, clientFor }: ByTrainer) {
  // The empty assigned_date is part of the match, so dated assignments of the same plan are left
  // alone. clientFor is asked before anything is searched.
  const held = { client_id: clientFor(body.client_id).id, plan_id: text(body.nutrition_id), assigned_date: '' };
  const found = db.training_assignments.where({ ...held, kind: 'nutrition' });
  // An empty result is refused, so callers can loop over the list without checking it. They write
  // straight to the records returned.
  if (!found.length) throw new Refusal('This nutrition plan is no longer assigned');
  return found;
}

export const nutrition: Room = {
  get: {
    [NutritionPlan.CODE]: trainer(({ db }) => db.nutrition_plans.where({ in_library: 1 }).sort(byName).map(planAnswer)),
    [NutritionPlan.DEFAULT_FOOD_ITEMS_REQUEST]: trainerOrClient(() => ['Breakfast', 'Lunch', 'Dinner']),
    nutrition_plan_details: trainerOrClient((call) => {
      const plan = nutritionPlanFor(call, call.body.nutrition_id);
      // Meals are spread into new objects, so replacing their items with answer rows leaves the
      // stored plan unchanged.
      const foods = plan.meals.map((meal) => ({ ...meal, items: meal.items.map((item) => foodAnswer(call.db, item)) }));
      return { foods, foods_summ: totalsOf(call.db, plan) };
    }),
    [Client.GET_CLIENT_NUTRITION_PLANS_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      assignedTo(db, clientFor(body.client_id).id),
    ),
    get_client_nutrition_plans: client(({ db, user }) => assignedTo(db, user.id)),
    [Client.GET_CLIENT_NUTRITION_PLANS_EMAIL_TEMPLATE_REQUEST]: trainer('CLIENTS', ({ body, clientFor }) => ({
      email_body: greeting(clientFor(body.client_id).first),
    })),

    [FoodItem.CODE]: trainer(({ db, body }) => {
      // Each word must occur somewhere in the food's name, in any order: "rice bro" finds "Brown
      // rice". An empty search splits into one empty word, which every name contains, so it lists
      // all foods.
      const words = text(body.search).toLowerCase().split(/\s+/);
      return FOODS.filter(({ name }) => words.every((word) => name.toLowerCase().includes(word)))
        .slice(int(body.offset), int(body.offset) + (int(body.limit) || 20))
        .map(({ id, gram }) => foodAnswer(db, { food_id: id, amount: gram, unit_id: '0' }));
    }),
    [FoodItem.CUSTOM_FOOD_ITEMS_REQUEST]: trainer(({ db }) =>
      db.custom_foods
        .where({ is_deleted: 0 })
        .map(({ id, name, gram, pt_id, figures }) => ({ id, name, gram, pt_id, ...figures })),
    ),
    [FoodItem.CALCULATED_FOOD_ITEM_REQUEST]: trainer(({ db, body }) => ({
      ingredient: ingredientOf(db, portionFrom(db, body.food_item_id, body.amount, body.unit_id)),
    })),
  },

  set: {
    [NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST]: [
      // An edited assignment gets a variant of its own.
      when(
        (body) => body.cid,
        trainer('CLIENTS', ({ db, body, clientFor }) => {
          const client_id = clientFor(body.cid).id;
          // The client's id is part of the search, so an assignment id that belongs to another
          // client is refused as not existing.
          const assignment = db.training_assignments.find({
            id: text(body.nutrition_assign_id),
            client_id,
            kind: 'nutrition',
          });
          if (!assignment) throw new Refusal('This assignment no longer exists');
          // The edit is stored as a new plan outside the library. The plan assigned before keeps
          // its content for whoever else has it.
          const { id } = db.nutrition_plans.add({ ...planFrom(db, body), in_library: 0, client_id });
          // Only plan_id changes; dates and weekdays stay. With is_recurring set, the assignments
          // from laterInSeries move to the variant too, otherwise just the one that was edited.
          for (const day of flag(body.is_recurring) ? laterInSeries(db, assignment) : [assignment]) day.plan_id = id;
          return { success: true, nutrition_id: id };
        }),
      ),
      trainer((call) => {
        const { db, body } = call;
        // The request is read in full before a record is touched. With an id the library plan is
        // overwritten in place and keeps its id, so its assignments follow the change; without one
        // a new library plan is added.
        const sent = planFrom(db, body);
        const { id } = body.id
          ? Object.assign(libraryPlan(call, body.id), sent)
          : db.nutrition_plans.add({ ...sent, in_library: 1 });
        return { success: true, nutrition_id: id };
      }),
    ],
    [NutritionPlan.NUTRITION_PLAN_DUPLICATE_REQUEST]: trainer((call) => {
      // The order matters: id and name must come after the spread, or the copy would carry the id
      // and name of its source.
      call.db.nutrition_plans.add({
        ...libraryPlan(call, call.body.id),
        id: undefined,
        name: nameFrom(call.body.name),
      });
    }),
    [NutritionPlan.NUTRITION_RECURRING]: trainer('CLIENTS', (call) => {
      const { db, body, clock } = call;
      const plan = libraryPlan(call, body.nutrition_id);
      // A single client_id takes precedence over the list in client_ids. Clients, plan and days
      // are all settled before the loop, so a refusal here leaves no client with an assignment and
      // sends no mail.
      const clients = idsFrom(body.client_id ? [body.client_id] : body.client_ids).map(call.clientFor);
      const days = trainingDays(body, body.nutrition_start_date);
      if (!clients.length) throw new Refusal('Please choose a client');
      if (!days[0]) throw new Refusal('No day falls between these dates');
      for (const { id: client_id, email, first } of clients) {
        assignPlan(db, { client_id, kind: 'nutrition', plan_id: plan.id }, days);
        if (flag(body.email_training_assigns))
          sendMail(db, clock, email, `Your nutrition plan: ${plan.name}`, greeting(first));
      }
    }),
    [FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST]: trainer(({ db, body, user }) => {
      // Holds just the fields that a trainer may edit. A gram figure of zero falls back to 100.
      // The figures are read from body fields named after the nutrients.
      const sent = {
        name: nameFrom(body.f_name),
        gram: figureFrom(body.f_gram) || 100,
        figures: figuresBy((nutrient) => figureFrom(body[nutrient])),
      };
      // Units, owner and the deleted mark are set only for a new food, so an edit keeps them as
      // they were.
      const { id } = body.f_id
        ? Object.assign(entryOf(db.custom_foods, body.f_id), sent)
        : db.custom_foods.add({ ...sent, units: [], pt_id: user.id, is_deleted: 0 });
      return { success: true, id };
    }),

    [Client.SET_CLIENT_NUTRITION_REQUEST]: trainer('CLIENTS', ({ body, clientFor }) => {
      clientFor(body.client_id).nutrition = text(body.nutrition);
    }),
    [Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNS_REQUEST]: trainer('CLIENTS', (call) => {
      const { db, body } = call;
      const held = { client_id: call.clientFor(body.client_id).id, weekdays: idsFrom(body.assigned_days) };
      // The ids are turned into library plans before the first assignment is made, so one plan
      // that is gone refuses the whole request instead of leaving it half done.
      const plans = idsFrom(body.nutrition_ids).map((id) => libraryPlan(call, id));
      // The single empty day makes a standing assignment with weekdays but no date, which is what
      // undated searches for later.
      for (const { id } of plans) assignPlan(db, { ...held, kind: 'nutrition', plan_id: id }, ['']);
    }),
    [Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNED_DAYS_REQUEST]: trainer('CLIENTS', (call) => {
      for (const held of undated(call)) held.weekdays = idsFrom(call.body.assigned_days);
    }),
    [Client.SET_CLIENT_NUTRITION_PLAN_MOVE_HISTORY_REQUEST]: trainer('CLIENTS', (call) => {
      // With 0 the assignments drop out of assignedTo, which lists active ones only; with 1 they
      // return. undated ignores is_active and therefore finds them in both states.
      for (const held of undated(call)) held.is_active = flag(call.body.type);
    }),
    [Client.SET_CLIENT_NUTRITION_PLAN_UNASSIGN_REQUEST]: trainer('CLIENTS', (call) =>
      removeAssignments(call.db, undated(call)),
    ),
    [Client.SET_CLIENT_NUTRITION_PLAN_EMAIL_REQUEST]: trainer('CLIENTS', (call) => {
      const { db, body, clock } = call;
      const { email } = call.clientFor(body.client_id);
      // Checked before the plan is looked up, as there would be nowhere to send it. The mail's
      // body is the text from the request, not the greeting.
      if (!email) throw new Refusal('This client has no email address');
      sendMail(
        db,
        clock,
        email,
        `Your nutrition plan: ${nutritionPlanFor(call, body.nutrition_id).name}`,
        text(body.body),
      );
    }),
  },

  delete: {
    [NutritionPlan.MANAGE_NUTRITION_PLAN_REQUEST]: trainer((call) => {
      // The record must stay, because assignments refer to it by id. Clearing in_library hides it
      // from the list and makes libraryPlan refuse it.
      libraryPlan(call, call.body.delete_id).in_library = 0;
    }),
    [FoodItem.MANAGE_CUSTOM_FOOD_ITEM_REQUEST]: trainer(({ db, body }) => {
      // Marked rather than removed: the list of custom foods leaves it out, while the record
      // itself remains.
      entryOf(db.custom_foods, body.delete_id).is_deleted = 1;
    }),
  },

  pages: {
    '/pts/clientnutrition/export': pdfByToken('id', (call, id) => {
      const plan = nutritionPlanFor(call, id);
      return pdf(plan.name, planBlocks(call.db, plan));
    }),
  },
};
