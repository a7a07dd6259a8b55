import { ErrorHandler } from '@angular/core';
import { AlreadyTold } from '#core/remote/api-reply';

/** A failed request ends the flow that sent it. The user has seen a toast, so it is not logged as an error. */
export class QuietErrorHandler extends ErrorHandler {
  override handleError(error: unknown): void {
    const cause = (error as { rejection?: unknown }).rejection ?? error;
    if (!(cause instanceof AlreadyTold)) super.handleError(error);
  }
}
