import type { Clock } from '../../engine/clock';
import type { ClientMembershipRecord, ClientPackageRecord } from '../../records/client-services';
import type { Db } from '../../records/db';
import type { MembershipRecord, PackageRecord } from '../../records/services';
import { addPeriods } from '../dates';

/** So many periods of an endless membership are laid out ahead. */
const AHEAD = 12;

/** A client gets a package, and its charge with it. */
export function givePackage(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: PackageRecord,
  details: Partial<ClientPackageRecord> = {},
): ClientPackageRecord {
  const created = details.created ?? clock.time();
  const day = created.slice(0, 10);
  const { package_term_period: period, package_term_count: count } = offer;
  const held = db.client_packages.add({
    client_id,
    package_id: offer.id,
    package_name: offer.name,
    package_description: offer.package_description,
    type: 'active',
    created,
    expiry_date: period ? addPeriods(day, period, count) : '',
    owing: offer.total_cost,
    renew: 0,
    deleted: 0,
    count_sessions: offer.count_sessions,
    count_classes: offer.count_classes,
    assigned_by_trainer_id: '',
    share_with: offer.share_with,
    ...details,
  });
  addCharge(db, client_id, created, held.owing, held.package_name, held.id);
  return held;
}

/** A client gets a membership: paid upfront it is charged at once, else period by period as they begin. */
export function giveMembership(
  db: Db,
  clock: Clock,
  client_id: string,
  offer: MembershipRecord,
  details: Partial<ClientMembershipRecord> = {},
): ClientMembershipRecord {
  const start_date = details.start_date ?? clock.day();
  const { term_period, term_count, unlimited_membership } = offer;
  const held = db.client_memberships.add({
    client_id,
    membership_id: offer.id,
    membership_name: offer.name,
    description: offer.membership_description,
    type: 'active',
    owing: offer.payment_amount,
    created_date: `${start_date} 00:00:00`,
    updated_date: `${start_date} 00:00:00`,
    start_date,
    end_date: unlimited_membership ? '' : addPeriods(start_date, term_period, term_count),
    term_count,
    term_period,
    unlimited_membership,
    minimal_term: offer.minimal_term,
    count_sessions: offer.count_sessions,
    count_sessions_period: offer.count_sessions_period,
    count_classes: offer.count_classes,
    count_classes_period: offer.count_classes_period,
    pause_date_from: '',
    pause_date_to: '',
    schedule_cancellation_date: '',
    upfront_paid: 0,
    upfront_paid_amount: '',
    assigned_by_trainer_id: '',
    share_with: offer.share_with,
    ...details,
  });
  if (held.upfront_paid) {
    addCharge(db, client_id, held.created_date, held.upfront_paid_amount, held.membership_name, held.id);
    return held;
  }
  const periods = unlimited_membership ? AHEAD : term_count;
  for (let index = 0; index < periods; index++) {
    const from = addPeriods(start_date, term_period, index);
    const to = addPeriods(start_date, term_period, index + 1);
    const isDue = from <= clock.day();
    const period = db.periods.add({
      of_id: held.id,
      from,
      to,
      amount: held.owing,
      state: isDue ? 'completed' : '',
      skip_charge: 0,
      skip_credits: 0,
      deleted: 0,
    });
    if (isDue) addCharge(db, client_id, `${from} 00:00:00`, held.owing, held.membership_name, period.id);
  }
  return held;
}

function addCharge(db: Db, client_id: string, created: string, charge: string, description: string, for_id: string) {
  if (Number(charge)) db.charges.add({ client_id, created, charge, description, for_id });
}
