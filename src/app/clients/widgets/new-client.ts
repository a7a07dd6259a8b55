import { inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';

/** Lets the trainer add a client from a picker. Resolves with the new client's id, or with nothing. */
export function injectNewClient(): () => Promise<string | undefined> {
  const dialogs = inject(DialogService);
  return async () => {
    // Most pickers are closed without it, so the editor is a chunk of its own.
    const { ClientSelectionNewClientComponent } = await import('../editor/new-client.dialog');
    return (await dialogs.open(ClientSelectionNewClientComponent))?.clientId;
  };
}
