import { Capacitor } from '@capacitor/core';

/** The package id under which a store installed the app; nothing in a browser. */
export async function installedPackageId(): Promise<string | undefined> {
  if (!Capacitor.isNativePlatform()) return undefined;
  const { App } = await import('@capacitor/app');
  return (await App.getInfo()).id;
}

/** The installed app's version, such as "6.5.3"; undefined in a browser. */
export async function appVersion(): Promise<string | undefined> {
  if (!Capacitor.isNativePlatform()) return undefined;
  const { App } = await import('@capacitor/app');
  return (await App.getInfo()).version;
}
