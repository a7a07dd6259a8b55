/*
 * Adds a charge and a payment for each of 24 clients, and a set of card payments for one more.
 * charge and pay both turn a day offset into a date at midnight. The invoices sample later looks
 * these payments up by client and by the name in notes, picking from EXTRAS with the same index,
 * so the slice, the index and the notes have to stay in step with it.
 */
import { newPayment, PaymentRecord } from '../../records/finances';
import { addCharge, refundPayment } from '../../rules/payments/payments';
import type { BaseSample } from '../base';
import { addMethod, CARD } from '../payment-methods';

const TYPES = ['cash', 'eftpos', 'bank_transfer'];

/** What the studio does besides its classes and sessions. */
export const EXTRAS: readonly (readonly [name: string, price: string])[] = [
  ['Fitness assessment', '90.00'],
  ['Running analysis', '110.00'],
  ['Nutrition advice', '75.00'],
  ['Body composition scan', '45.00'],
  ['Movement screening', '120.00'],
  ['Home programme', '160.00'],
  ['Half-day workshop', '65.00'],
];

export function addPaymentsSample({ db, clock, clients, staff }: BaseSample) {
  const category_id = db.payment_categories.find({ name: 'Training' })!.id;
  // The values of newPayment come first and details last, so a call can set the type, the status
  // or the trainer.
  const pay = (client_id: string, days: number, amount: string, details: Partial<PaymentRecord> = {}) =>
    db.payments.add({ ...newPayment(`${clock.day(days)} 00:00:00`), client_id, amount, category_id, ...details });
  const charge = (client_id: string, days: number, amount: string, description: string) =>
    addCharge(db, client_id, `${clock.day(days)} 00:00:00`, amount, description, '');

  // Enough for a second page. Every sixth client still owes something.
  for (const [index, { id }] of clients.others.slice(20, 44).entries()) {
    const [name, price] = EXTRAS[index % EXTRAS.length]!;
    // The charge is dated one day before its payment: days -3 and -2 for index 0, back to -49 and
    // -48 for index 23.
    charge(id, -2 * index - 3, price, name);
    // Index 0, 6, 12 and 18 pay half. For index 0, '90.00' becomes '45.00'; toFixed keeps the two
    // decimals that the other amounts have.
    const amount = index % 6 ? price : (Number(price) / 2).toFixed(2);
    const pt_id = (index % 2 ? staff.ines : staff.sam).id;
    pay(id, -2 * index - 2, amount, { type: TYPES[index % 3]!, notes: name, pt_id });
  }

  // One client has a card payment in each state.
  const cardPayer = clients.others[44]!;
  addMethod(db, cardPayer.id, `${cardPayer.first} ${cardPayer.last}`, CARD);
  const byCard = (days: number, amount: string, notes: string, status: PaymentRecord['status'] = '') =>
    pay(cardPayer.id, days, amount, { type: 'stripe', notes, status });
  // The payments lead up to this sum: 120 as a deposit and 80 less the 30 refunded make 170. The
  // second 80 is refunded in full, which leaves the 70 of the last instalment, once failed and
  // once pending.
  charge(cardPayer.id, -20, '240.00', 'Training weekend');
  byCard(-19, '120.00', 'Deposit');
  refundPayment(byCard(-9, '80.00', 'Second instalment'), '30.00', 'Left a day early');
  refundPayment(byCard(-8, '80.00', 'Second instalment'), '80.00', 'Paid twice');
  byCard(-2, '70.00', 'Last instalment', 'failed');
  byCard(-1, '70.00', 'Last instalment', 'pending');
  return { cardPayer };
}
