import { inject, Service } from '@angular/core';
import { isPlatform } from '@ionic/core/components';
import { Capacitor } from '@capacitor/core';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';

export interface DeviceInfo {
  readonly device: Readonly<Record<string, never>>;
  /** The app runs in a phone's browser, and not as the installed app. */
  readonly isWebView: boolean;
  readonly isIPad: boolean;
  readonly isIOS: boolean;
  readonly isAndroid: boolean;
  readonly isWindowsPhone: false;
  /** The name and version of the phone's system; absent in a browser. */
  readonly currentPlatform?: string;
  readonly currentPlatformVersion?: string;
}

/** The device's description, and its name in sign-in requests. Both are created once and survive a sign-out. */
@Service()
export class DeviceService {
  private readonly storage = inject(StorageService);

  async getInfo(): Promise<DeviceInfo> {
    const known = this.storage.getNativeStorage<DeviceInfo>(StorageKeys.DEVICE_INFO);
    if (known) return known;
    const info: DeviceInfo = {
      device: {},
      isWebView: isPlatform('mobileweb'),
      isIPad: isPlatform('ipad'),
      isIOS: isPlatform('ios'),
      isAndroid: isPlatform('android'),
      isWindowsPhone: false,
      ...(Capacitor.isNativePlatform() && (await system())),
    };
    this.storage.setNativeStorage(StorageKeys.DEVICE_INFO, info);
    return info;
  }

  /** A capital letter and a number. Remembered accounts are tied to it, so it must not be guessable. */
  getUniqueID(): string {
    const known = this.storage.getNativeStorage<string>(StorageKeys.DEVICE_UNIQUE_ID);
    if (known) return known;
    const [letter = 0, number = 0] = crypto.getRandomValues(new Uint32Array(2));
    const id = String.fromCharCode(65 + (letter % 26)) + (number % 1_000_000_000);
    this.storage.setNativeStorage(StorageKeys.DEVICE_UNIQUE_ID, id);
    return id;
  }
}

async function system() {
  const { Device } = await import('@capacitor/device');
  const { operatingSystem, osVersion } = await Device.getInfo();
  return { currentPlatform: operatingSystem, currentPlatformVersion: osVersion };
}
