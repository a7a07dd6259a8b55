import { EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import type { provideIonicAngular } from '@ionic/angular/provide';
import { initialize } from '@ionic/core/components';
import { defineCustomElement as defineFooter } from '@ionic/core/components/ion-footer.js';
import { idle } from '#core/base/wait';

/** Ionic without its overlay controllers. Its own `provideIonicAngular` would bring them into the first bundle. */
export function provideIonic(config: Parameters<typeof provideIonicAngular>[0]): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      // Footers share code with modules that Ionic loads after the start. Outside of the first bundle that code would be
      // files of its own, which the second bundle has to wait for.
      defineFooter();
      document.documentElement.classList.add('ion-ce');
      // Respects the device's reduced-motion setting.
      initialize({ ...(matchMedia('(prefers-reduced-motion)').matches && { animated: false }), ...config });
      for (const overlay of ['Alert', 'Modal'])
        for (const change of ['DidPresent', 'DidDismiss'])
          document.addEventListener(`ion${overlay}${change}`, hideLower);
      followPages();
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}

/**
 * Screen readers read the uppermost dialog alone. Ionic hides only the page below, and of two dialogs that close at the same
 * time it expects the other one to reveal that again.
 */
function hideLower(): void {
  const overlays = [...document.querySelectorAll<HTMLElement & { presented?: boolean }>('ion-alert, ion-modal')]
    .filter(({ presented }) => presented)
    .sort((one, other) => Number(one.style.zIndex) - Number(other.style.zIndex));
  const top = overlays.pop();
  for (const overlay of overlays) overlay.ariaHidden = 'true';
  (top ?? document.querySelector('ion-app > ion-router-outlet'))?.removeAttribute('aria-hidden');
}

/**
 * A screen reader says which page has come, and goes on where it was after the way back. Ionic's own setting for this
 * scrolls to the control that had the focus first, and takes it out of the Tab order.
 */
function followPages(): void {
  const left = new WeakMap<Node, HTMLElement>();
  const on = (change: string, act: (page: HTMLElement) => unknown) =>
    document.addEventListener(`ionView${change}`, ({ target }) => void act(target as HTMLElement), { capture: true });
  on('WillLeave', (page) => {
    const { activeElement } = document;
    // Ionic's buttons have theirs inside.
    const control = (activeElement?.shadowRoot?.activeElement ?? activeElement) as HTMLElement;
    // A field would bring up the phone's keyboard on the way back.
    if (page.contains(activeElement) && !control.matches(':read-write')) left.set(page, control);
    else left.delete(page);
  });
  on('DidEnter', async (page) => {
    // Before the first paint it would cost the page another layout.
    await idle();
    const headings = page.querySelectorAll<HTMLElement>('[role=heading][aria-level="1"]');
    // What has gone since, or is hidden as other tabs are, takes no focus.
    for (const next of [left.get(page), ...headings])
      if (document.activeElement === document.body) next?.focus({ preventScroll: true });
  });
}
