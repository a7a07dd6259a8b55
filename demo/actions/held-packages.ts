/*
 * Lets trainers see and manage the packages and products that clients hold, and lets both sides
 * read how a package's credits were used. Package changes run through `manage`, which picks the
 * request by its mode and has `packageIn` check that the package is in the right list before the
 * change is made. Active packages can be edited, cancelled or set to renew; those in the history
 * can be restored or deleted. Credits are kept in two counters, one for sessions and one for
 * classes. `catchUpPackages` is handed over as the room's catch-up step.
 */
import { Package } from '#core/models/services/package';
import { Product } from '#core/models/services/product';
import { Body, ByTrainer, Refusal, Room, trainer, trainerOrClient, when } from '../engine/action';
import type { ClientPackageRecord } from '../records/client-services';
import type { Db } from '../records/db';
import { dayFrom } from '../rules/dates';
import { entryOf } from '../rules/named';
import { storedMethod } from '../rules/payments/stored-methods';
import { catchUpPackages, creditCount, creditUses, familyIds, useText } from '../rules/services/held-packages';
import { clientPackageAnswer, clientProductAnswer } from '../rules/services/holdings';
import { flag, idOrNone, text } from '../rules/texts';

export const SEE_HOLDINGS = ['CLIENTS', '!HIDE_CLIENT_SERVICES'] as const;
export const CHANGE_HOLDINGS = 'CLIENTS_PACKAGES_MEMBERSHIPS';

/**
 * Decides which of the two credit counters a request is about: classes if it matches, sessions
 * otherwise.
 */
export const isClassKind = (body: Body) => flag(body.event_type === Package.EVENT_CLASSES_TYPE);

/**
 * The history is not a stored type: it holds every package whose `type` is anything but 'active'.
 */
type List = 'active' | 'history';

/**
 * Guards each change by list. A cancelled package asked for as 'active' compares false with true
 * and is refused; one marked as deleted is refused for both lists.
 */
function packageIn(list: List, db: Db, id: unknown): ClientPackageRecord {
  const held = entryOf(db.client_packages, id);
  if (held.deleted || (held.type === 'active') !== (list === 'active'))
    throw new Refusal(`This package is not in the ${list} list`);
  return held;
}

/**
 * Builds one entry of the management request. The `void` drops what `change` returns, so the
 * records that some of the changes get back from `Object.assign` are not sent as an answer.
 */
const manage = (mode: string, list: List, change: (held: ClientPackageRecord, call: ByTrainer) => void) =>
  when(
    { mode },
    trainer(CHANGE_HOLDINGS, (call) => void change(packageIn(list, call.db, call.body.package_client_id), call)),
  );

/**
 * The day must be later than today; today itself is refused.
 */
function expiryFrom(value: unknown, today: string): string {
  const day = dayFrom(value);
  if (day <= today) throw new Refusal('The expiry date must lie in the future');
  return day;
}

