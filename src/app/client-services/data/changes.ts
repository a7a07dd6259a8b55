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

/** For a step's `stale`: the managed client's lists of this kind, the catalogue's count of holders, and the money. */
export function injectMarkChanged(kind: 'packages' | 'memberships') {
  const finances = inject(FinancesService);
  const state = inject(StateService);
  return (mode: ListMode = 'active'): void => {
    const { active, history } = state.clientsState.management[kind];
    if (mode !== 'history') active.markStale();
    if (mode !== 'active') history.markStale();
    state.servicesState[kind === 'packages' ? 'package' : 'membership'].markStale();
    finances.markStale();
  };
}

/** The same after a payment schedule was linked or removed, which the client's gateway page shows too. */
export function injectMarkLinked() {
  const state = inject(StateService);
  const markChanged = injectMarkChanged('memberships');
  return (): void => {
    const { setting, recurringPayments } = state.clientsState.management.paymentMethod;
    for (const slice of [setting, recurringPayments]) slice.markStale();
    markChanged();
  };
}
