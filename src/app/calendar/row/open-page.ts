import { inject } from '@angular/core';
import { NavParamsService } from '#core/page/nav-params.service';

/** Opens a page from a row. Resolves with false at once, since that changes nothing in the list. */
export function injectOpenPage() {
  const navParams = inject(NavParamsService);
  const open: typeof navParams.open = (path, ...rest) => {
    void navParams.open(path, ...rest);
    return Promise.resolve(false);
  };
  return open;
}