/** The packages and products that a client holds. */
export const heldPackages: Room = {
  get: {
    [Package.CLIENT_REQUEST]: trainer(...SEE_HOLDINGS, ({ db, body, clientFor }) =>
      db.client_packages
        .where({ client_id: clientFor(body.client_id).id, deleted: 0 })
        .filter(({ type }) => (type === 'active') === (body.mode === Package.ACTIVE_MODE))
        .map((held) => clientPackageAnswer(db, held)),
    ),
    [Package.GET_SCHEDULE_DATA_REQUEST]: trainerOrClient(({ db, body }) => {
      const { id, client_id } = entryOf(db.client_packages, body.package_client_id);
      // The body chooses between class and session uses of this one package. They are answered as
      // an object numbered from 1, each value a list with a single text.
      const uses = creditUses(db, { client_package_id: id }, isClassKind(body));
      return Object.fromEntries(uses.map((use, index) => [index + 1, [useText(db, use, client_id)]]));
    }),
    [Product.CLIENT_REQUEST]: trainer(...SEE_HOLDINGS, ({ db, body, clientFor }) =>
      db.client_products
        .where({ client_id: clientFor(body.client_id).id })
        .map((held) => clientProductAnswer(db, held)),
    ),
  },
  set: {
    [Package.MANAGEMENT_REQUEST]: [
      manage(Package.MANAGE_CREDIT_MODE, 'active', (held, { body }) => {
        // Only the counter of the requested kind changes; the other keeps its credits.
        held[isClassKind(body) ? 'count_classes' : 'count_sessions'] = creditCount(body.credits_count);
      }),
      manage(Package.MANAGE_EXPIRY_DATE_MODE, 'active', (held, { body, clock }) => {
        held.expiry_date = expiryFrom(body.expiry_date, clock.day());
      }),
      manage(Package.MANAGE_AUTO_RENEW_MODE, 'active', (held, { db, body }) => {
        // Collecting depends on renewing: renew 0 with collect 1 stores 0 for both. Without
        // renewal the last argument of `Object.assign` below is falsy and adds nothing, so the
        // expiry date stays.
        const [renew, collects] = [flag(body.renew), flag(body.collect_pay_for_auto_renew)];
        // A negative count stands for unlimited credits. One unlimited counter is enough to
        // refuse, since renewal waits for the credits to run out.
        if (renew && (held.count_sessions < 0 || held.count_classes < 0))
          throw new Refusal('An unlimited package never runs out');
        // Tested before anything is stored, so a package is not left collecting from a client
        // without a payment method.
        if (collects && !storedMethod(db, held.client_id))
          throw new Refusal('There is no card or bank account to pay with');
        // A package that renews ends with its last credit, not on a date.
        Object.assign(held, { renew, collects_on_renewal: renew && collects }, renew && { expiry_date: '' });
      }),
      manage(Package.MANAGE_CANCEL_MODE, 'active', (held) => Object.assign(held, { type: 'cancelled', renew: 0 })),
      manage(Package.MANAGE_RESTORE_MODE, 'history', (held, { clock }) =>
        Object.assign(held, { type: 'active', is_used_up: 0, restored_on: clock.day() }),
      ),
      manage(Package.MANAGE_DELETE_MODE, 'history', (held, { db }) => {
        // The record stays in the table and is only marked, which hides it from the lists and from
        // `packageIn`. Its charges are really removed, so a deleted package cannot be restored
        // through this room.
        held.deleted = 1;
        db.charges.remove({ for_id: held.id });
      }),
    ],
    [Package.UPDATE_CLIENT_REQUEST]: trainer(CHANGE_HOLDINGS, ({ db, body, clock }) => {
      // Only active packages can be edited; one in the history has to be restored first.
      const held = packageIn('active', db, body.id);
      const expiry = text(body.expiry_date);
      if (!text(body.package_name)) throw new Refusal('Please enter name');
      // The new values are all worked out before `Object.assign` writes any, so a refused expiry
      // date changes nothing. A date equal to the stored one is kept even if it has passed, which
      // lets an expired package still be renamed; an empty one clears the date.
      // `collects_on_renewal` can only be kept or switched off here, because switching it on needs
      // the check for a payment method in the auto-renew mode.
      Object.assign(held, {
        package_name: text(body.package_name),
        package_description: text(body.package_description),
        count_sessions: creditCount(body.count_sessions),
        count_classes: creditCount(body.count_classes),
        expiry_date: expiry && expiry !== held.expiry_date ? expiryFrom(expiry, clock.day()) : expiry,
        renew: flag(body.renew),
        collects_on_renewal: flag(body.renew) && held.collects_on_renewal,
        share_with: familyIds(db, held.client_id, body.share_with),
        assigned_by_trainer_id: idOrNone(body.assigned_by_trainer_id),
      });
    }),
    [Product.MANAGE_REQUEST]: when(
      { mode: Product.MANAGE_DELETE_MODE },
      // Whoever sees a client's products may remove one; only assigning takes the further right.
      trainer(...SEE_HOLDINGS, ({ db, body }) => {
        const { id } = entryOf(db.client_products, body.store_product_client_id);
        // Charges point to the product through `for_id`; they go with it so that none is left for
        // a product that no longer exists.
        db.charges.remove({ for_id: id });
        db.client_products.remove({ id });
      }),
    ),
  },
  catchUp: catchUpPackages,
};
