/*
 * Holds the app's outermost view and starts what runs for as long as the app does. The constructor
 * subscribes to the router, to the app's return to the foreground and, on Android, to the back
 * button, then calls `start` without waiting for it. Router events drive `hasPage`, `isEmpty` and
 * the two route fields in `state`. Clicks anywhere in the document pass through `followLink`,
 * which picks out the links that must open outside.
 */
import { Component, inject, Injector, runInInjectionContext, signal } from '@angular/core';
import { NavigationError, Router, RoutesRecognized } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { filter } from 'rxjs';
import { User } from '#core/models/account/user';
import { onAppResume } from '#core/native/app-resume';
import { LiveUpdateService } from '#core/native/live-update.service';
import { onReconnect } from '#core/native/network';
import { openOutside } from '#core/native/open-outside';
import { followKeyboard, hideSplashScreen, styleStatusBar } from '#core/native/phone-frame';
import { PushService } from '#core/data/push.service';
import { NavParamsService } from '#core/page/nav-params.service';
import { wait } from '#core/base/wait';
import { StateService } from '#core/state/state.service';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { StorageService } from '#core/storage/storage.service';
import { FreshStart } from './fresh-start';
import { LoaderComponent } from './loader.component';
import { keepPagesBelow } from './navigation';
import { outsideAddress } from './outside-address';
import { TapShield } from './tap-shield';
import { UserService } from '#session/data/user.service';

/** Long enough for the first page to render, and to show its own alerts first. */
const START = 2500;

/**
 * The loader is placed before the outlet and shown only once a route has been recognised; the
 * failure notice covers a first page that could not be opened.
 */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, LoaderComponent, ReloadFailed],
  template: `
    <ion-app>
      @if (hasPage() && state.globalState.isLoadingScreen) {
        <app-loader-component />
      }
      <ion-router-outlet [swipeGesture]="false" />
      @if (isEmpty()) {
        <app-reload-failed text="The app could not be loaded" (again)="freshStart.at()" />
      }
    </ion-app>
  `,
  host: { '(document:click)': 'followLink($event)' },
  styles: `
    /* Behind the light icons of a phone's status bar. */
    :host::before {
      position: fixed;
      inset: 0 0 auto;
      z-index: 100000;
      height: env(safe-area-inset-top);
      content: '';
      background: var(--brand-color);
    }
  `,
})
export class AppComponent {
  protected readonly freshStart = inject(FreshStart);
  protected readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly userService = inject(UserService);
  private readonly push = inject(PushService);
  private readonly liveUpdate = inject(LiveUpdateService);
  /** The busy layer waits for the first page: usually the brand has loaded by then, and nothing needs to be covered. */
  protected readonly hasPage = signal(false);
  /** The code of the first page did not load, so there is nothing to tap. */
  protected readonly isEmpty = signal(false);

  constructor() {
    const router = inject(Router);
    keepPagesBelow(router);
    const routes = router.events.pipe(filter((event) => event instanceof RoutesRecognized));
    routes.subscribe(({ urlAfterRedirects }) => {
      this.hasPage.set(true);
      // The order matters: the current route has to be kept as the previous one before it is
      // overwritten.
      this.state.previousRoute = this.state.currentRoute;
      this.state.currentRoute = urlAfterRedirects;
    });
    // Only an error before the first completed navigation counts, since later the old page is
    // still there. The next router event of another kind clears the flag, so a new attempt removes
    // the notice.
    router.events.subscribe((event) => this.isEmpty.set(event instanceof NavigationError && !router.navigated));
    inject(TapShield).start();
    // Without a token nobody is signed in, and there are no rights to read.
    onAppResume(() => this.storage.getToken() && this.refreshRights());
    // `ngDevMode` is false in a production build, so these services are put on `window` during
    // development only.
    if (ngDevMode) {
      const { push, state, userService } = this;
      const [injector, navParams] = [inject(Injector), inject(NavParamsService)];
      // The import finishes outside the injection context, where `inject` would throw, so the
      // service is fetched from the injector captured above.
      const clientService = () => import('#core/data/client.service').then((m) => injector.get(m.ClientService));
      window.testDoor = { clientService, navParams, push, state, userService };
    }
    // The back button's code is loaded on Android alone. It uses the captured injector for the
    // same reason: the context of the constructor has ended by the time the import resolves.
    if (Capacitor.getPlatform() === 'android') {
      const injector = inject(Injector);
      void import('./back-button').then((m) => runInInjectionContext(injector, m.followBackButton));
    }
    void this.start();
  }

  /** Links in the texts of a business leave the app, or do nothing. */
  protected followLink(event: Event): void {
    // Three outcomes: undefined leaves the click to its normal course, an empty address stops it
    // and opens nothing, and any other address is opened outside the app.
    const address = outsideAddress(event);
    if (address === undefined) return;
    event.preventDefault();
    if (address) void openOutside(address);
  }

  /** What a colleague has taken away or allowed meanwhile holds from now on. Without a network the lists say so. */
  private async refreshRights(): Promise<void> {
    const { storage, userService } = this;
    // The client settings are read in the client app only. Both reads start together.
    const reads = [userService.getUserLogined(), ...(storage.isClientApp() ? [userService.getClientSettings()] : [])];
    // Waits for both whatever happens, so one failed read neither hides the other nor rejects the
    // promise.
    await Promise.allSettled(reads);
  }

  /** In parallel, so that a missing native feature blocks nothing. */
  private async start(): Promise<void> {
    void this.userService.getBrandData();
    // Makes up for a brand that did not load at the start. One that already has an id, or that
    // bears the default name, is not read again.
    void onReconnect(() => {
      const { id, name } = this.state.brand;
      if (!id && name !== User.DEFAULT_BRAND_NAME) void this.userService.getBrandData();
    });
    void this.push.onInit();
    void styleStatusBar();
    void followKeyboard();
    void this.liveUpdate.confirmStart();

    // The calls above are not awaited, so this delay of 2500 ms counts from the start and not from
    // their replies.
    await wait(START);
    void hideSplashScreen();
    // Comes after the wait, so that the questions do not get ahead of the first page and its
    // alerts.
    void this.userService.onClientForceQuestionsFilling();
  }
}
