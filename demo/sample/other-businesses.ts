/*
 * Sets up the businesses around the main one, so that behaviour tied to a country or a gateway has
 * somewhere to show. `addOtherBusinesses` walks through `NEIGHBOURS`, connects the gateways of
 * each, and adds an owner and clients whose stored methods come from `PAYING`. Both tables are
 * keyed by web address. Afterwards some people get a second account under the same email address
 * in another business. One `hash` is handed on for every person added here.
 */
import type { Clock } from '../engine/clock';
import type { PaymentGatewayId } from '../records/business';
import { Db, recordsOf } from '../records/db';
import { PERMISSIONS } from '../records/people';
import { addBusiness, addTrainer } from '../rules/accounts/businesses';
import { addClient } from '../rules/clients/clients';
import { ACH, addMethod, BANK, CARD, Method } from './payment-methods';

const [AUSTRALIA, UK, USA, NEW_ZEALAND, IRELAND] = ['36', '826', '840', '554', '372'] as const;

/** In these businesses, a client's email address begins with the case that the client stands for. */
const CLIENTS = {
  paid: 'Paige Adams',
  new: 'Neil Ward',
  verified: 'Vera Stone',
  unverified: 'Una Price',
  pending: 'Penny Walsh',
  bank: 'Bram Fisher',
  regular: 'Reggie Palmer',
  member: 'Mel Carver',
};
export type Part = keyof typeof CLIENTS;

export function addNeighbour(db: Db, clock: Clock, hash: string, part: Part, webaddr: string, ...methods: Method[]) {
  const [first, last] = CLIENTS[part].split(' ');
  const client = addClient(db, clock, { first, last, email: `${part}@${webaddr}.example` }, hash);
  methods.forEach((method, index) => addMethod(db, client.id, CLIENTS[part], { is_default: index ? 0 : 1, ...method }));
  return client;
}

/** Businesses for what depends on the country and the gateway. The first client of each has a stored payment method. */
const NEIGHBOURS: Readonly<
  Record<string, [name: string, country_id: string, gateway: PaymentGatewayId, owner: string]>
> = {
  harbour: ['Harbour Cycling', AUSTRALIA, '', 'Hanna Lindt'],
  lakeside: ['Lakeside Fitness', USA, 'stripe', 'Logan Pierce'],
  westgate: ['Westgate Strength', UK, 'gocardless', 'Wesley Grant'],
  bridge: ['Bridge Pilates', UK, 'stripe_and_gocardless', 'Bridget Moore'],
  dunes: ['Dunes Bootcamp', AUSTRALIA, 'ezidebit', 'Duncan Hale'],
  ferny: ['Ferny Yoga', NEW_ZEALAND, 'debitsuccess', 'Fern Aldous'],
  orchard: ['Orchard Gym', AUSTRALIA, 'paysmart', 'Oriana Quinn'],
  wattle: ['Wattle Rowing', AUSTRALIA, 'gocardless', 'Walter Simms'],
  kauri: ['Kauri Climbing', NEW_ZEALAND, 'gocardless', 'Kahu Wiremu'],
  liffey: ['Liffey Boxing', IRELAND, 'gocardless', 'Liam Doran'],
};

/**
 * Stored methods by web address and part. No business lists `new`, so that client has no method,
 * and `harbour` has no entry at all. A part added here also creates its client.
 */
const PAYING: Readonly<Record<string, Readonly<Partial<Record<Part, Method>>>>> = {
  lakeside: {
    paid: { ...CARD, gateway: 'stripe' },
    verified: { ...ACH, gateway: 'stripe' },
    unverified: { ...ACH, gateway: 'stripe', need_stripe_js_verification: 1 },
  },
  westgate: {
    paid: { ...BANK, gateway: 'gocardless', mandate_status: 'active' },
    pending: { ...BANK, gateway: 'gocardless', mandate_status: 'pending_submission' },
  },
  bridge: {
    paid: { ...CARD, gateway: 'stripe' },
    bank: { ...BANK, gateway: 'gocardless', mandate_status: 'active' },
  },
  dunes: { paid: { ...CARD, gateway: 'ezidebit' }, bank: { ...BANK, gateway: 'ezidebit' } },
  ferny: { paid: { ...CARD, gateway: 'debitsuccess' } },
  orchard: { paid: { ...BANK, gateway: 'paysmart' } },
  wattle: { paid: { ...BANK, gateway: 'gocardless', mandate_status: 'active' } },
  kauri: { paid: { ...BANK, gateway: 'gocardless', mandate_status: 'active' } },
  liffey: { paid: { ...BANK, gateway: 'gocardless', mandate_status: 'active' } },
};

