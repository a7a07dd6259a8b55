/*
 * Answers the money lists: transactions for trainers and for the client, the client's own summary,
 * balances and payments. Rows are filtered first and cut into pages last, so that a page is filled
 * with matching rows. Balances are signed cents, where a positive one is owed by the client and a
 * negative one is credit; they are sorted in descending order with zeros last, so 0, -500 and 2000
 * become 2000, -500, 0.
 */
import { Event } from '#core/models/calendar/event';
import { client, NO_PERMISSION, Refusal, Room, trainer } from '../engine/action';
import { moneySummary } from '../rules/clients/client-summary';
import { dayOf } from '../rules/dates';
import { balanceOf, fromCents } from '../rules/payments/money';
import { newestFirst, pageOf, paymentAnswer, sliceOf, statement } from '../rules/payments/statements';
import { flag, idsFrom, text } from '../rules/texts';

/** A filter that was not sent, or is empty, lets everything pass. */
const passes = (filter: unknown, id: string) => !idsFrom(filter).length || idsFrom(filter).includes(id);

/** Transactions, balances and payments. */
export const finances: Room = {
  get: {
    transactions: trainer(['FINANCES', 'CLIENTS_FINANCE'], ({ db, business, body, may, sees }) => {
      // Undefined means that no client was named, which is different from a list: it lifts the
      // client filter in the `statement` call below.
      const ids = body.transaction_client_id ? idsFrom(body.transaction_client_id) : undefined;
      // CLIENTS_FINANCE alone opens the transactions of named clients; the list across all clients
      // takes FINANCES.
      if (!ids && !may('FINANCES')) throw new Refusal(NO_PERMISSION);
      const search = text(body.search).toLowerCase();
      // `sees` is applied to named clients too, so naming an id does not widen what the trainer
      // may see.
      const rows = statement(db, business, (row) => sees(row) && (ids?.includes(row.client_id) ?? true));
      const found = rows.filter(({ description }) => description.toLowerCase().includes(search));
      return { transactions: pageOf(found, body.page) };
    }),

    client_transactions: client(({ db, business, body, user }) =>
      pageOf(
        statement(db, business, ({ client_id }) => client_id === user.id),
        body.page,
      ),
    ),

    [Event.GET_CLIENT_SUMMARY_REQUEST]: client(({ db, clock, user }) => {
      // Only these two figures of the summary are passed on to the client.
      const { amountdue, amountcredit } = moneySummary(db, clock, user.id);
      return { amountdue, amountcredit };
    }),

    /** Whoever owes most comes first. */
    balances: trainer('FINANCES', ({ db, sees }) => ({
      balances: db.clients
        .where(sees)
        .map(({ id, status }) => ({ id, status, balance: balanceOf(db, id) }))
        .sort((a, b) => Number(!a.balance) - Number(!b.balance) || b.balance - a.balance)
        .map(({ id, status, balance }) => ({
          client_id: id,
          owing: balance > 0 ? fromCents(balance) : '',
          incredit: balance < 0 ? fromCents(-balance) : '',
          status: status === 'inactive' ? '<span class="label">Inactive</span>' : '',
          description: '',
          cancelled: flag(status === 'inactive'),
        })),
    })),

    payments: trainer('FINANCES', ({ db, business, body, sees }) => {
      // An empty start needs no test below, as every string is >= ''. An empty end would shut out
      // every day, hence the `!to`.
      const [from, to] = [dayOf(text(body.filter_from)), dayOf(text(body.filter_to))];
      // All filters must pass. For the trainer filter, a payment without its own `pt_id` counts
      // for the trainer of its client, or for '' if that client is gone.
      const found = db.payments.where(
        (payment) =>
          sees(payment) &&
          dayOf(payment.date) >= from &&
          (!to || dayOf(payment.date) <= to) &&
          passes(body.filter_client_ids, payment.client_id) &&
          passes(body.filter_categories_ids, payment.category_id) &&
          passes(body.filter_trainers_ids, payment.pt_id || (db.clients.get(payment.client_id)?.trainer_id ?? '')),
      );
      // Sorted before slicing, otherwise the first slice would not hold the newest payments.
      return sliceOf(newestFirst(found), body).map((payment) => paymentAnswer(business, payment));
    }),
  },
};
