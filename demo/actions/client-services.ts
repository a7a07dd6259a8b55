/*
 * Shows and changes the memberships that clients hold, along with their periods and the payment
 * schedule linked to them. Most changes arrive as one request with a `mode`: `manage` matches the
 * mode, and `onActive` finds the membership, refuses an ended one, runs the change and stamps the
 * time. Deleting works the other way round and accepts only ended memberships. A pause or a later
 * cancellation is merely noted here as dates on the record.
 */
import { businessMidnight } from '#core/format/business-time';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { Membership } from '#core/models/services/membership';
import { Body, ByTrainer, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import type { ClientMembershipRecord } from '../records/client-services';
import type { Db } from '../records/db';
import { dayFrom } from '../rules/dates';
import { entryOf } from '../rules/named';
import { cents } from '../rules/payments/money';
import { linkSchedule, periodAnswers, periodsOf, scheduleOf } from '../rules/payments/periods';
import {
  cancelMembership,
  catchUpMemberships,
  changeTerms,
  renewPeriods,
  unlink,
} from '../rules/services/held-memberships';
import { creditCount, familyIds } from '../rules/services/held-packages';
import { clientMembershipAnswer } from '../rules/services/holdings';
import { flag, idOrNone, int, money, text } from '../rules/texts';
import { CHANGE_HOLDINGS, isClassKind, SEE_HOLDINGS } from './held-packages';

/**
 * The id may sit in the body itself or inside `get_params`; the first one that is not null or
 * undefined counts.
 */
const heldOf = (db: Db, body: Body) =>
  entryOf(
    db.client_memberships,
    body.membership_client_id ?? (body.get_params as Body | undefined)?.membership_client_id,
  );

/**
 * `change` edits the held record in place and refuses by throwing, in which case `updated_date`
 * stays as it was. What `change` returns is ignored.
 */
const onActive = (change: (held: ClientMembershipRecord, call: ByTrainer) => void) =>
  trainer(CHANGE_HOLDINGS, (call) => {
    const held = heldOf(call.db, call.body);
    if (held.type !== 'active') throw new Refusal('This membership has ended');
    change(held, call);
    held.updated_date = call.clock.time();
  });
const manage = (mode: string, change: Parameters<typeof onActive>[0]) => when({ mode }, onActive(change));

function periodOf(db: Db, held: ClientMembershipRecord, id: unknown) {
  // Searching by both ids makes a period of another membership count as missing, so a request
  // cannot reach across memberships.
  const period = db.periods.find({ id: text(id), of_id: held.id });
  if (!period) throw new Refusal('This period no longer exists');
  return period;
}

/**
 * Shared by the recurring payment mode and the Paysmart disconnect. A falsy result from `unlink`
 * becomes a refusal, so a second disconnect is not reported as done.
 */
function removeLink(held: ClientMembershipRecord, { db }: ByTrainer): void {
  if (!unlink(db, held)) throw new Refusal('This membership has no linked payment schedule');
}

/** The memberships that a client holds. */
export const clientServices: Room = {
  get: {
    [Membership.CLIENT_REQUEST]: trainer(...SEE_HOLDINGS, ({ db, body, clock, clientFor }) =>
      db.client_memberships
        .where({ client_id: clientFor(body.client_id).id })
        .filter(({ type }) => (type === 'active') === (body.mode === Membership.ACTIVE_MODE))
        .map((held) => clientMembershipAnswer(db, held, clock.day())),
    ),
    [Membership.PAYMENT_PERIODS_REQUEST]: trainerOrClient(({ db, body, business }) => ({
      recurring_items: periodAnswers(db, business, heldOf(db, body)),
    })),
    [Membership.GET_SCHEDULE_DATA_REQUEST]: trainerOrClient(({ db, body, clock }) =>
      renewPeriods(db, clock, heldOf(db, body), isClassKind(body)),
    ),
    [Membership.GET_SCHEDUE_ITEM_REQUEST]: trainer(({ db, body, business: { timezone } }) => ({
      recurring_items: periodsOf(db, heldOf(db, body))
        .filter(({ state, deleted, skip_charge }) => !state && !deleted && !skip_charge)
        .map(({ from, to }) => ({ from: businessMidnight(from, timezone), to: businessMidnight(to, timezone) })),
    })),
    [Membership.GET_WARNING_BEFORE_EDIT_REQUEST]: trainer(({ db, body }) => {
      const { id, client_id } = heldOf(db, body);
      // Looks for a running payment that is tied to no membership. The warning is given only if
      // this membership has no schedule of its own, since the client may then be paying for it
      // separately.
      const separate = db.recurring_payments.find({ client_id, state: 'running', client_membership_id: '' });
      return { need_also_change_payment_message: flag(!!separate && !scheduleOf(db, id)) };
    }),
  },
  set: {
    [Membership.MANAGEMENT_REQUEST]: [
      manage('edit_membership', (held, { db, body, clock }) => {
        const membership_name = text(body.membership_name);
        if (!membership_name) throw new Refusal('Please enter name');
        // The name and the sharing are settled before `changeTerms`, so a refusal up to here
        // leaves the terms untouched.
        const share_with = familyIds(db, held.client_id, body.share_with);
        changeTerms(db, clock, held, {
          start_date: dayFrom(body.start_date),
          term_count: int(body.term_count),
          unlimited_membership: flag(body.unlimited_membership),
          owing: money(body.owing),
        });
        Object.assign(held, {
          membership_name,
          share_with,
          assigned_by_trainer_id: idOrNone(body.assigned_by_trainer_id),
        });
      }),
      manage(Membership.MANAGE_START_DATE_MODE, (held, { db, body, clock }) =>
        changeTerms(db, clock, held, { start_date: dayFrom(body.start_date) }),
      ),
      manage(Membership.MANAGE_CREDITS_MODE, (held, { body }) => {
        // Classes and sessions have separate counters; the kind in the body picks one and the
        // other keeps its value.
        held[isClassKind(body) ? 'count_classes' : 'count_sessions'] = creditCount(body.credits_count);
      }),
      manage(Membership.MANAGE_RECURRING_AMOUNT_MODE, (held, { db, body }) => {
        const period = periodOf(db, held, body.recurring_item_id);
        // Any `state` on a period blocks a new amount, so what was charged and what the period
        // shows stay equal.
        if (period.state) throw new Refusal('This period has already been charged');
        period.amount = money(body.recurring_item_amount);
      }),
      manage(Membership.MANAGE_RECURRING_PAYMENT, (held, call) => {
        const { db, body, clock } = call;
        // This mode both links and unlinks, and unlinking has to be decided first: the checks
        // below would refuse a membership that is already linked.
        if (flag(body.remove_connection)) return removeLink(held, call);
        if (scheduleOf(db, held.id)) throw new Refusal('This membership is already linked');
        // A membership paid upfront or with an owing amount of zero cents gets no schedule.
        if (held.upfront_paid || !cents(held.owing)) throw new Refusal('There is nothing to collect');
        linkSchedule(db, clock, held, text(body.payment_category_id));
      }),
      // Without periods to choose from it pauses from today, until it is resumed.
      manage(Membership.MANAGE_PAUSE_MODE, (held, { db, body, clock }) => {
        const { pause_from_id: first = 'today', pause_to_id: last } = body;
        const from = first === 'today' ? clock.day() : periodOf(db, held, first).from;
        // A pause runs from the start of one period to the end of another, and an empty `to`
        // leaves it open.
        const to = last ? periodOf(db, held, last).to : '';
        // With today the 10th, a pause from the 10th to the 20th passes, one from the 9th is
        // refused, and so is one from the 20th to the 20th.
        if (from < clock.day() || (to && to <= from)) throw new Refusal('Please choose a pause that lies ahead');
        Object.assign(held, { pause_date_from: from, pause_date_to: to });
      }),
      manage(Membership.MANAGE_RESUME_MODE, (held) => {
        if (!held.pause_date_from) throw new Refusal('This membership is not paused');
        // Both dates are cleared together; an empty `pause_date_from` is what marks a membership
        // as not paused.
        held.pause_date_from = held.pause_date_to = '';
      }),
      manage(Membership.MANAGE_CANCEL_MODE, (held, { db, body, clock }) => {
        // With today the 10th, the 9th is refused, the 10th cancels at once and the 11th is only
        // noted on the record. Without a date the cancellation is immediate.
        const day = body.schedule_cancellation_date ? dayFrom(body.schedule_cancellation_date) : clock.day();
        if (day < clock.day()) throw new Refusal('The cancellation date has passed');
        if (day === clock.day()) cancelMembership(db, clock, held);
        else held.schedule_cancellation_date = day;
      }),
      manage(Membership.MANAGE_REMOVE_SCHEDULED_CANCELLATION_MODE, (held) => (held.schedule_cancellation_date = '')),
      when(
        { mode: Membership.MANAGE_DELETE_MODE },
        trainer(CHANGE_HOLDINGS, ({ db, body }) => {
          const held = heldOf(db, body);
          if (held.type === 'active') throw new Refusal('Please cancel the membership first');
          // Charges refer to the membership or to one of its periods, so they go first: once the
          // periods are removed, their ids can no longer be collected. The membership itself goes
          // last.
          for (const { id } of [held, ...periodsOf(db, held)]) db.charges.remove({ for_id: id });
          db.periods.remove({ of_id: held.id });
          db.recurring_payments.remove({ client_membership_id: held.id });
          db.client_memberships.remove({ id: held.id });
        }),
      ),
    ],
    [Membership.RECURRING_PERIOD_REQUEST]: trainer(CHANGE_HOLDINGS, ({ db, body, clock }) => {
      const period = entryOf(db.periods, body.membership_period_id);
      const held = entryOf(db.client_memberships, period.of_id);
      // A period that starts today already counts as started; the earliest one that can change
      // begins tomorrow.
      if (period.state || period.from <= clock.day()) throw new Refusal('This period has already started');
      // The same request deletes and restores a period. All five members are written each time, so
      // without `delete` the skips, the kept charge and the fee are reset, whatever else was sent.
      // Deleting without `skip_charge` marks the charge as kept if the membership is linked, and
      // not if it is unlinked.
      const deleted = flag(body.delete);
      const skip_charge = deleted && flag(body.skip_charge);
      Object.assign(period, {
        deleted,
        skip_charge,
        skip_credits: deleted && flag(body.skip_credits),
        // Only a linked membership has a payment that can be skipped apart from its charge.
        is_charge_kept: flag(!!deleted && !skip_charge && !!scheduleOf(db, held.id)),
        susp_fee: deleted && body.susp_fee ? money(body.susp_fee) : undefined,
      });
    }),
    [PaymentGateway.MANAGE_PAYSMART_REQUEST]: when({ action: 'disconnect_membership' }, onActive(removeLink)),
  },
  catchUp: catchUpMemberships,
};
