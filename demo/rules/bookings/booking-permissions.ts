/*
 * Builds the answers that tell a signed-in client whether and how something can be booked.
 * bookingPermissions takes the terms from termsFor and reshapes them into flags, labels and lists;
 * classPermissions starts from that result and adds what depends on the calendar event, such as
 * places, closing times and the waiting list. Both describe the situation for a screen. The
 * booking itself is checked again by checkClass and meansChosen, so a change of rules has to be
 * made there as well.
 */
import type { ByClient } from '../../engine/action';
import type { EventRecord } from '../../records/calendar';
import { isRestricted, meansAtHand, Offer, offerOf, Terms, termsFor } from './booking-terms';
import { whyClosed } from './booking-times';
import { mayWait } from '../calendar/event-answers';
import { bookingOf, isLateCancelled, isWaiting, placesLeft } from '../calendar/events';
import { membershipLabel, packageLabel } from '../services/holdings';
import { priceText } from '../payments/money';
import { restrictedNames, restrictionsAnswer } from './restrictions';
import { storedMethod } from '../payments/stored-methods';
import { escape } from '../texts';

/**
 * Display names by payment_gateway; the combined gateway shows as Stripe, and a key that is not
 * listed gives "" in paymentSetUp.
 */
const GATEWAY_NAMES: Readonly<Record<string, string>> = {
  stripe: 'Stripe',
  gocardless: 'GoCardless',
  stripe_and_gocardless: 'Stripe',
  ezidebit: 'Ezidebit',
  debitsuccess: 'Debitsuccess',
  paysmart: 'Paysmart',
};

/** How the signed-in client may book this: the record behind every booking screen. */
export function bookingPermissions(call: ByClient, offer: Offer) {
  const { db, business, user } = call;
  const settings = business.client_area_settings;
  const terms = termsFor(db, user, offer);
  const { own, general, isFree, packages, memberships } = terms;
  const hasMethod = !!storedMethod(db, user.id);
  // Goes by the setting alone, whereas isOnceOffByPaypal, which termsFor uses, also wants PayPal
  // to be connected.
  const isOnceOffElsewhere = settings.clientpay_onceoff_allowed === 'paypal' || business.payment_gateway === 'paysmart';
  // Both lists are already narrowed to what this offer accepts, so a client may hold a package and
  // still count as having no credits.
  const hasCredits = packages.length + memberships.length > 0;
  // A family member is never asked to add a card: for them isCardAllowed needs a stored method,
  // which the second condition rules out.
  const mayAddMethod = terms.isCardAllowed && !hasMethod && !isOnceOffElsewhere;
  // An offer's own rule goes before the general one of the business. With no own rule and a
  // general "payment_only", termsFor empties both lists, so payment_only and no_credits are true,
  // the store is hidden and the title is "Pay online".
  return {
    is_class: !!offer.is_class,
    event_cost: Number(offer.price),
    free_booking: isFree,
    global_event_pay_options: ruleInForce(terms),
    event_pay_options: own || (general === 'immediately' ? general : ''),
    restriction: offer.restrict_booking_opts,
    restrict_booking_opts: offer.restrict_booking_opts,
    disallow_bookings: !!offer.is_class && general === 'disallow_bookings',
    no_credits: !hasCredits,
    payment_only: (own || general) === 'payment_only',
    exist_way_of_payment: hasMethod || terms.isCovered,
    allow_paymethod_add: mayAddMethod,
    is_client_pay_allowed: terms.isCardAllowed,
    in_credit_pay: terms.isCovered,
    specific_payment_for_online_package_purchases: isOnceOffElsewhere,
    browse_purchase_pack_memb:
      settings.mywebsite_show_clients_store && !user.parent_family_account_id && (own || general) !== 'payment_only',
    title_booking_form: hasCredits ? 'Use your credits or pay online' : 'Pay online',
    restricted_services_text: isRestricted(offer) && !hasCredits ? { message: restrictedText(call, offer) } : '',
    way_payment: {
      allow_payment: terms.isCardAllowed,
      allow_in_credit: terms.isCovered,
      allow_package: packages.length > 0,
      allow_membership: memberships.length > 0,
    },
    payment: paymentSetUp(call, terms, mayAddMethod),
    packages: packages.map((held) => ({ id: held.id, package_name_f: packageLabel(db, held, offer) })),
    memberships: {
      list_of_client_memberships: memberships.map((held) => ({
        id: held.id,
        membership_name_f: membershipLabel(db, held, offer),
      })),
    },
    restrictions_data: restrictionsAnswer(call, offer),
  };
}

