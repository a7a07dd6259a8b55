/*
 * Checks how memberships and packages that a client holds are charged, collected, paused,
 * cancelled and renewed as days go by. Each test gives the buyer a holding, changes it through the
 * owner's requests, moves the demo's clock, and then reads charges, balance and state from the
 * database.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Membership } from '#core/models/services/membership';
import { Package } from '#core/models/services/package';
import { Db } from './records/db';
import { balanceOf } from './rules/payments/money';
import { periodsOf } from './rules/payments/periods';
import { giveMembership, givePackage } from './rules/services/selling';
import { Demo } from './start';
import { startWithBuyer } from './testing/buyer';
import { Caller } from './testing/caller';

let demo: Demo;
let db: Db;
let owner: Caller;
let client_id: string;
// void drops the assigned object, so the hook returns nothing that the test runner could take for
// a cleanup.
beforeEach(async () => void ({ demo, db, owner, client_id } = await startWithBuyer()));
afterEach(() => demo.stop());

const chargeDays = () =>
  db.charges
    .where({ client_id })
    .map(({ created }) => created.slice(5, 10))
    .sort();
const weekly = () =>
  giveMembership(
    db,
    demo.clock,
    client_id,
    db.memberships.find({ name: '2 classes a week' })!,
    { term_count: 6 },
    { isLinked: true },
  );
const manage = ({ id }: { id: string }, mode: string, fields: object) =>
  owner.set(Membership.MANAGEMENT_REQUEST, { membership_client_id: id, mode, ...fields });

/**
 * The sign-in follows the move, so the server has answered a request at the new time before the
 * test reads the records.
 */
async function passDays(days: number): Promise<void> {
  demo.clock.move({ days });
  await owner.signIn('owner@northside.example');
}

it('charges and collects around skips and a pause, and finishes at the end of the term', async () => {
  const held = weekly();
  const [, both, paymentOnly, paused] = periodsOf(db, held);
  await owner.set(Membership.RECURRING_PERIOD_REQUEST, { membership_period_id: both!.id, delete: 1, skip_charge: 1 });
  await owner.set(Membership.RECURRING_PERIOD_REQUEST, {
    membership_period_id: paymentOnly!.id,
    delete: 1,
    skip_charge: 0,
  });
  await manage(held, 'pause', { pause_from_id: paused!.id, pause_to_id: paused!.id });
  await passDays(30);
  // 03-09 was skipped entirely and 03-23 was paused. 03-16 was charged but not collected, which is
  // the 3000 still owed.
  expect(chargeDays()).toEqual(['03-02', '03-16', '03-30']);
  expect(balanceOf(db, client_id)).toBe(3000);
  expect(held).toMatchObject({ type: 'active', pause_date_from: '' });
  // 30 and 12 days make 42, the six weeks of the term.
  await passDays(12);
  expect(held.type).toBe('finished');
});

it('charges nothing from the day of a scheduled cancellation', async () => {
  const held = weekly();
  await manage(held, 'cancel', { schedule_cancellation_date: '2026-03-16' });
  await passDays(30);
  expect(chargeDays()).toEqual(['03-02', '03-09']);
  expect([held.type, db.recurring_payments.find({ client_id })!.state]).toEqual(['cancelled', 'cancelled']);
});

it('renews a package once, when its last credit has been used, and collects the payment', async () => {
  const held = givePackage(db, demo.clock, client_id, db.packages.find({ name: '5 classes' })!, { count_classes: 1 });
  await owner.set(Package.MANAGEMENT_REQUEST, {
    package_client_id: held.id,
    mode: 'renew',
    renew: true,
    collect_pay_for_auto_renew: true,
  });
  // Dates are texts that sort by time, so this finds a class within the first week.
  const event = db.events.find(({ is_class, date }) => is_class && date > '2026-03-03' && date < '2026-03-09')!;
  db.event_clients.add({
    ...db.event_clients.all()[0]!,
    id: undefined,
    event_id: event.id,
    client_id,
    client_package_id: held.id,
  });
  const types = () => db.client_packages.where({ client_id }).map(({ type }) => type);
  await passDays(0);
  expect(types()).toEqual(['active']);
  // A second week follows to show that the finished package is not renewed again.
  await passDays(7);
  await passDays(7);
  expect(types()).toEqual(['finished', 'active']);
  expect([chargeDays().length, balanceOf(db, client_id)]).toEqual([2, 8500]);
});
