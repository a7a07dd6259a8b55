import { Capacitor } from '@capacitor/core';

/** Shows a web page in the phone's browser over the app, or in a new window. Mails and calls go to their own apps. */
export async function openOutside(address: string): Promise<void> {
  if (!/^https?:/i.test(address)) location.href = address;
  else if (!Capacitor.isNativePlatform()) open(address, '_blank', 'noopener');
  else {
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url: address });
  }
}
