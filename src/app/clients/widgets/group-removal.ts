import { inject } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { ClientsGroup, ClientGroupsService } from '../data/client-groups.service';

/** Asks, and removes a group. Resolves with whether it is gone. */
export function injectGroupRemoval() {
  const groupsService = inject(ClientGroupsService);
  const run = injectRun();
  return async ({ id }: ClientsGroup, refresh: () => void) =>
    !!(await run({
      removes: true,
      ask: { message: 'Are you sure you want to delete this item?' },
      send: () => groupsService.editClientsGroup({ action: 'del', id }),
      done: null,
      stale: refresh,
    }));
}
