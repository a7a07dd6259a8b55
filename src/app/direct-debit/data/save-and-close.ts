import { inject } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun, Step } from '#core/feedback/run';
import { StateService } from '#core/state/state.service';

/** For the dialogs of an account, whose opener reloads it after a save. After a lost answer it reloads by itself. */
export function injectSaveAndClose(dialog: DialogRef<true>) {
  const state = inject(StateService);
  const run = injectRun();

  return async <T>(step: Step<T>): Promise<void> => {
    const { setting } = state.clientsState.management.paymentMethod;
    const { is } = await run.outcome({ ...step, next: () => dialog.close(true) });
    if (is === 'lost') setting.markStale();
  };
}
