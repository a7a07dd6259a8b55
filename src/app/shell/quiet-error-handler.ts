import { ErrorHandler, inject, Injector } from '@angular/core';
import { Failed } from '#core/models/api-reply';
import { ToastService } from '#core/feedback/toast.service';
import { FreshStart, isLostCode } from './fresh-start';

/**
 * Two errors are told to the user, not logged: a failed request, which has ended the flow that sent it, and code that
 * failed to load when it was needed, such as that of a dialog.
 */
export class QuietErrorHandler extends ErrorHandler {
  private readonly injector = inject(Injector);

  override handleError(error: unknown): void {
    const cause = (error as { rejection?: unknown }).rejection ?? error;
    if (isLostCode(cause)) void this.injector.get(FreshStart).at();
    else if (cause instanceof Failed) this.injector.get(ToastService).failure(cause);
    else super.handleError(error);
  }
}
