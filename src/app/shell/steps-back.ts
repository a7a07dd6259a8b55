import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, NavigationSkipped, Router } from '@angular/router';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom } from 'rxjs';
import { OverlayKeeper } from '#core/feedback/overlay-keeper';
import { wait } from '#core/remote/wait';

/**
 * Goes back to a page by the browser's own steps where its history holds that page. The toolkit would add a step, and
 * the browser's back button would then open the page that was just closed.
 */
@Injectable()
export class StepsBack extends NavController {
  private readonly routes = inject(Router);
  private readonly history = inject(Location);
  private readonly overlays = inject(OverlayKeeper);
  private arrival: Promise<boolean> | undefined;

  override navigateBack(url: Parameters<NavController['navigateBack']>[0], options: NavigationOptions = {}) {
    if (this.arrival) return this.arrival;
    // With a dialog open, a step would close that instead.
    const isPlain = typeof url === 'string' && !options.queryParams && !this.overlays.isOpen;
    const steps = isPlain && url !== this.routes.url ? stepsTo(url) : 0;
    if (!steps) return super.navigateBack(url, options);
    this.setDirection('back', options.animated, options.animationDirection, options.animation);
    // Should a browser not take the step, its user can still tap again.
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

/** How many steps back the page stands in the history; 0 where it does not, or the browser can't tell. */
function stepsTo(url: string): number {
  const { navigation } = window as Partial<Pick<Window, 'navigation'>>;
  const here = navigation?.currentEntry?.index ?? 0;
  const address = new URL(url, document.baseURI).href;
  const before = navigation?.entries().slice(0, here) ?? [];
  const place = before.findLastIndex((entry) => entry.sameDocument && entry.url === address);
  return place < 0 ? 0 : here - place;
}
