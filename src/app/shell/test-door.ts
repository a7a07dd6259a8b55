/*
 * Declares the services that browser tests reach through window.testDoor; it holds types only and
 * assigns nothing.
 */
import type { ClientService } from '#core/data/client.service';
import type { PushData } from '#core/native/notification-target';
import type { NavParamsService } from '#core/page/nav-params.service';
import type { StateService } from '#core/state/state.service';

/** What browser tests reach without a screen. Production builds leave it out. */
interface TestDoor {
  /**
   * Comes as a promise, unlike the other members, so a test has to await the service before
   * calling it.
   */
  clientService(): Promise<ClientService>;
  readonly navParams: NavParamsService;
  readonly push: { onNotification(data: PushData): void };
  readonly state: StateService;
  readonly userService: { logout(): Promise<unknown>; handleAfterLogout(): Promise<void> };
}

declare global {
  interface Window {
    testDoor: TestDoor;
  }
}
