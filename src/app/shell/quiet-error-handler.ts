import { ErrorHandler } from '@angular/core';
import { AlreadyTold } from '#core/remote/api-reply';

/** A failed request ends the flow that sent it. The user has read about it, so it is no fault of the app. */
export class QuietErrorHandler extends ErrorHandler {
  override handleError(error: unknown): void {
    const cause = (error as { rejection?: unknown }).rejection ?? error;
    if (!(cause instanceof AlreadyTold)) super.handleError(error);
  }
}
