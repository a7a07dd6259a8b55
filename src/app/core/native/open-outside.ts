import { Capacitor } from '@capacitor/core';

/**
 * Shows a web page in the phone's browser over the app, or in a new tab. Mails and calls go to their own apps.
 * Browsers open a tab only within the tap, so an address that must be asked for first is given as a promise.
 */
export async function openOutside(address: string | Promise<string | undefined>): Promise<void> {
  if (typeof address !== 'string') {
    const tab = newTab();
    const url = await address;
    if (!tab) return url ? openOutside(url) : undefined;
    if (url) tab.location.replace(url);
    else tab.close();
  } else if (!/^https?:/i.test(address)) location.href = address;
  else if (!Capacitor.isNativePlatform()) open(address, '_blank', 'noopener');
  else {
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url: address });
  }
}

/** A tab whose page is still to be loaded, opened within the tap. Null on a phone, and where the browser blocks it. */
export function newTab(): Window | null {
  const tab = Capacitor.isNativePlatform() ? null : open('', '_blank');
  if (!tab) return null;
  tab.opener = null;
  tab.document.body.append('Loading…');
  return tab;
}
