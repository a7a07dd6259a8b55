import { Refusal } from '../../engine/action';
import type { BookingRule, EventRecord } from '../../records/calendar';
import type { ClientMembershipRecord, ClientPackageRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';
import { Occasion, usableHoldings } from '../services/holdings';
import { balanceOf, cents } from '../payments/money';
import { FREE, Means, priceOf } from '../payments/settlement';
import { chargeStoredMethod, storedMethod } from '../payments/stored-methods';
import { text } from '../texts';

/** What a client may book: a class, or a session that is made with the booking. */
export interface Offer extends Occasion, BookingRule {
  readonly price: string;
}

export const offerOf = (event: EventRecord): Offer => ({ ...event, price: priceOf(event) });

/** How one client may pay for one booking. */
export interface Terms {
  /** The offer's own rule, "" when the business's is in force. */
  readonly own: string;
  readonly general: string;
  readonly isFree: boolean;
  readonly isPaymentOptional: boolean;
  readonly packages: readonly ClientPackageRecord[];
  readonly memberships: readonly ClientMembershipRecord[];
  readonly isCardAllowed: boolean;
  readonly isPaypalAllowed: boolean;
  readonly isCovered: boolean;
}

const NO_RULE = ['', 'none', 'Default'];

export function termsFor(db: Db, client: ClientRecord, offer: Offer): Terms {
  const business = db.businesses.get(client.business_id)!;
  const settings = business.client_area_settings;
  const own = NO_RULE.includes(offer.restrict_booking_opts) ? '' : offer.restrict_booking_opts;
  const general: string = offer.is_class ? settings.signup_class_pay_options : settings.signup_session_pay_options;
  const rule = own || general;

  const isPaymentOnly = rule === 'payment_only';
  const { packages, memberships } = usableHoldings(db, client.id, offer);
  const isMoneyTaken = rule !== 'package_membership';
  const price = cents(offer.price);
  return {
    own,
    general,
    isFree:
      ['no_payment_free', 'immediately'].includes(rule) ||
      (rule === 'force_credits_free_before_start' && !hasStarted(db, client.id, offer.date)),
    isPaymentOptional: rule === 'optional_payment',
    packages: isPaymentOnly ? [] : packages.filter(({ package_id }) => isTicked(offer, 'packages', package_id)),
    memberships: isPaymentOnly
      ? []
      : memberships.filter(({ membership_id }) => isTicked(offer, 'memberships', membership_id)),
    isCardAllowed:
      isMoneyTaken &&
      !!business.payment_gateway &&
      business.payment_gateway !== 'paysmart' &&
      !isOnceOffByPaypal(db, client) &&
      // Only the main account of a family can add a card.
      (!client.parent_family_account_id || !!storedMethod(db, client.id)),
    isPaypalAllowed: isMoneyTaken && isPaypalOpen(db, client),
    isCovered: isMoneyTaken && price > 0 && -balanceOf(db, client.id) >= price,
  };
}

const isPaypalConnected = (db: Db): boolean =>
  !!db.gateway_settings.find({ gateway: 'paypal', is_allowed: 1, is_connected: 1 });

/** A family member pays with the card of the main account. */
export const isPaypalOpen = (db: Db, { parent_family_account_id }: ClientRecord): boolean =>
  !parent_family_account_id && isPaypalConnected(db);

/** The business takes payments for single things through PayPal alone. */
export function isOnceOffByPaypal(db: Db, client: ClientRecord): boolean {
  const { client_area_settings: settings } = db.businesses.get(client.business_id)!;
  return settings.clientpay_onceoff_allowed === 'paypal' && isPaypalConnected(db);
}

/** A rule that names packages or memberships takes no others; one that names none takes them all. */
function isTicked(offer: BookingRule, kind: 'packages' | 'memberships', id: string): boolean {
  const { restrict_booking_package_ids: packages, restrict_booking_membership_ids: memberships } = offer;
  const isNaming = isRestricted(offer) && packages.length + memberships.length > 0;
  return !isNaming || { packages, memberships }[kind].includes(id);
}

export const isRestricted = ({ restrict_booking_opts }: BookingRule): boolean =>
  ['package_membership', 'payment_or_package_membership'].includes(restrict_booking_opts);

/** Whether the client has held anything before, up to that day. */
const hasStarted = (db: Db, client_id: string, date: string): boolean =>
  !!db.client_packages.find((row) => row.client_id === client_id && row.created <= date) ||
  !!db.client_memberships.find((row) => row.client_id === client_id && row.start_date <= date);

/**
 * What the client has chosen to pay with, as far as the terms allow it. Takes the money when it is a card; who has none
 * pays from funds in credit that cover the booking.
 */
export function meansChosen(
  db: Db,
  client: ClientRecord,
  { price }: Offer,
  terms: Terms,
  choice: Readonly<Record<string, unknown>>,
): Means {
  const [packageId, membershipId] = [text(choice.client_package_id), text(choice.membership_owing_id)];
  switch (choice.mode) {
    case 'deduct_package':
      if (terms.packages.some(({ id }) => id === packageId)) return { by: 'package', id: packageId };
      throw new Refusal('This package has no credit for this booking');
    case 'deduct_membership': {
      const id = db.periods.get(membershipId)?.of_id ?? membershipId;
      if (terms.memberships.some((membership) => membership.id === id)) return { by: 'membership', id };
      throw new Refusal('This membership has no credit for this booking');
    }
    case 'pay_with_incredit':
      if (terms.isCovered) return { by: 'incredit', amount: price };
      throw new Refusal('Your credit does not cover this booking');
    case 'pay_with_card':
      if (!terms.isCardAllowed) throw new Refusal('Payments are not possible here');
      if (terms.isCovered && !storedMethod(db, client.id)) return { by: 'incredit', amount: price };
      return { by: 'payment', amount: price, payment: { type: chargeStoredMethod(db, client.id) } };
    default:
      if (terms.isFree || terms.isPaymentOptional) return FREE;
      throw new Refusal('Select a payment option or buy a package/membership');
  }
}

/** What a client who has not been asked pays with: a credit first, money on the account next, the card last. */
export function meansAtHand(db: Db, client: ClientRecord, offer: Offer): Means | undefined {
  const terms = termsFor(db, client, offer);
  const [held, membership] = [terms.packages[0], terms.memberships[0]];
  if (terms.isFree) return FREE;
  if (held) return { by: 'package', id: held.id };
  if (membership) return { by: 'membership', id: membership.id };
  if (terms.isCovered) return { by: 'incredit', amount: offer.price };
  if (terms.isPaymentOptional) return FREE;
  if (!terms.isCardAllowed || !storedMethod(db, client.id)) return undefined;
  try {
    return { by: 'payment', amount: offer.price, payment: { type: chargeStoredMethod(db, client.id) } };
  } catch (reason) {
    if (reason instanceof Refusal) return undefined;
    throw reason;
  }
}
