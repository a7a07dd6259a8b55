import { newPayment, PaymentRecord } from '../../records/finances';
import { addCharge, refundPayment } from '../../rules/payments/payments';
import type { BaseSample } from '../base';
import { addMethod, CARD } from '../payment-methods';

const TYPES = ['cash', 'eftpos', 'bank_transfer'];

export function addPaymentsSample({ db, clock, clients, staff }: BaseSample) {
  const category_id = db.payment_categories.find({ name: 'Training' })!.id;
  const pay = (client_id: string, days: number, amount: string, details: Partial<PaymentRecord> = {}) =>
    db.payments.add({ ...newPayment(`${clock.day(days)} 00:00:00`), client_id, amount, category_id, ...details });
  const charge = (client_id: string, days: number, amount: string, description: string) =>
    addCharge(db, client_id, `${clock.day(days)} 00:00:00`, amount, description, '');

  // Enough for a second page. Every sixth client still owes something.
  for (const [index, { id }] of clients.others.slice(20, 44).entries()) {
    charge(id, -2 * index - 3, '90.00', 'Fitness assessment');
    pay(id, -2 * index - 2, index % 6 ? '90.00' : '45.50', { type: TYPES[index % 3]!, pt_id: staff.tom.id });
  }

  // One client has a card payment in each state.
  const cardPayer = clients.others[44]!;
  addMethod(db, cardPayer.id, `${cardPayer.first} ${cardPayer.last}`, CARD);
  const byCard = (days: number, amount: string, notes: string, status: PaymentRecord['status'] = '') =>
    pay(cardPayer.id, days, amount, { type: 'stripe', notes, status });
  charge(cardPayer.id, -20, '240.00', 'Training weekend');
  byCard(-19, '120.00', 'Deposit');
  refundPayment(byCard(-9, '80.00', 'Second instalment'), '30.00', 'Left a day early');
  refundPayment(byCard(-8, '80.00', 'Second instalment'), '80.00', 'Paid twice');
  byCard(-2, '70.00', 'Last instalment', 'failed');
  byCard(-1, '70.00', 'Last instalment', 'pending');
  return { cardPayer };
}
