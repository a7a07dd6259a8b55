import { isSameId } from '#core/base/records-by-id';
import { SessionTemplate } from '#core/models/calendar/session-template';

export const isGivenBy = ({ trainer_ids }: SessionTemplate, trainerId: string) =>
  !trainer_ids?.length || trainer_ids.some((id) => isSameId(id, trainerId));

export function isShowCost(template: SessionTemplate): boolean {
  const isCreditInstead = template.use_none_restriction && template.use_package_membership;
  return !isCreditInstead && !(template.use_package_membership_restriction && !(template.cost > 0));
}

/** The client's own price replaces the template's, unless the price is hidden. */
export function templateCost(template: SessionTemplate): number {
  const { use_default_cost, default_session_cost, cost } = template;
  return use_default_cost && default_session_cost > 0 && isShowCost(template) ? default_session_cost : cost || 0;
}

export const templateMinutes = ({ duration }: SessionTemplate) => Math.round((duration / 60) * 100) / 100;

/** Names the packages and memberships that alone can pay for it, a line for each kind. */
export function restrictionNote({
  use_package_membership_restriction,
  online_booking_restrictions: rule,
}: SessionTemplate) {
  if (!use_package_membership_restriction) return '';
  return Object.entries({ Packages: rule?.packages, Memberships: rule?.memberships })
    .flatMap(([kind, services]) => (services?.length ? `${kind}: ${services.map(({ name }) => name).join(', ')}` : []))
    .join('\n');
}
