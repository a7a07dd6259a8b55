import type { ByClient, ByTrainer } from '../../engine/action';
import type { BookingRule } from '../../records/calendar';
import type { Db } from '../../records/db';
import { escape } from '../texts';

/** Everything that a booking rule could name, and what it does name. Of what clients hold, only what the caller sees. */
export function restrictionsAnswer({ db, sees }: Pick<ByTrainer | ByClient, 'db' | 'sees'>, rule: BookingRule) {
  const { restrict_booking_package_ids: packageIds, restrict_booking_membership_ids: membershipIds } = rule;
  return {
    restrict_booking_opts: rule.restrict_booking_opts || 'none',
    packages: db.packages.all().map(({ id, name }) => {
      const held = db.client_packages.where({ package_id: id }).filter(sees);
      return choice(id, name, packageIds, new Set(held.map(({ package_name }) => package_name)));
    }),
    memberships: db.memberships.all().map(({ id, name }) => {
      const held = db.client_memberships.where({ membership_id: id }).filter(sees);
      return choice(id, name, membershipIds, new Set(held.map(({ membership_name }) => membership_name)));
    }),
  };
}

/** Exactly 14 characters: the app cuts them off where it names the original alone. */
const RELATED_MARK = ' (has related)';

/** What clients hold under another name was made from this item, and books with it. */
function choice(id: string, name: string, chosen: readonly string[], heldNames: ReadonlySet<string>) {
  const related = [...heldNames].filter((held) => held !== name);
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
