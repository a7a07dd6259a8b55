import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { wait } from '../remote/wait';

/** Looks at the address of each page as it loads, and says whether it is the last one. */
type IsLast = (address: string) => boolean;

const GLANCE = 200;

/** Shows the pages of another service on top of the app until they come to an end. */
@Service()
export class SignOnWindow {
  /**
   * Resolves with the address of the last page, or with nothing when the user closed the window before. The first
   * address may still be on its way: a browser allows a new window only at the very moment of the tap.
   */
  open(address: Promise<string | undefined>, isLast: IsLast): Promise<string | undefined> {
    return Capacitor.isNativePlatform() ? inApp(address, isLast) : inBrowser(address, isLast);
  }
}

async function inApp(address: Promise<string | undefined>, isLast: IsLast): Promise<string | undefined> {
  const url = await address;
  if (!url) return undefined;
  const { InAppBrowser, DefaultWebViewOptions } = await import('@capacitor/inappbrowser');
  const { promise, resolve } = Promise.withResolvers<string | undefined>();
  const listeners = await Promise.all([
    InAppBrowser.addListener('browserPageNavigationCompleted', ({ url }) => {
      if (url && isLast(url)) resolve(url);
    }),
    InAppBrowser.addListener('browserClosed', () => resolve(undefined)),
  ]);
  try {
    await InAppBrowser.openInWebView({ url, options: { ...DefaultWebViewOptions, showURL: true, showToolbar: true } });
    const last = await promise;
    if (last) await InAppBrowser.close();
    return last;
  } finally {
    for (const listener of listeners) void listener.remove();
  }
}

/** The address of a window can be read as soon as it has come back to the app's own. */
async function inBrowser(address: Promise<string | undefined>, isLast: IsLast): Promise<string | undefined> {
  const opened = window.open('', '_blank', 'popup,width=480,height=720');
  try {
    const url = await address;
    if (!url || !opened || opened.closed) return undefined;
    opened.location.replace(url);
    let seen = '';
    while (!opened.closed) {
      const shown = addressOf(opened);
      if (shown !== seen && isLast(shown)) return shown;
      seen = shown;
      await wait(GLANCE);
    }
    return undefined;
  } finally {
    opened?.close();
  }
}

function addressOf(opened: Window): string {
  try {
    return opened.location.href;
  } catch {
    return '';
  }
}
