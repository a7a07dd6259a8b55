import { inject, Service } from '@angular/core';
import { User } from '../models/account/user';
import { SupportChat } from '../native/support-chat';
import { NavParamsService } from './nav-params.service';
import { StateService } from '../state/state.service';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';

const KEPT = [
  StorageKeys.DEVICE_INFO,
  StorageKeys.DEVICE_UNIQUE_ID,
  StorageKeys.TRAINER_LOGINED_KEY,
  StorageKeys.USER_INTERCOM_KEY,
  StorageKeys.TRAINER_FILTER_UPCOMING_KEY,
  StorageKeys.TRAINER_FILTER_PAST_KEY,
  StorageKeys.TRAINER_FILTER_CALENDAR_KEY,
  StorageKeys.CLIENT_FILTER_CLASSESS_KEY,
  StorageKeys.CLIENT_CLASSESS_TAB_KEY,
  StorageKeys.WORKOUT_RECORDS_KEY,
  StorageKeys.DOUBTS_KEY,
  User.REMEMBER_USERS_REQUEST,
];

/** The accounts that open without a password, and the name of the device by which the server knows them. */
const REMEMBERED = [StorageKeys.DEVICE_UNIQUE_ID, User.REMEMBER_USERS_REQUEST];

@Service()
export class AuthenticationService {
  private readonly storage = inject(StorageService);
  private readonly state = inject(StateService);
  private readonly supportChat = inject(SupportChat);
  private readonly navParams = inject(NavParamsService);
  private rebuild: ReturnType<typeof setTimeout> | undefined;
  private leavingToken: string | null = null;

  /** From now on a "session over" of the server is expected, and not shown as an expiry. Call `handleLogout` next. */
  beginLogout(): void {
    this.leavingToken = this.storage.getToken();
  }

  isLoggingOut(): boolean {
    return !!this.leavingToken && this.leavingToken === this.storage.getToken();
  }

  /**
   * Clears storage except for device-level entries, and resets the state a second later. A kiosk, where anybody may stand
   * when its session ends, becomes a device that remembers no account.
   */
  async handleLogout(): Promise<void> {
    const isTrainer = !this.storage.isClientApp();
    const isKiosk = this.storage.getNativeStorage(StorageKeys.KIOSK_KEY);
    const kept = KEPT.filter((key) => !isKiosk || !REMEMBERED.includes(key)).map(
      (key) => [key, this.storage.getNativeStorage(key)] as const,
    );
    // Remove the token before any `await`, so that late responses of this session are not stored.
    this.storage.clearNativeStorage();
    for (const [key, value] of kept) if (value !== null) this.storage.setNativeStorage(key, value);
    this.navParams.clear();
    clearTimeout(this.rebuild);
    this.rebuild = setTimeout(() => this.finishLogout(), 1000);
    await Promise.all([this.storage.clear(), isTrainer && this.supportChat.logout()]);
  }

  /** Call before saving a new session, or the pending reset would clear its first page. */
  finishLogout(): void {
    if (!this.rebuild) return;
    clearTimeout(this.rebuild);
    this.rebuild = undefined;
    this.state.initialState(true);
  }

  isUserLogined(): boolean {
    return !!this.storage.getNativeStorage(StorageKeys.USER_LOGINED_KEY) && !!this.storage.getToken();
  }

  isRememberUser(): boolean {
    return !!this.storage.getNativeStorage<unknown[]>(User.REMEMBER_USERS_REQUEST)?.length;
  }
}