export function addOtherBusinesses(all: Db, clock: Clock, hash: string) {
  const added = Object.entries(NEIGHBOURS).map(([webaddr, [business_name, country_id, payment_gateway, owner]]) => {
    const business = addBusiness(all, {
      business_name,
      webaddr,
      country_id,
      payment_gateway,
      billing_plan: 'Solo plan',
    });
    // Records added through `db` need no `business_id`, unlike those added through `all`.
    const db = recordsOf(all, business.id);
    // The combined gateway becomes two separate settings, and a blank one falls back to 'paypal'.
    const connected =
      payment_gateway === 'stripe_and_gocardless' ? ['stripe', 'gocardless'] : [payment_gateway || 'paypal'];
    for (const gateway of connected as PaymentGatewayId[]) {
      db.gateway_settings.add({ gateway, is_allowed: 1, is_connected: 1, options: {} });
    }
    addOwner(db, clock, hash, owner, `owner@${webaddr}.example`);
    const methods = PAYING[webaddr] ?? {};
    // Every business gets `paid` and `new`; the set drops the repeated `paid` and keeps first
    // positions. For westgate this gives paid, new, pending.
    for (const part of new Set(['paid', 'new', ...Object.keys(methods)] as Part[])) {
      const method = methods[part];
      addNeighbour(db, clock, hash, part, webaddr, ...(method ? [method] : []));
    }
    return business;
  });
  // Relies on `harbour` being the first key of `NEIGHBOURS`; another entry put before it would
  // receive these changes instead.
  const harbour = added[0]!;
  harbour.client_area_settings.clientpay_onceoff_allowed = 'paypal';
  addSecondAccounts(all, clock, hash, harbour.id);
  return { harbour };
}

/** People of Northside Studio who are something else elsewhere. */
function addSecondAccounts(all: Db, clock: Clock, hash: string, harbour_id: string): void {
  const harbour = recordsOf(all, harbour_id);
  addClient(harbour, clock, { first: 'Kim', last: 'Lowe', email: 'kim@northside.example' }, hash);
  addClient(harbour, clock, { first: 'Sam', last: 'Idris', email: 'sam@northside.example' }, hash);
  addTrainer(
    harbour,
    clock,
    {
      first_name: 'Lou',
      last_name: 'Berg',
      email: 'lou@northside.example',
      permissions: ['LOGIN', 'IS_TRAINER', 'CLIENTS'],
    },
    hash,
  );
  // Each name becomes its web address, 'Noor Yoga' giving 'nooryoga', and both get the same owner
  // address. The two are linked after the loop because each needs the other's id, and they are
  // given one and the same array.
  const [running, yoga] = ['Noor Running', 'Noor Yoga'].map((business_name) => {
    const webaddr = business_name.replace(' ', '').toLowerCase();
    const business = addBusiness(all, { business_name, webaddr, country_id: AUSTRALIA, billing_plan: 'Solo plan' });
    addOwner(recordsOf(all, business.id), clock, hash, 'Pat Noor', 'pat@northside.example');
    return business;
  });
  // A client who signs up with either of them first chooses between the two.
  running!.related_business_ids = yoga!.related_business_ids = [running!.id, yoga!.id];
}

/**
 * Expects a name of two words. An owner gets the full `PERMISSIONS`, whereas Lou above gets three.
 */
function addOwner(db: Db, clock: Clock, hash: string, name: string, email: string): void {
  const [first_name, last_name] = name.split(' ') as [string, string];
  addTrainer(db, clock, { first_name, last_name, email, is_owner: 1, permissions: PERMISSIONS }, hash);
}
