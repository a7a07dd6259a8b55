import { listOf } from '#core/format/lists';
import { Client } from '#core/models/clients/client';

/** What a picker of several clients closes with. */
export interface ClientsChoice {
  /** In ascending order. */
  readonly selectedIds: readonly string[];
  readonly isChanges: boolean;
  /** The whole client list, when the picker has reloaded it. */
  readonly clients?: readonly Client[];
}

export const CONFIRM_CHANGES = {
  header: 'Confirm client changes',
  message: 'Do you want to save the client list changes?',
};

/** Some records hold their ids as numbers, and something else than a list where there are none. */
export const idSet = (ids: unknown): ReadonlySet<string> => new Set(listOf(ids).map(String));

export function withTicks(ticks: ReadonlySet<string>, ids: readonly string[], isTicked: boolean): ReadonlySet<string> {
  const changed = new Set(ticks);
  for (const id of ids) changed[isTicked ? 'add' : 'delete'](String(id));
  return changed;
}

export function choiceOf(before: ReadonlySet<string>, ticks: ReadonlySet<string>): ClientsChoice {
  const selectedIds = [...ticks].sort((a, b) => Number(a) - Number(b));
  return { selectedIds, isChanges: ticks.size !== before.size || selectedIds.some((id) => !before.has(id)) };
}
