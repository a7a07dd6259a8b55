/*
 * Answers the requests that list, show, save, assign, switch and delete discount codes. A code is
 * one row in discounts, and its tie to a service is a separate row in service_discounts with an
 * is_enabled of its own. Reads count a service as covered when an enabled link exists. Writes that
 * name an existing code resolve it through discountOf first, so a missing or archived code is
 * refused before a link changes. Saving a code rebuilds all its links from the lists in the
 * request.
 */
import { DiscountAction } from '#core/models/services/promo-code';
import { Body, ByTrainer, NO_PERMISSION, Refusal, Room, trainer, when } from '../engine/action';
import type { Db } from '../records/db';
import type { DiscountRecord } from '../records/discounts';
import { byOrder } from '../records/table';
import { dayFrom } from '../rules/dates';
import { entryOf, idsIn } from '../rules/named';
import { discountEntry, OFFER_RIGHTS, OFFER_TYPES, offersOf, saveOrdered } from '../rules/services/offers';
import { flag, int, money, text } from '../rules/texts';

/**
 * The rights of all offer types together, for the writes. Assigning, unassigning and toggling
 * concern one type, so linkFrom checks the right for that type again.
 */
const SELLER = Object.values(OFFER_RIGHTS);

/** The business's discount codes, and the services that they apply to. */
export const discounts: Room = {
  get: {
    [DiscountAction.SERVICES_DISCOUNTS]: [
      when(
        { mode: 'menu_assign_discount' },
        // A code that is switched off for the service is offered again: the editors don't list it any more.
        trainer(({ db, body }) =>
          byOrder(db.discounts)
            .filter(({ id, is_archived }) => !is_archived && !isEnabled(db, id, text(body.service_id)))
            .map(discountEntry),
        ),
      ),
      trainer(({ db, body }) =>
        byOrder(db.discounts)
          .filter(({ is_archived }) => !is_archived || !body.all_items)
          .map(({ business_id, ...row }) => ({
            ...row,
            redeemed: db.discount_uses.where({ discount_id: row.id }).length,
          })),
      ),
    ],
    [DiscountAction.SERVICE_DISCOUNT_DETAIL]: trainer(({ db, body }) => {
      const row = discountOf(db, body.id);
      const { is_active: enable_discount, allow_limit_discount, start_date, end_date } = row;
      // Each type becomes a key with an s added and lists all its offers in order, selected or
      // not. SERVICE_DISCOUNT reads the same keys when it saves.
      const targets = OFFER_TYPES.map((type) => [
        `${type}s`,
        byOrder(offersOf(db, type)).map(({ id }) => ({ id, is_selected: flag(isEnabled(db, row.id, id)) })),
      ]);
      return {
        discount: { ...discountEntry(row), enable_discount, allow_limit_discount, start_date, end_date },
        ...(Object.fromEntries(targets) as object),
      };
    }),
  },

  set: {
    [DiscountAction.SERVICE_DISCOUNT]: trainer(SELLER, ({ db, body }) => {
      // discountFrom runs while the arguments are built, so its refusals come before anything is
      // saved. The id comes from the saved row because a new code has none in the body.
      const { id: discount_id } = saveOrdered(db.discounts, body, discountFrom(db, body), { is_archived: 0 });
      // Links are replaced as a whole: a service left out of the lists loses the code, and a
      // listed one whose link was switched off comes back enabled.
      db.service_discounts.remove({ discount_id });
      for (const service_type of OFFER_TYPES) {
        const ids = idsIn(offersOf(db, service_type), body[`${service_type}s`]);
        for (const service_id of ids)
          db.service_discounts.add({ discount_id, service_id, service_type, is_enabled: 1 });
      }
    }),
    [DiscountAction.ASSIGN_DISCOUNT]: trainer(SELLER, (call) => {
      const link = linkFrom(call);
      if (!link) return;
      // Removing the same link first keeps a single row per code and service, and turns a disabled
      // link on again.
      call.db.service_discounts.remove(link);
      call.db.service_discounts.add({ ...link, is_enabled: 1 });
    }),
    [DiscountAction.UNASSIGN_DISCOUNT]: trainer(SELLER, (call) => {
      const link = linkFrom(call);
      if (link) call.db.service_discounts.remove(link);
    }),
    [DiscountAction.TOGGLE_DISCOUNT]: trainer(SELLER, (call) => {
      const link = linkFrom(call);
      // A template without an id gives no link, so toggling it is refused, while assigning and
      // unassigning just do nothing.
      const row = link && call.db.service_discounts.find(link);
      if (!row) throw new Refusal('This discount is not assigned to the service');
      row.is_enabled = flag(call.body.enable);
    }),
  },

  delete: {
    [DiscountAction.SERVICE_DISCOUNT]: trainer(SELLER, ({ db, body }) => {
      const row = discountOf(db, body.delete_id);
      // The links go whether the code is archived or removed, so no service stays tied to an
      // archived code.
      db.service_discounts.remove({ discount_id: row.id });
      // Past sales still name a code that was used.
      if (db.discount_uses.find({ discount_id: row.id })) row.is_archived = 1;
      else db.discounts.remove({ id: row.id });
    }),
  },
};

