import { inject } from '@angular/core';
import { StateService } from '#core/state/state.service';
import { FinancesService } from '#payments/data/finances.service';

/** The list that a change touches; "all_mode" is both. */
export type ListMode = 'active' | 'history' | 'all_mode';

/** What the dialogs of a package or membership close with after a change. */
export interface Changed {
  readonly isChanges: true;
  /** The active list, unless it names another. */
  readonly mode?: ListMode;
}

/** For a step's `stale`: the managed client's lists of this kind, and the money that follows from them. */
export function injectMarkChanged(kind: 'packages' | 'memberships') {
  const finances = inject(FinancesService);
  const state = inject(StateService);
  return (mode: ListMode = 'active'): void => {
    const { active, history } = state.clientsState.management[kind];
    if (mode !== 'history') active.markStale();
    if (mode !== 'active') history.markStale();
    finances.markStale();
  };
}
