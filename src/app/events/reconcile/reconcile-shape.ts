import { ReconcileClient, ReconcileData } from '#calendar/data/event.service';
import { Raw, withFlags } from '#core/models/record';
import { toBoolean, toCreditCount, toDecimal, toPhotoUrl } from '#core/models/value-parsers';
import { isSet } from '#core/format/checks';
import { roundMoney } from '#core/format/money';

/** A package or membership that could pay for the place. */
export interface Holding {
  readonly id: string;
  /** HTML. */
  readonly name: string;
  /** How much of it is left. */
  readonly credits: string;
}

/** Who looks, and at what kind of event. */
export interface Viewer {
  readonly isClass: boolean;
  readonly isCancelled: boolean;
  readonly hideBookingPrices: boolean;
  readonly price: (amount: number) => string;
}

export type ReconcileRow = ReturnType<typeof shapeClient>;
export type ReconcileView = ReturnType<typeof shapeReconcile>;

export function shapeReconcile(data: ReconcileData, viewer: Viewer) {
  const clients = Object.values(data.event_clients ?? {}).map((entry) =>
    shapeClient(entry, isSet(data.strict_balance_for_trainers), viewer),
  );
  return {
    ...withFlags(data),
    payment_categories: data.payment_categories ?? {},
    attendance: (data.attendance ?? []).filter((value) => !viewer.isCancelled || value !== 'attended'),
    clients,
    cost: roundMoney(clients.reduce((total, { charged }) => total + charged, 0)),
  };
}

/** A client as the page lists it, with what its form proposes. */
export function shapeClient(record: ReconcileClient, isStrict: boolean, viewer: Viewer) {
  const entry = withFlags(record);
  const [first = '', last = ''] = entry.firstlast.split(' ');
  const chargedCore = toDecimal(entry.charged);
  const missing = roundMoney(chargedCore - entry.client_balance);
  const not_enough_credits_strict = isStrict && missing > 0;

  const isOwn = toBoolean(entry.is_booked);
  const booked_paid = !!entry.booked_paid;
  const booked_package = isOwn && !!entry.client_package_id;
  const booked_membership = isOwn && !!entry.membership_owing_id;
  const held =
    isOwn && booked_paid
      ? { packages: null, memberships: null, client_package_id: '', membership_owing_id: '' }
      : {
          packages: holdings(entry.packages, 'package_name', viewer.isClass),
          memberships: holdings(entry.memberships, 'membership_name', viewer.isClass),
          client_package_id: String(entry.client_package_id || ''),
          membership_owing_id: String(entry.membership_owing_id || ''),
        };

  // A client with only one of the two kinds pays with it, unless something was chosen or the client is reconciled.
  const isOpen = !held.client_package_id && !held.membership_owing_id && !entry.is_reconciled;
  const onlyMembership = isOpen && !held.packages ? held.memberships?.[0]?.id : undefined;
  const onlyPackage = isOpen && !held.memberships ? held.packages?.[0]?.id : undefined;
  const client_package_id = onlyPackage ?? held.client_package_id;
  const membership_owing_id = onlyMembership ?? held.membership_owing_id;
  const charged = onlyPackage || onlyMembership ? 0 : chargedCore;

  const row = {
    ...entry,
    first,
    last,
    photo: toPhotoUrl(entry.photo_filename),
    chargedCore,
    charged,
    chargedDisplay: viewer.price(charged),
    payment_amount: not_enough_credits_strict ? missing : chargedCore,
    payment_type: entry.clientpay_type || 'cash',
    attendance: (entry.is_reconciled && entry.attendance) || 'attended',
    not_enough_credits_strict,
    booked_paid,
    booked_package,
    booked_membership,
    packages: held.packages,
    memberships: held.memberships,
    client_package_id,
    membership_owing_id,
    use_package: booked_package || !!client_package_id,
    use_membership: booked_membership || !!membership_owing_id,
    in_credit: toDecimal(entry.in_credit),
  };
  return { ...row, subText: subTextOf(row, viewer.hideBookingPrices ? '' : row.chargedDisplay) };
}

function holdings(
  records: Readonly<Record<string, Raw>> | readonly Raw[] | null | undefined,
  name: 'package_name' | 'membership_name',
  isClass: boolean,
): readonly Holding[] | null {
  const [count, left] = isClass
    ? (['count_classes', 'count_classes_leave'] as const)
    : (['count_sessions', 'count_sessions_leave'] as const);
  const held = Object.values(records ?? {}).map((record: Raw): Holding => {
    const total = toCreditCount(record[count]);
    const credits = total === -1 ? 'unlimited' : `${toDecimal(record[left])} left from ${total}`;
    return { id: String(record['id']), name: String(record[name]), credits };
  });
  return held.length ? held : null;
}

interface Summary extends Pick<ReconcileClient, 'is_reconciled' | 'reconcile_header_text'> {
  readonly booked_package: boolean;
  readonly booked_membership: boolean;
  readonly booked_paid: boolean;
  readonly packages: readonly Holding[] | null;
  readonly memberships: readonly Holding[] | null;
}

/** The line below the name, as HTML: how the place is paid for, or could be. */
function subTextOf(client: Summary, price: string): string {
  if (client.is_reconciled) return 'Reconciled';
  if (client.reconcile_header_text) return client.reconcile_header_text;
  if (client.booked_package) return 'Package';
  if (client.booked_membership) return 'Membership';
  if (client.booked_paid) return 'Payment';
  if (client.packages && client.memberships) return 'Package + Membership';
  if (client.packages) return 'Package';
  return client.memberships ? 'Membership' : price;
}
