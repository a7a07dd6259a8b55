import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AppConstants } from '#core/feedback/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { TapShield } from './tap-shield';

/** What somebody has entered, also on the pages below. A search is soon typed again. */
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
    // What led here has been saved.
    const { isStep } = this.shield;
    // The first page fails only after a start: another one would hardly help, and could repeat for ever.
    if (!this.router.navigated || !(await isServerThere())) this.toast.danger(AppConstants.NETWORK_ERROR_MESSAGE);
    else if (isStep || mayLeave()) location.assign(this.location.prepareExternalUrl(url));
  }
}

/** The browser's own question: the code of ours may be missing too. */
const mayLeave = () =>
  !document.querySelector(ENTERED) || confirm('The app must start again to open this page. Leave without saving?');

/** Past the service worker, which answers without a network too. */
const isServerThere = () =>
  fetch('manifest.webmanifest?ngsw-bypass', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
