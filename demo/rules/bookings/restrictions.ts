import type { BookingRule } from '../../records/calendar';
import type { Db } from '../../records/db';
import { escape } from '../texts';

/** Everything that a booking rule could name, and what it does name. */
export function restrictionsAnswer(db: Db, rule: BookingRule) {
  const { restrict_booking_package_ids: packageIds, restrict_booking_membership_ids: membershipIds } = rule;
  return {
    restrict_booking_opts: rule.restrict_booking_opts || 'none',
    packages: db.packages.all().map(({ id, name }) => {
      const held = db.client_packages.where({ package_id: id }).map(({ package_name }) => package_name);
      return choice(id, name, packageIds, held);
    }),
    memberships: db.memberships.all().map(({ id, name }) => {
      const held = db.client_memberships.where({ membership_id: id }).map(({ membership_name }) => membership_name);
      return choice(id, name, membershipIds, held);
    }),
  };
}

/** Exactly 14 characters: the app cuts them off where it names the original alone. */
const RELATED_MARK = ' (has related)';

/** What clients hold under another name was made from this item, and books with it. */
function choice(id: string, name: string, chosen: readonly string[], heldNames: readonly string[]) {
  const related = [...new Set(heldNames)].filter((held) => held !== name);
  return {
    id,
    text: escape(name) + (related.length ? RELATED_MARK : ''),
    checked: chosen.includes(id) ? 1 : 0,
    ...(related.length && { related: 1, related_items: related.map(escape).join('<br>') }),
  };
}

export function restrictedNames(db: Db, rule: BookingRule): string[] {
  return [
    ...rule.restrict_booking_package_ids.flatMap((id) => db.packages.get(id)?.name ?? []),
    ...rule.restrict_booking_membership_ids.flatMap((id) => db.memberships.get(id)?.name ?? []),
  ];
}
