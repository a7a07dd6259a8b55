import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { TapShield } from './tap-shield';

/** Fields that the user has changed, also on the pages below. Searches don't count: they are soon typed again. */
const ENTERED = ':is(input, textarea, select):is(:user-valid, :user-invalid, :focus):not([type=search])';

/**
 * Browsers remember that a module failed to load, and refuse it until the document loads again. So as soon as the
 * server can be reached, the app starts afresh at the address whose code is missing.
 */
@Service()
export class FreshStart {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly shield = inject(TapShield);
  private readonly toast = inject(ToastService);

  async at(url: string): Promise<void> {
    // Read before the first `await`, while the navigation still counts as under way.
    const { isStep } = this.shield;
    // When the first page fails, the app has just started: another start would hardly help, and could repeat for ever.
    if (!this.router.navigated || !(await isServerThere())) this.toast.danger(AppConstants.NETWORK_ERROR_MESSAGE);
    else if (isStep || mayLeave()) location.assign(this.location.prepareExternalUrl(url));
  }
}

/** Asks with the browser's own dialog, since the code of ours may be missing too. */
const mayLeave = () =>
  !document.querySelector(ENTERED) || confirm('The app must start again to open this page. Leave without saving?');

/** Bypasses the service worker, which would answer without a network too. */
const isServerThere = () =>
  fetch('manifest.webmanifest?ngsw-bypass', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
