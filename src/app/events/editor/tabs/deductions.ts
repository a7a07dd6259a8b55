import { ClientSpecify } from '#calendar/data/event.service';
import { findById } from '#core/base/records-by-id';
import { Client } from '#core/models/clients/client';
import { ClientServices, EventForm } from '../event-form';

/** What one client holds, and what of it the event uses up. */
export interface Deduction extends ClientSpecify {
  readonly client: Client;
  readonly services: ClientServices;
}

/** The clients who have something to deduct from, by first name. What was chosen before stays chosen. */
export function deductionsOf(
  { servicesToDeduct, clientsSpecify }: Pick<EventForm, 'servicesToDeduct' | 'clientsSpecify'>,
  clients: readonly Client[],
): readonly Deduction[] {
  return Object.entries(servicesToDeduct ?? {})
    .flatMap(([key, services]) => {
      const client = findById(clients, key);
      const value = clientsSpecify.find((chosen) => chosen.key === key)?.value ?? firstChoice(services);
      return client ? { key, client, services, value } : [];
    })
    .sort((one, other) => one.client.first.localeCompare(other.client.first));
}

/** What the service deducts from already. Otherwise a membership goes before a package. */
function firstChoice(services: ClientServices): ClientSpecify['value'] {
  const { packages, memberships, client_package_id, membership_owing_id } = services;
  const use_package = !!client_package_id || (!memberships.length && !!packages.length);
  return {
    use_package,
    client_package_id: client_package_id || (packages[0]?.id ?? ''),
    use_membership: !use_package && !!memberships.length,
    membership_owing_id: membership_owing_id || (memberships[0]?.id ?? ''),
  };
}
