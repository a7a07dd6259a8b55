/*
 * Builds the whole sample in one call: the base comes first, then each room adds its own records
 * on top of it. Every room gets the same `base` object, so rooms share records through it and
 * through the database, not through each other's return values. The named records that come back
 * are merged into one flat object.
 */
import type { Clock } from '../engine/clock';
import type { Db } from '../records/db';
import { addBaseSample } from './base';
import { addAssessmentsSample } from './rooms/assessments';
import { addClientAreaSample } from './rooms/client-area';
import { addClientProfileSample } from './rooms/client-profile';
import { addClientServicesSample } from './rooms/client-services';
import { addDashboardSample } from './rooms/dashboard';
import { addDirectDebitSample } from './rooms/direct-debit';
import { addDiscountsSample } from './rooms/discounts';
import { addExpensesSample } from './rooms/expenses';
import { addInvoicesSample } from './rooms/invoices';
import { addMessagingSample } from './rooms/messaging';
import { addNutritionSample } from './rooms/nutrition';
import { addPaymentsSample } from './rooms/payments';
import { addRecurringPaymentsSample } from './rooms/recurring-payments';
import { addSettingsSample } from './rooms/settings';
import { addStaffSample } from './rooms/staff';
import { addStoreSample } from './rooms/store';
import { addWorkoutsAssignmentSample } from './rooms/workouts-assignment';
import { addWorkoutsLibrarySample } from './rooms/workouts-library';

/** Fills the records, room by room. What a room returns is found by tests in `demo.sample`. */
export function fillSample(all: Db, clock: Clock) {
  const base = addBaseSample(all, clock);
  // Spreads run from top to bottom, which sets the order in which rooms write. The client area,
  // for instance, signs the form answers that exist when its turn comes. If two rooms return the
  // same key, the later one wins.
  return {
    northside: base.northside,
    ...base.staff,
    ...base.clients,
    member: base.holdings.member,
    ...base.events,
    ...base.others,
    ...addMessagingSample(base),
    ...addPaymentsSample(base),
    ...addRecurringPaymentsSample(base),
    ...addWorkoutsLibrarySample(base),
    ...addWorkoutsAssignmentSample(base),
    ...addDiscountsSample(base),
    ...addClientServicesSample(base),
    ...addDirectDebitSample(base),
    ...addInvoicesSample(base),
    ...addNutritionSample(base),
    ...addAssessmentsSample(base),
    ...addExpensesSample(base),
    ...addStoreSample(base),
    ...addClientProfileSample(base),
    ...addDashboardSample(base),
    ...addClientAreaSample(base),
    ...addSettingsSample(base),
    ...addStaffSample(base),
  };
}
