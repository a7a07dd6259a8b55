import { LocationStrategy } from '@angular/common';
import {
  ApplicationConfig,
  ErrorHandler,
  inject,
  isDevMode,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideCheckNoChangesConfig,
  Sanitizer,
} from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  withComponentInputBinding,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { provideServiceWorker } from '@angular/service-worker';
import { Capacitor } from '@capacitor/core';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { lazyDialog } from '#core/feedback/dialog.service';
import { CredentialStore } from '#core/storage/credential-store';
import { Environment } from '#core/base/environment';
import { QuickSanitizer } from '#core/ui/display/quick-sanitizer';
import { providePaymentForms } from '#payment-methods/widgets/provide-payment-forms';
import { LOAD_FORCED_FORMS } from '#session/data/forced-forms';
import { WHO_ARE_YOU } from '#sign-in/data/entry-links';
import { DialogsFirst } from './dialogs-first';
import { firstRoutes, loadRest } from './first-routes';
import { provideIonic } from './ionic';
import { onNavigationError } from './navigation';
import { QuietErrorHandler } from './quiet-error-handler';
import { StepsBack } from './steps-back';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: QuietErrorHandler },
    { provide: Sanitizer, useClass: QuickSanitizer },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter(
      firstRoutes,
      withComponentInputBinding(),
      withNavigationErrorHandler(onNavigationError),
      // When a guard cancels the browser's back button, the history position is restored.
      withRouterConfig({ canceledNavigationResolution: 'computed' }),
    ),
    { provide: LocationStrategy, useClass: DialogsFirst },
    { provide: NavController, useClass: StepsBack },
    provideIonic({
      mode: 'ios',
      useSetInputAPI: true,
      scrollPadding: false,
      scrollAssist: true,
      // Dialog texts are sanitised by us before Ionic gets them.
      innerHTMLTemplatesEnabled: true,
    }),
    providePaymentForms(async () => (await loadRest()).loadPaymentForms()),
    { provide: LOAD_FORCED_FORMS, useValue: async () => (await loadRest()).loadForcedForms() },
    { provide: WHO_ARE_YOU, useValue: lazyDialog(async () => (await loadRest()).loadWhoAreYou()) },
    provideAppInitializer(() => inject(CredentialStore).load()),
    // On a phone the files are there already, and a cached copy would hide a live update.
    provideServiceWorker('worker.js', { enabled: Environment.production && !Capacitor.isNativePlatform() }),
    // Finds stale views: values that changed without triggering change detection.
    isDevMode() ? provideCheckNoChangesConfig({ exhaustive: true, interval: 500 }) : [],
  ],
};
