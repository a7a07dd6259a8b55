import { inject, Service } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { User } from '../models/account/user';
import { DialogService } from '../feedback/dialog.service';
import { NavParamsService } from '../page/nav-params.service';
import { Environment } from '../base/environment';
import { wait } from '../base/wait';
import { StateService } from '../state/state.service';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import { onAppResume } from '../native/app-resume';
import { notificationTarget, PushData } from '../native/notification-target';

/** How long a sign-in waits for the push registration before it continues without it. */
const PATIENCE = 5000;

/** The Firebase topic that reaches every installed app. Apple's push service has no topics. */
const TOPIC = 'onInit';

/** Added to the Android project by `scripts/native/android-plugins.ts`. */
const PushTopics = registerPlugin<{ subscribe(options: { topic: string }): Promise<void> }>('PushTopics');

const logError = (error: unknown) => console.warn('Error with Push plugin', error);

/** Notifications pushed to the phone. A browser has none. */
@Service()
export class PushService {
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);

  /** On Android, registering crashes an app that was built without push configuration. */
  private readonly isAvailable =
    Capacitor.isNativePlatform() && (Capacitor.getPlatform() !== 'android' || !!Environment.ANDROID_SENDER_ID);
  private registration: Promise<void> | undefined;

  /** The registration id of this device, once it is known. */
  token: string | undefined;

  constructor() {
    onAppResume(() => this.clearBadge());
  }

  /** Registers the device. Resolves with its id, or without one when permission is denied or registration fails. */
  async onInit(): Promise<string | undefined> {
    if (this.isAvailable && !this.token) {
      this.registration ??= this.register()
        .catch(logError)
        .finally(() => (this.registration = undefined));
      await Promise.race([this.registration, wait(PATIENCE)]);
    }
    return this.token;
  }

  /** Opens the page that a tapped notification refers to. */
  async onNotification(data: PushData): Promise<void> {
    const target = notificationTarget(data, this.storage.isClientApp());
    const isKiosk = this.storage.getNativeStorage(StorageKeys.KIOSK_KEY);
    if (!target || isKiosk || !(await this.dialogs.mayLeave())) return;
    const { page, eventId } = target;
    if (eventId) this.state.triggerState.next({ eventId });
    void this.navParams.open(page, eventId ? { eventId } : undefined);
  }

  private async register(): Promise<void> {
    const { PushNotifications } = await import('@capacitor/push-notifications');
    await PushNotifications.removeAllListeners();
    await PushNotifications.addListener(
      'pushNotificationActionPerformed',
      ({ notification }) => void this.onNotification(notification.data as PushData),
    );
    // Not awaited: without a network Firebase keeps the request until there is one.
    if (Capacitor.getPlatform() === 'android') PushTopics.subscribe({ topic: TOPIC }).catch(logError);
    const { receive } = await PushNotifications.requestPermissions();
    if (receive !== 'granted') return;
    await new Promise<void>((resolve, reject) => {
      void PushNotifications.addListener('registration', ({ value }) => {
        this.token = value;
        // For the chat, also where the device's store had to begin anew since the sign-in.
        void this.storage.set(User.PUSH_TOKEN, value);
        resolve();
      });
      void PushNotifications.addListener('registrationError', ({ error }) => reject(new Error(error)));
      PushNotifications.register().catch(reject);
    });
    await this.clearBadge();
  }

  /** On iOS, removing the notifications also clears the badge of the app's icon. */
  private async clearBadge(): Promise<void> {
    if (Capacitor.getPlatform() !== 'ios') return;
    const { PushNotifications } = await import('@capacitor/push-notifications');
    await PushNotifications.removeAllDeliveredNotifications();
  }
}
