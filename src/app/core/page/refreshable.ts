import { WritableSignal } from '@angular/core';

/** A scroll container with pull to refresh. The list inside supplies the reload. */
export abstract class Refreshable {
  abstract readonly refresh: WritableSignal<(() => Promise<unknown>) | undefined>;
}
