import { DestroyRef, inject } from '@angular/core';
import { NavParamsService } from './nav-params.service';
import type { HandOver, Path } from './pages';

/**
 * The record with which this page was opened; name each path that shows the page. The route has made sure that the
 * members in its `needs` are there. The page keeps it, whatever is handed to later pages.
 */
export function injectHandOver<P extends Path>(...paths: readonly [P, ...P[]]): HandOver<P> {
  const navParams = inject(NavParamsService);
  inject(DestroyRef).onDestroy(navParams.hold(paths));
  return (navParams.state ?? undefined) as HandOver<P>;
}
