import { Capacitor, registerPlugin } from '@capacitor/core';

/** Added to the Android project by `scripts/native/android-plugins.ts`. */
const AppSettings = registerPlugin<{ open(): Promise<void> }>('AppSettings');

/** The app's page of the phone's settings, where access to the camera is granted. A browser has none. */
export async function openAppSettings(): Promise<void> {
  const platform = Capacitor.getPlatform();
  if (platform === 'ios') location.href = 'app-settings:';
  else if (platform === 'android') await AppSettings.open();
}
