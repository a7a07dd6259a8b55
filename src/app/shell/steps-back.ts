import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, NavigationSkipped, Router } from '@angular/router';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom } from 'rxjs';
import { OverlayKeeper } from '#core/feedback/overlay-keeper';
import { wait } from '#core/base/wait';
import { TapShield } from './tap-shield';

type Target = Parameters<NavController['navigateBack']>[0];

/**
 * Goes back through the browser's history where that holds the page. Ionic would push an entry, and the browser's back
 * button would then open the page that was just closed. Also keeps taps off a page that is being left.
 */
@Injectable()
export class StepsBack extends NavController {
  private readonly routes = inject(Router);
  private readonly history = inject(Location);
  private readonly overlays = inject(OverlayKeeper);
  private readonly shield = inject(TapShield);
  private arrival: Promise<boolean> | undefined;

  override navigateForward(url: Target, options?: NavigationOptions) {
    // eslint-disable-next-line no-restricted-syntax -- the override that navParams.open goes through
    return this.shield.duringStep(super.navigateForward(url, options));
  }

  override navigateRoot(url: Target, options?: NavigationOptions) {
    return this.shield.duringStep(super.navigateRoot(url, options));
  }

  override navigateBack(url: Target, options: NavigationOptions = {}) {
    return this.shield.during(this.goBack(url, options));
  }

  private goBack(url: Target, options: NavigationOptions): Promise<boolean> {
    if (this.arrival) return this.arrival;
    // With a dialog open, going back in the history would close that instead.
    const isPlain = typeof url === 'string' && !options.queryParams && !this.overlays.isOpen;
    const steps = isPlain && url !== this.routes.url ? stepsTo(url) : 0;
    if (!steps) return super.navigateBack(url, options);
    this.setDirection('back', options.animated, options.animationDirection, options.animation);
    // A timeout, in case the browser ignores `history.go`: the user can then tap again.
    const late = wait(2000).then(() => false);
    this.arrival = Promise.race([this.settled(), late]).finally(() => (this.arrival = undefined));
    this.history.historyGo(-steps);
    return this.arrival;
  }

  private async settled(): Promise<boolean> {
    const ends = [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped];
    const last = await firstValueFrom(
      this.routes.events.pipe(filter((event) => ends.some((end) => event instanceof end))),
    );
    return last instanceof NavigationEnd;
  }
}

/** How many entries back the page is in the history; 0 where it is not there, or the browser can't tell. */
function stepsTo(url: string): number {
  const { navigation } = window as Partial<Pick<Window, 'navigation'>>;
  const here = navigation?.currentEntry?.index ?? 0;
  const address = new URL(url, document.baseURI).href;
  const before = navigation?.entries().slice(0, here) ?? [];
  const place = before.findLastIndex((entry) => entry.sameDocument && entry.url === address);
  return place < 0 ? 0 : here - place;
}
