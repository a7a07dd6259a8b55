import { roundMoney } from '#core/format/money';
import type { ReconcileRow, ReconcileView } from './reconcile-shape';

export const ATTENDED = 'attended';
const CASH = 'cash';

/** The two kinds of credit that a place can be paid with, and where they stand in a client's record. */
export const HOLDINGS = {
  package: {
    key: 'package',
    label: 'Package',
    list: 'packages',
    id: 'client_package_id',
    booked: 'booked_package',
    note: 'Client chose to deduct from package',
  },
  membership: {
    key: 'membership',
    label: 'Membership',
    list: 'memberships',
    id: 'membership_owing_id',
    booked: 'booked_membership',
    note: 'Client chose to deduct from membership',
  },
} as const;

export type Kind = keyof typeof HOLDINGS;

/** What a trainer settles for one client. */
export interface ReconcileForm {
  readonly attendance: string;
  /** "Still charge": who did not come pays all the same. */
  readonly noCharge: boolean;
  readonly charged: number | null;
  /** Takes a credit in place of the charge. */
  readonly deduct: Kind | null;
  readonly client_package_id: string;
  readonly membership_owing_id: string;
  readonly newPayment: boolean;
  readonly payment_amount: number | null;
  readonly paymentDate: string;
  readonly payment_type: string;
  readonly category_id: string;
  /** Without a value the service decides. */
  readonly email_receipt: boolean | undefined;
}

export function openForm(
  client: ReconcileRow,
  { payment_category_id_from_teplate, payment_categories }: ReconcileView,
  isCancelled: boolean,
  today: string,
): ReconcileForm {
  const { charged, client_package_id, membership_owing_id, payment_amount, payment_type } = client;
  const attendance = isCancelled ? 'cancelled' : client.checkin_attendance || ATTENDED;
  return {
    attendance,
    noCharge: attendance !== ATTENDED,
    charged,
    deduct: client_package_id ? 'package' : membership_owing_id ? 'membership' : null,
    client_package_id,
    membership_owing_id,
    newPayment: false,
    payment_amount,
    paymentDate: today,
    payment_type,
    category_id: payment_category_id_from_teplate || Object.keys(payment_categories)[0] || '',
    email_receipt: (client.email_receipt ?? null) === null ? undefined : !!client.email_receipt,
  };
}

/** The form after the trainer has changed one thing in it, with all that follows from it. */
export function changeForm(
  form: ReconcileForm,
  change: Partial<ReconcileForm>,
  client: ReconcileRow,
  today: string,
): ReconcileForm {
  const next = { ...form, ...change };
  if (change.attendance !== undefined || change.noCharge) {
    const booked = client.booked_package ? 'package' : client.booked_membership ? 'membership' : next.deduct;
    return { ...next, noCharge: true, charged: client.chargedCore, deduct: booked };
  }
  if (change.noCharge === false) return { ...next, charged: 0, deduct: null };
  if (change.deduct) {
    const { id, list } = HOLDINGS[change.deduct];
    const chosen = { [id]: next[id] || (client[list]?.[0]?.id ?? '') };
    return { ...next, ...chosen, noCharge: true, charged: 0, newPayment: false };
  }
  if (change.deduct === null) return { ...next, charged: client.chargedCore, newPayment: false };
  // Typing an amount means that the client is charged.
  if (change.charged) return { ...next, noCharge: true };
  return change.payment_type && isByStored(next, client) ? { ...next, paymentDate: today } : next;
}

/** The payment is taken from the client's stored card or bank account. */
export const isByStored = ({ payment_type }: ReconcileForm, { clientpay_type }: ReconcileRow) =>
  !!payment_type && payment_type === clientpay_type;

/** The first type that is not the stored method. */
export const otherType = ({ client_payment_types, clientpay_type }: ReconcileRow) =>
  Object.keys(client_payment_types ?? {}).find((type) => type !== clientpay_type) ?? CASH;

/** By their keys, as HTML. The presets are always among them, though the server may not list them. */
export const paymentTypes = ({
  client_payment_types,
  clientpay_type,
  clientpay_text_type,
}: ReconcileRow): Readonly<Record<string, string>> => ({
  [CASH]: 'Cash',
  ...(clientpay_type && { [clientpay_type]: clientpay_text_type || clientpay_type }),
  ...client_payment_types,
  stripe: 'Card (Stripe)',
});

/** No payment is recorded where a credit is deducted. */
export const isPaying = ({ newPayment, deduct }: ReconcileForm) => newPayment && !deduct;

/** Some businesses don't let their staff leave a client in debt. */
export const isShortOfCredit = (client: ReconcileRow, charged: number | null = client.charged) =>
  !client.booked_paid &&
  !!client.trainers_enable_reconcile_strict_credits &&
  (charged ?? 0) > 0 &&
  client.client_balance < (charged ?? 0);

/** What the service is told. */
export function reconcileParams(form: ReconcileForm, client: ReconcileRow, event_cost: number) {
  const id = form.deduct && HOLDINGS[form.deduct].id;
  return {
    cid: client.id,
    eid: client.event_id,
    reconcile_attendance: form.attendance,
    amount: roundMoney(form.charged ?? 0),
    event_cost,
    ...(form.email_receipt !== undefined && { email_receipt: form.email_receipt }),
    ...(id && form[id] && { [id]: form[id] }),
    ...(form.attendance !== ATTENDED && !form.noCharge && { nocharge: 1 }),
    ...(isPaying(form) && {
      'new-payment': 1,
      payment_amount: roundMoney(form.payment_amount ?? 0),
      payment_date_f: form.paymentDate,
      type: form.payment_type,
      category_id: form.category_id,
    }),
  };
}

export type ReconcileParams = ReturnType<typeof reconcileParams>;