/**
 * A disabled link gives the same false as no link. Archiving isn't looked at here, so callers
 * filter on is_archived themselves.
 */
const isEnabled = (db: Db, discount_id: string, service_id: string) =>
  !!db.service_discounts.find({ discount_id, service_id, is_enabled: 1 });

/**
 * Archived codes count as gone, so they can't be shown in detail, edited, assigned or deleted
 * again.
 */
function discountOf(db: Db, id: unknown): DiscountRecord {
  const row = db.discounts.get(id);
  if (!row || row.is_archived) throw new Refusal('This discount no longer exists');
  return row;
}

/** Nothing for a template that is not saved yet: its first save names the discounts. */
function linkFrom({ db, body, may }: ByTrainer) {
  const service_type = OFFER_TYPES.find((type) => type === body.service_type);
  if (!service_type) throw new Refusal('There is no such kind of service');
  if (!may(OFFER_RIGHTS[service_type])) throw new Refusal(NO_PERMISSION);
  const discount_id = discountOf(db, body.discount_id).id;
  // Tested after the code is resolved, so an archived code is refused even for an unsaved
  // template.
  if (!body.service_id) return undefined;
  return { discount_id, service_type, service_id: entryOf(offersOf(db, service_type), body.service_id).id };
}

function discountFrom(db: Db, body: Body): Partial<DiscountRecord> {
  const known = body.id ? discountOf(db, body.id) : undefined;
  const promocode = text(body.promocode);
  const amount = Number(money(body.discount));
  const type = body.type === 'amount' ? 'amount' : 'percent';
  // Without a date limit the array is empty and both dates take their defaults, which clears dates
  // saved earlier.
  const [start_date = '', end_date = ''] = flag(body.allow_limit_date)
    ? [body.discount_start_date, body.discount_end_date].map(dayFrom)
    : [];
  // An amount of 0 or one that isn't a number counts as missing.
  if (!promocode || !amount) throw new Refusal('Please enter a code and a discount');
  if (type === 'percent' && amount > 100) throw new Refusal('A discount cannot be more than 100%');
  // Equal dates pass, so a discount may start and end on the same day.
  if (end_date < start_date) throw new Refusal('End date must be greater than start date');
  const isTaken = (row: DiscountRecord) => !row.is_archived && row.promocode.toLowerCase() === promocode.toLowerCase();
  // Case is ignored, so Spring and SPRING clash, but an archived code's name can be used again.
  // Leaving out known lets an edit keep its own code; this needs find and get to hand out the same
  // row object.
  if (db.discounts.find((row) => row !== known && isTaken(row))) throw new Refusal('This discount code already exists');
  // In allow_limit_discount 0 means no limit. With the limit switched on the number is at least 1,
  // so a request for 0 or -2 is stored as 1.
  return {
    promocode,
    discount: String(amount),
    type,
    start_date,
    end_date,
    is_active: flag(body.enable_discount),
    allow_limit_discount: flag(body.limit_discount_per_user) ? Math.max(1, int(body.allow_limit_discount)) : 0,
  };
}
