import { inject, Service } from '@angular/core';
import { wait } from '#core/base/wait';
import { StateService } from '#core/state/state.service';

/** Milliseconds within which a second tap belongs to the first. */
const DOUBLE_TAP = 300;
/** Ionic's overlays start at a z-index of 20000. */
const BELOW_OVERLAYS = 10_000;
const ABOVE_OVERLAYS = 999_999;

/** Swallows the second tap of a double tap in the moments when neither the busy layer nor Ionic does. */
@Service()
export class TapShield {
  private readonly state = inject(StateService);
  private steps = 0;

  /** The current navigation follows a saved form, or leads back: what was typed is saved or given up. */
  get isStep(): boolean {
    return this.steps > 0;
  }

  start(): void {
    // The busy layer is rendered a frame after its flag is set.
    const dropWhileBusy = (event: Event) => {
      const isOnLayer = event.target instanceof Element && event.target.closest('app-loader-component');
      if (!event.isTrusted || isOnLayer || !this.state.globalState.isLoadingScreen) return;
      event.preventDefault();
      event.stopPropagation();
    };
    document.addEventListener('click', dropWhileBusy, { capture: true });

    // An overlay lets taps through as soon as it starts to close: they would hit the page below, or the next dialog.
    for (const name of ['ionAlertWillDismiss', 'ionModalWillDismiss']) {
      document.addEventListener(name, () => void cover(document.body, ABOVE_OVERLAYS));
    }
  }

  /**
   * Blocks the pages during a navigation, until Ionic's transition takes over: the page that was just saved is still
   * on screen. Overlays stay usable, since a route guard may ask a question.
   */
  during<T>(navigation: Promise<T>): Promise<T> {
    // Enter would press the focused button again.
    const focused = document.activeElement;
    if (focused instanceof HTMLElement && focused.closest('ion-router-outlet')) focused.blur();
    void cover(document.querySelector('ion-app') ?? document.body, BELOW_OVERLAYS, navigation);
    this.steps++;
    return navigation.finally(() => this.steps--);
  }

  /** For a navigation that is only shielded as the `next` of a step: any other may be overtaken by another tap. */
  duringStep<T>(navigation: Promise<T>): Promise<T> {
    const { isLoading, isLoadingScreen } = this.state.globalState;
    return isLoading || isLoadingScreen ? this.during(navigation) : navigation;
  }
}

/** Added to the DOM directly, because a binding would be rendered too late. */
async function cover(parent: Element, zIndex: number, until?: Promise<unknown>): Promise<void> {
  const shield = parent.appendChild(document.createElement('div'));
  shield.style.cssText = `position: fixed; inset: 0; z-index: ${zIndex}`;
  await Promise.allSettled([until]);
  await wait(DOUBLE_TAP);
  shield.remove();
}
