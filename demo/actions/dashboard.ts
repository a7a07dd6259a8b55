/*
 * Fills a trainer's dashboard with events, key figures, a chart of income and reminders. Event
 * lists and counts go through `eventsOf` and income through `earnedIn`, and both leave out what
 * the caller may not see. Periods are plain text such as `2024-05` or `2024`, matched against the
 * start of a date, so stored dates must begin with year and month. Changes concern reminders only,
 * and `ownReminder` guards the existing ones.
 */
import { format, subMonths } from 'date-fns';
import { Event } from '#core/models/calendar/event';
import { ByTrainer, done, Refusal, Room, trainer } from '../engine/action';
import { eventAnswers } from '../rules/calendar/event-answers';
import { hasRight } from '../rules/calendar/events';
import { dayFrom } from '../rules/dates';
import { balanceOf, fromCents, sum } from '../rules/payments/money';
import { pageOf } from '../rules/payments/statements';
import { flag, idOrNone, idsFrom, text } from '../rules/texts';

export const dashboard: Room = {
  get: {
    [Event.UPCOMING_REQUEST]: trainer((call) => {
      const now = call.clock.time();
      const events = eventsOf(call, idsFrom(call.body.trainer_ids)).filter(({ date }) => date >= now);
      return eventAnswers(call, pageOf(events, call.body.page));
    }),
    [Event.PAST_REQUEST]: trainer((call) => {
      const now = call.clock.time();
      // The ids arrive as one text with commas. Splitting an empty text gives one empty part,
      // which must be filtered out, because `eventsOf` takes only an empty list to mean no choice
      // of trainers.
      const trainerIds = text(call.body.trainers_ids).split(',').map(text).filter(Boolean);
      const events = eventsOf(call, trainerIds).filter(({ date }) => date < now);
      // Reversing comes before paging, so that the first page holds the latest events.
      return eventAnswers(call, pageOf(events.reverse(), call.body.page));
    }),

    [Event.GET_SUMMARY_REQUEST]: trainer((call) => {
      const { db, may, sees } = call;
      const month = monthsAgo(call, 0);
      const clients = db.clients.where(sees);
      const count = (status: string) => clients.filter((client) => client.status === status).length;
      // Each client is cut off at zero before adding, so one client's credit never lowers what
      // another owes. With balances of 500 and -200 cents, `total(1)` adds 500 and 0, and
      // `total(-1)` adds 0 and 200.
      const total = (sign: 1 | -1) =>
        fromCents(clients.reduce((cents, { id }) => cents + Math.max(0, sign * balanceOf(db, id)), 0));
      // `eventsOf` lets some cancelled events through for display, so they are taken out again for
      // the count. Figures for which the right is missing have no key at all.
      return {
        bookings_this_month: eventsOf(call, []).filter(({ date, cancelled }) => !cancelled && date.startsWith(month))
          .length,
        ...(may('FINANCES') && {
          earned_this_month: earnedIn(call, month),
          earned_last_month: earnedIn(call, monthsAgo(call, 1)),
          earned_this_year: earnedIn(call, month.slice(0, 4)),
          total_owing_reconciled: total(1),
          total_in_credit: total(-1),
        }),
        ...(may('CLIENTS') && { clients_active: count('active'), clients_waiting: count('lead') }),
      };
    }),
    [Event.GET_DASHBOARD_CHART_REQUEST]: trainer('FINANCES', (call) => {
      // Index 0 is the current month and index 11 the one eleven months back.
      const months = Array.from({ length: 12 }, (_, index) => monthsAgo(call, index));
      const amountOf = (month: string) =>
        Number(earnedIn(call, month)).toLocaleString('en-US', { minimumFractionDigits: 2 });
      return { payments_recorded: Object.fromEntries(months.map((month) => [month, amountOf(month)])) };
    }),

    [Event.GET_REMINDERS_REQUEST]: trainer(({ db, body, user, sees }) => {
      const own = db.reminders.where({ trainer_id: user.id }).filter(sees);
      return pageOf(
        own.sort((a, b) => a.date.localeCompare(b.date)),
        body.page,
      ).map(({ id, description, date, client_id, is_starred }) => ({ id, description, date, client_id, is_starred }));
    }),
  },

  set: {
    [Event.REMINDER_REQUEST]: trainer((call) => {
      const { db, body, user } = call;
      const fields = {
        date: dayFrom(body.date),
        description: text(body.description),
        is_starred: flag(body.is_starred),
      };
      // The check covers edits too, so an edit must send date and text again even if only the star
      // changes.
      if (!fields.date || !fields.description) throw new Refusal('Please enter a date and a text');
      // Only the three fields are overwritten; the trainer and the client of the reminder stay.
      if (body.id) Object.assign(ownReminder(call, body.id), fields);
      else db.reminders.add({ ...fields, trainer_id: user.id, client_id: '' });
    }),
  },

  delete: {
    [Event.REMINDER_REQUEST]: done(
      trainer((call) => call.db.reminders.remove({ id: ownReminder(call, call.body.delete_id).id })),
    ),
  },
};

/** Soonest first. Without ids, the events of every trainer whom the caller may see. */
const eventsOf = (call: ByTrainer, trainerIds: readonly string[]) =>
  call.db.events
    .where(
      (event) =>
        (!event.cancelled || event.show_canceled_in_dashboard) &&
        (!trainerIds.length || trainerIds.map((id) => idOrNone(id)).includes(event.trainer_id)) &&
        hasRight(call, 'view', event),
    )
    .sort((a, b) => a.date.localeCompare(b.date));

/**
 * `subMonths` falls back to the last day of a shorter month, so one month before 31 March is still
 * in February.
 */
const monthsAgo = ({ clock }: ByTrainer, months: number) => format(subMonths(clock.now(), months), 'yyyy-MM');

/** The settled payments of a year or a month, less the refunds. */
const earnedIn = ({ db, sees }: ByTrainer, period: string) =>
  fromCents(
    sum(
      db.payments.where((row) => !row.status && row.date.startsWith(period) && sees(row)).map(({ amount }) => amount),
    ),
  );

/**
 * A missing reminder and one of another trainer are refused alike.
 */
function ownReminder({ db, user }: ByTrainer, id: unknown) {
  const reminder = db.reminders.get(id);
  if (reminder?.trainer_id !== user.id) throw new Refusal('This reminder no longer exists');
  return reminder;
}
