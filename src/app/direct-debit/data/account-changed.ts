import { inject } from '@angular/core';
import { StateService } from '#core/state/state.service';

/**
 * The `stale` of a change to the managed client's direct-debit account. It is not left to whoever opened a dialog,
 * which hears nothing after a lost answer, or when the user has gone back while the request was under way.
 */
export function injectAccountChanged(): () => void {
  const state = inject(StateService);
  return () => {
    const { paymentMethod, memberships } = state.clientsState.management;
    paymentMethod.setting.markStale();
    // A schedule may pay for a membership.
    memberships.active.markStale();
  };
}
