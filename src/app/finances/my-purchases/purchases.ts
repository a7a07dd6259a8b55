import { StoreSummary } from '#calendar/data/event-answers';
import { formatDay } from '#core/format/day';
import { isObject } from '#core/format/objects';
import { Raw } from '#core/models/record';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { ClientPackage } from '#core/models/services/client-package';
import { Product } from '#core/models/services/product';
import { isUnlimitedCount } from '#core/models/value-parsers';

export interface Held<T> {
  readonly active: readonly T[];
  readonly history: readonly T[];
}

export interface Purchases {
  readonly packages: Held<ClientPackage>;
  readonly memberships: Held<ClientMembershipDetail>;
  readonly products: readonly Product[];
}

interface Formats {
  readonly price: (amount: number) => string;
  readonly memberships: (records: readonly Raw[]) => readonly ClientMembershipDetail[];
}

const recordsOf = (member: unknown) => (isObject(member) ? (Object.values(member) as Raw[]) : []);
const creditsOf = (count: unknown) => (Number.isNaN(Number(count)) ? 'unlimited' : count);

export function purchasesOf(summary: StoreSummary, formats: Formats): Purchases {
  const packages = (member: unknown) =>
    recordsOf(member)
      .map((record) => new ClientPackage(record))
      .map((held) => Object.assign(held, { costStr: formats.price(held.owing) }));
  const memberships = (member: unknown) =>
    formats.memberships(
      recordsOf(member).map((record) => ({
        ...record,
        original_name: record['membership_name'],
        classUnlimited: isUnlimitedCount(record['count_classes']),
        sessionUnlimited: isUnlimitedCount(record['count_sessions']),
        sessions: creditsOf(record['count_sessions']),
        classes: creditsOf(record['count_classes']),
      })),
    );
  return {
    packages: { active: packages(summary.packages), history: packages(summary.packages_history) },
    memberships: { active: memberships(summary.memberships), history: memberships(summary.memberships_history) },
    products: recordsOf(summary.products).map(
      (record) => new Product({ ...record, assigned: formatDay(record['assigned_date'], 'dd MMM yyyy') }),
    ),
  };
}
