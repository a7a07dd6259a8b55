import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';

/** Calls back whenever the app returns to the foreground, until the caller is destroyed. Needs an injection context. */
export function onAppResume(callback: () => unknown): void {
  fromEvent(document, 'visibilitychange')
    .pipe(
      filter(() => document.visibilityState === 'visible'),
      takeUntilDestroyed(),
    )
    .subscribe(() => callback());
}
