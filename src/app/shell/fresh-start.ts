import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AppConstants } from '#core/base/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { TapShield } from './tap-shield';

/** Fields that the user has changed, also on the pages below, and every formatted text. Searches are soon typed again. */
const ENTERED =
  ':is(input, textarea, select):is(:user-valid, :user-invalid, :focus):not([type=search]), [contenteditable=true]:not([data-placeholder])';

/** How browsers word that a module failed to load, also because the server sent a page in its place. */
const NO_CODE = /import\w* (a )?(module|binding)|requested module|MIME type/i;

export const isLostCode = (error: unknown) => NO_CODE.test(String(error));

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
  private isUnderWay = false;

  /** Without a `url` the user comes back to the same page, for a dialog that did not open. */
  async at(url = this.router.url): Promise<void> {
    // The error of a page is reported twice: by the router with the page's address, then as an unhandled rejection.
    if (this.isUnderWay) return;
    this.isUnderWay = true;
    // Read before the first `await`, while the navigation still counts as under way.
    const { isStep } = this.shield;
    // Code that is missing before the user's first tap would be missing after each new start too, for ever.
    const mayHelp = (await isServerThere()) && navigator.userActivation.hasBeenActive;
    if (!mayHelp) this.toast.danger(AppConstants.NETWORK_ERROR_MESSAGE);
    else if (isStep || mayLeave()) location.assign(this.location.prepareExternalUrl(url));
    this.isUnderWay = false;
  }
}

/** Asks with the browser's own dialog, since the code of ours may be missing too. */
const mayLeave = () =>
  !document.querySelector(ENTERED) || confirm('The app must start again to go on. Leave without saving?');

/** Bypasses the service worker, which would answer without a network too. */
const isServerThere = () =>
  fetch('manifest.webmanifest?ngsw-bypass', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
