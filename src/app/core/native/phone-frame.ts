import { Capacitor } from '@capacitor/core';

// What a phone has around the app. A browser has none of it, and nothing happens there.

export async function hideSplashScreen(): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const { SplashScreen } = await import('@capacitor/splash-screen');
  await SplashScreen.hide();
}

/** Light signs: the strip below them has the colour of the brand. */
export async function styleStatusBar(): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const { StatusBar, Style } = await import('@capacitor/status-bar');
  await StatusBar.setStyle({ style: Style.Dark });
}

/** Keeps what is typed into in sight above the keyboard. */
export async function followKeyboard(): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const { Keyboard } = await import('@capacitor/keyboard');
  // The bar with the way to the next field; Android has none.
  if (Capacitor.getPlatform() === 'ios') await Keyboard.setAccessoryBarVisible({ isVisible: true });
  await Keyboard.addListener('keyboardDidShow', () => document.activeElement?.scrollIntoView({ block: 'end' }));
}
