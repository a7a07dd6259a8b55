import { ClientsByGroup } from './client-groups.service';

/** A group, or one of the server's entries for a status, with the clients in it. */
export interface GroupEntry {
  /** The name, for an entry that has no id. */
  readonly id: string;
  readonly name: string;
  readonly clients: readonly { readonly id: string; readonly name: string }[];
}

export interface GroupChoice {
  readonly selectedGroupIds: readonly string[];
  readonly clientIds: readonly string[];
}

/** Ordered by name, capitals first. Without groups the server sends an empty list in place of the object. */
export function groupEntries(answer: ClientsByGroup | readonly [] | undefined): GroupEntry[] {
  return Object.entries(answer ?? {})
    .map(([name, { group_id, clients }]) => ({ id: String(group_id || name), name, clients: clients ?? [] }))
    .sort((a, b) => (a.name < b.name ? -1 : 1));
}

/** A group that was removed meanwhile has no switch any more, and so is not chosen. */
export function groupChoice(entries: readonly GroupEntry[], chosen: ReadonlySet<string>): GroupChoice {
  const groups = entries.filter(({ id }) => chosen.has(id));
  const clientIds = new Set(groups.flatMap(({ clients }) => clients.map(({ id }) => String(id))));
  return { selectedGroupIds: groups.map(({ id }) => id), clientIds: [...clientIds] };
}