/** The same for a class on the calendar, which may be full, closed or booked already. */
export function classPermissions(call: ByClient, event: EventRecord) {
  const { db, clock, business, user } = call;
  const settings = business.client_area_settings;
  const offer = offerOf(event);
  const permissions = bookingPermissions(call, offer);
  const booking = bookingOf(db, event.id, user.id);
  // A late cancellation leaves its booking on record, but the client counts as not booked and may
  // book again.
  const isBooked = !!booking && !isLateCancelled(booking);
  const places = placesLeft(db, event);
  // The client's own booking counts towards the daily limit. With a limit of 1, a booked class is
  // itself reported as closed, which is why the answer below combines isClosed with !isBooked.
  const isClosed = !!whyClosed(db, clock, settings, event, user.id);
  // Someone who has a place does not see the class as full, even with 0 places left.
  const isFull = !places && !isBooked;
  const isQueued = isWaiting(db, event, user.id);
  // isFull already rules out clients who are booked, so joining the list is for those without a
  // place, while booking is still open.
  const mayJoin = isFull && !isClosed && !isQueued && mayWait(call, event);
  // places is Infinity for a class without a limit, hence the separate title; 1 gives "1 space
  // left" and 0 gives "0 spaces left".
  return {
    ...permissions,
    booking_unavailable_due_times: isClosed && !isBooked,
    is_full_class: isFull,
    already_booked: isBooked,
    waiting_list_join_enabled: mayJoin,
    waiting_list_join_confirmation_condition: mayJoin ? priceOfMoving(call, offer) : '',
    class_details: {
      enable_class_booking: settings.enable_class_booking && !!event.class_enable_booking,
      is_event_blocked_to_book: isClosed && !isBooked,
      is_full_class: isFull,
      disable_waiting_list: settings.disable_waiting_list,
      waiting_list_join_enabled: mayJoin,
      waiting_list_joined: isQueued,
      display_class_left_spaces: settings.display_class_left_spaces,
      left_spaces_title:
        places === Infinity ? 'Unlimited spaces' : `${places} ${places === 1 ? 'space' : 'spaces'} left`,
      hide_schedule_rate: settings.hide_schedule_rate,
      specific_payment_for_online_package_purchases: permissions.specific_payment_for_online_package_purchases,
    },
  };
}

/** For a free event, the rule of the business stays in force. */
function ruleInForce({ own, general }: Terms): string {
  // own is "" for the values that termsFor treats as no rule, such as "Default".
  if (!own || own === 'no_payment_free') return general;
  return own === 'payment_or_package_membership' ? 'force_payments' : own;
}

function paymentSetUp({ db, business, user }: ByClient, { isPaypalAllowed }: Terms, mayAddMethod: boolean) {
  const method = storedMethod(db, user.id);
  const isBankOnly = ['gocardless', 'paysmart'].includes(business.payment_gateway);
  // A stored method decides the wording, and the gateway matters when there is none. With
  // gocardless and nothing stored this is "bank account"; with a stored card it is "card". The
  // combined gateway is not bank-only, so it starts with "card".
  const name = (method ? method.kind !== 'card' : isBankOnly) ? 'bank account' : 'card';
  // The Stripe verification flag is looked up in payment_methods directly, not taken from the
  // method found above.
  return {
    gateway_name: GATEWAY_NAMES[business.payment_gateway] ?? '',
    payment_gateway: business.payment_gateway,
    pay_method_name: name,
    suffix_for_label_pay_with_card: method ? `ending ${method.last_digits}` : '',
    has_pay_method_connected: !!method,
    need_stripe_js_verification: !!db.payment_methods.find({ client_id: user.id, need_stripe_js_verification: 1 }),
    pay_button_title: mayAddMethod ? `Add a ${name}` : '',
    paypalform: isPaypalAllowed,
  };
}

function restrictedText({ db }: ByClient, offer: Offer): string {
  // Names are escaped one by one because the sentence around them contains markup.
  const names = restrictedNames(db, offer).map(escape).join(', ');
  const services = names ? `one of these: <b>${names}</b>` : 'a package or membership';
  const isPaymentToo = offer.restrict_booking_opts === 'payment_or_package_membership';
  // With no names and "payment_or_package_membership" this reads "This booking takes a payment or
  // a package or membership."
  return `This booking takes ${isPaymentToo ? 'a payment or ' : ''}${services}.`;
}

/** What it will cost the client to move up from the waiting list. */
function priceOfMoving({ db, business, user }: ByClient, offer: Offer): string {
  const means = meansAtHand(db, user, offer);
  // meansAtHand gives undefined when no credit, funds or usable card would pay for the place.
  if (!means) return 'You will need a way to pay by then.';
  // Packages and memberships are told apart from money by their id; "by" supplies the word for the
  // sentence.
  if ('id' in means) return `One credit of your ${means.by} will be used.`;
  // Funds in credit and card payments share this wording, and an amount of zero gives no message.
  return Number(means.amount) ? `You will be charged ${priceText(business, means.amount)}.` : '';
}
