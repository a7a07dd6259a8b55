/*
 * Checks which package or membership deductionsOf preselects for a client, and which rows it
 * returns in what order. The table runs one client through several mixes of holdings and charged
 * ids, and boils the row down to a short text such as 'package p1'.
 */
import { Client } from '#core/models/clients/client';
import { ClientServices } from '../event-form';
import { deductionsOf } from './deductions';

const holding = (id: string) => ({ id, name: `<b>${id}</b>` });
/**
 * Starts from a client who holds nothing, so that a case names only what matters to it.
 */
const holds = (services: Partial<ClientServices>): ClientServices => ({
  ...{ packages: [], memberships: [], client_package_id: '', membership_owing_id: '' },
  ...services,
});
const clients = [
  new Client({ id: '1', first: 'Zoe', last: 'Hart' }),
  new Client({ id: '2', first: 'Adam', last: 'Moss' }),
];

/**
 * The order counts: the first entry is the default, so a result of p2 or m2 proves that the
 * charged id was preferred.
 */
const packages = [holding('p1'), holding('p2')];
const memberships = [holding('m1'), holding('m2')];
test.each<[string, Partial<ClientServices>, use: string]>([
  ['packages alone', { packages }, 'package p1'],
  ['memberships alone', { memberships }, 'membership m1'],
  ['both', { packages, memberships }, 'membership m1'],
  ['both, a package is charged', { packages, memberships, client_package_id: 'p2' }, 'package p2'],
  ['both, a membership is charged', { packages, memberships, membership_owing_id: 'm2' }, 'membership m2'],
  ['both are charged', { packages, memberships, client_package_id: 'p2', membership_owing_id: 'm2' }, 'package p2'],
  ['nothing', {}, ''],
])('a client who holds %s', (_, services, use) => {
  const [row] = deductionsOf({ servicesToDeduct: { 1: holds(services) }, clientsSpecify: [] }, clients);
  const { use_package, client_package_id, use_membership, membership_owing_id } = row!.value;
  // If both kinds were in use, the joined text would name both and match no case.
  const used = [use_package && `package ${client_package_id}`, use_membership && `membership ${membership_owing_id}`];
  expect(used.filter(Boolean).join()).toBe(use);
});

test('sorts by first name, keeps an earlier choice, and leaves out unknown clients', () => {
  // Differs from the default, which would be use_package true with p1, so the check by identity
  // below shows that the earlier choice is passed on.
  const chosen = { use_package: false, client_package_id: 'p2' };
  const servicesToDeduct = { 1: holds({ packages }), 2: holds({ packages }), 3: holds({ packages }) };
  const rows = deductionsOf({ servicesToDeduct, clientsSpecify: [{ key: '1', value: chosen }] }, clients);
  expect(rows.map(({ client }) => client.first)).toEqual(['Adam', 'Zoe']);
  expect(rows[1]?.value).toBe(chosen);
});
