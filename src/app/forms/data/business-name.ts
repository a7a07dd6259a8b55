import { computed, inject } from '@angular/core';
import { plainText } from '#core/format/plain-text';
import { StateService } from '#core/state/state.service';

/** Whom the grid of preferences names as the sender of messages. */
export function injectBusinessName() {
  const state = inject(StateService);
  return computed(() => {
    const { business_name, first, last } = state.globalState.user;
    return plainText(business_name || `${first} ${last}`);
  });
}
