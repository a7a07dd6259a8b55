import { Client } from '#core/models/clients/client';

/** Which clients are rows of a tab. Family members stand under their main account; a search looks beyond the groups. */
export function clientFilter(status: string, groupIds: readonly string[], isSearching: boolean) {
  const isInGroups = ({ groups_id }: Client) => !!groups_id?.some(({ id }) => groupIds.includes(String(id)));
  return (client: Client): boolean =>
    client.status === status &&
    !client.parent_family_account_id &&
    (isSearching || !groupIds.length || isInGroups(client));
}
