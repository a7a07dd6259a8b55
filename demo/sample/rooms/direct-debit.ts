/*
 * Gives clients of two businesses direct debit payments: one at orchard and one at ferny on the
 * same weekly schedule, and another at ferny with a linked membership. addPayer creates the client
 * and also returns the records of that client's business, through which the schedule or membership
 * is then added. The ferny client with the schedule further gets a suspension and two
 * sub-accounts.
 */
import { recordsOf } from '../../records/db';
import { addSchedule } from '../../rules/payments/periods';
import { giveMembership } from '../../rules/services/selling';
import { BaseSample, HASH } from '../base';
import { addNeighbour, Part } from '../other-businesses';
import { BANK, CARD, Method } from '../payment-methods';

/** regular@ pays by a schedule at DebitSuccess (ferny) and at Paysmart (orchard), member@ferny for a membership. */
export function addDirectDebitSample({ all, clock }: BaseSample) {
  // The business has to exist already, since the lookup is used without a check. Keep the returned
  // db and client_id together: the client belongs to that business alone.
  const addPayer = (part: Part, webaddr: string, method: Method) => {
    const db = recordsOf(all, all.businesses.find({ webaddr })!.id);
    return { db, client_id: addNeighbour(db, clock, HASH, part, webaddr, method).id };
  };
  // In steps of seven days from day -17, periods start on days -17, -10 and -3, and the next on
  // day 4, so the schedule is under way.
  const weekly = {
    name: 'Weekly training',
    amount: '45.00',
    start_date: clock.day(-17),
    term_period: '7',
    term_count: 26,
  };

  const paysmart = addPayer('regular', 'orchard', { ...CARD, gateway: 'paysmart' });
  addSchedule(paysmart.db, clock, { ...weekly, client_id: paysmart.client_id });

  const member = addPayer('member', 'ferny', { ...BANK, gateway: 'debitsuccess' });
  giveMembership(
    member.db,
    clock,
    member.client_id,
    member.db.memberships.find({ name: 'Open gym' })!,
    { start_date: clock.day(-3) },
    { isLinked: true },
  );

  const { db, client_id } = addPayer('regular', 'ferny', { ...CARD, gateway: 'debitsuccess' });
  addSchedule(db, clock, { ...weekly, client_id });
  // Days 60 to 73, both counted, make the fourteen days of the note.
  db.debit_suspensions.add({
    client_id,
    from: clock.day(60),
    until: clock.day(73),
    fee: '5.00',
    fee_frequency: 'Weekly',
    note: 'Away for two weeks',
  });
  const started = clock.day(-90);
  // Twelve monthly instalments of 30 make the 360 here. The locker account still owes 270, as if
  // three instalments, 90 in all, had been paid since the start.
  const account = { Term: 12, TermType: 'Months', DateAccountStarted: started, MinTermTotalValue: 360 };
  const monthly = { StartDate: started, Installment: 30, PaymentFrequency: 'Monthly', Active: true };
  for (const customer_data of [
    {
      ...account,
      AccountNotes: 'Locker hire',
      AccountReferenceNo: 'DS-LOCKER',
      OutstandingBalance: 270,
      FixedTerm: true,
      RecurringSchedules: { 1: monthly },
    },
    {
      ...account,
      AccountNotes: 'Kids club',
      AccountReferenceNo: 'DS-KIDS',
      OutstandingBalance: 0,
      CancelReason: 'Moved away',
    },
  ]) {
    db.ds_sub_accounts.add({ client_id, status: 'Active', customer_data });
  }
  return {};
}
