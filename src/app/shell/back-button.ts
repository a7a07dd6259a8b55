import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { OverlayKeeper } from '#core/feedback/overlay-keeper';
import { AuthenticationService } from '#core/page/authentication.service';

/** Above Ionic's handler for dialogs, and below the kiosk's. */
const PRIORITY = 101;
const DASHBOARD = '/tabs/dashboard';

/**
 * Android's Back does what a browser's does. Where nothing lies behind, it leads to the dashboard, and from there out
 * of the app. Needs an injection context.
 */
export function followBackButton(): void {
  const authentication = inject(AuthenticationService);
  const navigation = inject(NavController);
  const overlays = inject(OverlayKeeper);
  const router = inject(Router);
  const capacitor = import('@capacitor/app');
  // Capacitor passes Back on to the page only while somebody listens.
  void capacitor.then(({ App }) => App.addListener('backButton', () => undefined));

  inject(Platform).backButton.subscribeWithPriority(PRIORITY, (processNext) => {
    if (window.navigation.canGoBack) history.back();
    else if (overlays.isOpen) processNext();
    else if (authentication.isUserLogined() && !router.url.startsWith(DASHBOARD))
      void navigation.navigateRoot(DASHBOARD);
    else void capacitor.then(({ App }) => App.minimizeApp());
  });
}
