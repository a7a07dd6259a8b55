/*
 * Deals with failed payment periods: try again, stop the automatic retries or skip the period.
 * These requests first pass failedPeriod, while catchUp is handed directly to catchUpPeriods.
 */
import { Membership } from '#core/models/services/membership';
import { Refusal, Room, trainer } from '../engine/action';
import type { Db } from '../records/db';
import { entryOf } from '../rules/named';
import { catchUpPeriods, retryPeriod } from '../rules/payments/periods';

const RIGHT = 'MAKE_PAYMENT_ON_RECONCILE_FORM';

/** The failed periods of memberships and of recurring payments alike. */
export const periods: Room = {
  set: {
    [Membership.RETRY_CHARGE_REQUEST]: trainer(RIGHT, ({ db, clock, body }) => {
      retryPeriod(db, clock, failedPeriod(db, body.item_id));
      return { success: 'The payment has been taken' };
    }),
    [Membership.STOP_AUTO_RETRIES]: trainer(RIGHT, ({ db, body }) => {
      failedPeriod(db, body.period_id).stop_failed_charges = 1;
    }),
    [Membership.SKIP_PAYMENT_PERIOD]: trainer(RIGHT, ({ db, body }) => {
      const period = failedPeriod(db, body.period_id);
      period.deleted = 1;
      // The charge goes along with the period, so the client no longer owes it. Being marked as
      // deleted, the period is refused by failedPeriod from now on.
      db.charges.remove({ for_id: period.id });
    }),
  },
  catchUp: catchUpPeriods,
};

function failedPeriod(db: Db, id: unknown) {
  const period = entryOf(db.periods, id);
  if (period.state !== 'failed' || period.deleted) throw new Refusal('This period has no failed payment');
  return period;
}
