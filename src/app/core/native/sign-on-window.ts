import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { wait } from '../base/wait';

/** Called with each URL that loads; true when it ends the flow. */
type IsLast = (address: string) => boolean;

/** Asked when the browser has blocked the window: the tap that answers allows another try. */
type MayRetry = () => Promise<boolean | undefined>;

const POLL_INTERVAL = 200;

/** Shows an external provider's pages over the app until their flow ends. */
@Service()
export class SignOnWindow {
  /**
   * Resolves with the final URL, or with undefined when the user closed the window first. The first
   * URL may be a promise: browsers allow a new window only synchronously within the tap.
   */
  open(address: Promise<string | undefined>, isLast: IsLast, mayRetry?: MayRetry): Promise<string | undefined> {
    return Capacitor.isNativePlatform() ? inApp(address, isLast) : inBrowser(address, isLast, mayRetry);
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

/** A window's URL becomes readable once it is back on the app's origin. */
async function inBrowser(
  address: Promise<string | undefined>,
  isLast: IsLast,
  mayRetry?: MayRetry,
): Promise<string | undefined> {
  const openWindow = () => window.open('', '_blank', 'popup,width=480,height=720');
  let opened = openWindow();
  try {
    const url = await address;
    if (url && !opened && (await mayRetry?.())) opened = openWindow();
    if (!url || !opened || opened.closed) return undefined;
    opened.location.replace(url);
    let seen = '';
    while (!opened.closed) {
      const shown = addressOf(opened);
      if (shown !== seen && isLast(shown)) return shown;
      seen = shown;
      await wait(POLL_INTERVAL);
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
