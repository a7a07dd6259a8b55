import { effect, inject, Signal, signal, untracked } from '@angular/core';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { toBoolean } from '#core/models/value-parsers';
import { AlreadyTold, Refused } from '#core/remote/api-reply';
import { UserService } from '#session/data/user.service';

/** A trainer always may. A client may once the personal record, read anew with each `record`, has not forbidden it. */
export function injectMayEdit(isClientApp: boolean, record: () => unknown): Signal<boolean> {
  const toast = inject(ToastService);
  const userService = inject(UserService);
  const mayEdit = signal(!isClientApp);

  async function read(): Promise<void> {
    try {
      const info = await userService.getMyPersonalInfo();
      mayEdit.set(!toBoolean(info?.restrict_edition?.restrict_edit_pay_method));
    } catch (error) {
      if (error instanceof Refused) toast.danger(error.message || AppConstants.CLIENT_ERROR_MESSAGE);
      else if (!(error instanceof AlreadyTold)) throw error;
    }
  }

  if (isClientApp) effect(() => record() && void untracked(read));
  return mayEdit.asReadonly();
}
