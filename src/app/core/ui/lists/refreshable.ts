import { WritableSignal } from '@angular/core';

/** A scrolling part that can be pulled down. The list inside says what that does. */
export abstract class Refreshable {
  abstract readonly refresh: WritableSignal<(() => Promise<unknown>) | undefined>;
}
