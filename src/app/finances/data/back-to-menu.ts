import { inject } from '@angular/core';
import { NavParamsService } from '#core/page/nav-params.service';

/** The back arrow of a client's finance page, which may have been opened from the store too. */
export function injectBackToMenu() {
  const navParams = inject(NavParamsService);
  return () => navParams.backTo('/tabs/payments');
}
