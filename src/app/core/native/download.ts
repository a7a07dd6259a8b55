import { Capacitor, CapacitorHttp } from '@capacitor/core';
import { Environment } from '../base/environment';
import { newTab } from './open-outside';

/** `no-viewer`: the file is saved, but no app opens it. `blocked`: the browser may not read from that server. */
export type DownloadResult = 'done' | 'failed' | 'no-viewer' | 'blocked';

/** A blob has the app's own origin, so only types that cannot run scripts are shown in a tab. */
const SHOWN_IN_TAB = new Map([
  ['pdf', 'application/pdf'],
  ['txt', 'text/plain;charset=utf-8'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['png', 'image/png'],
  ['gif', 'image/gif'],
]);
const BLOB_LIFETIME = 600_000;
const TIME_LIMIT = 300_000;
const LONGEST_NAME = 120;

/**
 * Saves a file on the device, and opens it if asked. The address may carry the session token: it is fetched inside the
 * app, and neither handed to another one nor logged. To open it in a browser, call this within the tap, or hand over a
 * `tab` from there.
 */
export async function downloadFile(
  address: string,
  name: string,
  isOpened: boolean,
  tab: Window | null = null,
): Promise<DownloadResult> {
  try {
    const url = new URL(address, Environment.BASE_URL);
    if (!address || !/^https?:$/.test(url.protocol)) throw new TypeError('Not a web address');
    return await (Capacitor.isNativePlatform() ? onPhone : inBrowser)(url, safeFilename(name), isOpened, tab);
  } catch {
    tab?.close();
    return 'failed';
  }
}

/** One harmless path segment. A long name loses its middle, so that the extension stays. */
export function safeFilename(name: string): string {
  const signs = [...name.replace(/[\\/:*?"<>|%#\p{Cc}\p{Bidi_C}]/gu, '_').replace(/^[.\s]+|[.\s]+$/g, '')];
  signs.splice(LONGEST_NAME - 20, Math.max(0, signs.length - LONGEST_NAME));
  return signs.join('') || 'download';
}

/** A web page in place of the file is a login or error page. */
const isFile = (status: number, type?: string | null) => status === 200 && !type?.startsWith('text/html');

async function inBrowser(url: URL, name: string, isOpened: boolean, opened: Window | null): Promise<DownloadResult> {
  const type = SHOWN_IN_TAB.get(name.split('.').at(-1)?.toLowerCase() ?? '');
  const tab = opened ?? (isOpened && type ? newTab() : null);
  const file = await load(url);
  if (typeof file === 'string') {
    tab?.close();
    return file;
  }
  const href = URL.createObjectURL(new Blob([file], { type: type ?? 'application/octet-stream' }));
  setTimeout(() => URL.revokeObjectURL(href), BLOB_LIFETIME);
  if (type && tab && !tab.closed) tab.location.replace(href);
  else {
    tab?.close();
    Object.assign(document.createElement('a'), { href, download: name }).click();
  }
  return 'done';
}

async function load(url: URL): Promise<Blob | 'blocked' | 'failed'> {
  const response = await fetch(url, { signal: AbortSignal.timeout(TIME_LIMIT) }).catch(() => undefined);
  if (!response) return navigator.onLine && url.origin !== location.origin ? 'blocked' : 'failed';
  if (!isFile(response.status, response.headers.get('Content-Type'))) return 'failed';
  return response.blob().catch(() => 'failed');
}

async function onPhone(url: URL, name: string, isOpened: boolean): Promise<DownloadResult> {
  // The native client is not bound by CORS, and returns the base64 that the file system takes.
  const response = await CapacitorHttp.get({ url: url.href, responseType: 'blob', readTimeout: TIME_LIMIT });
  const data: unknown = response.data;
  const type = new Headers(response.headers).get('Content-Type');
  if (!isFile(response.status, type) || typeof data !== 'string') return 'failed';

  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const place =
    Capacitor.getPlatform() === 'ios'
      ? { directory: Directory.Documents, path: `Downloads/${name}` }
      : { directory: Directory.ExternalStorage, path: `Download/${name}` };
  const saved = await Filesystem.writeFile({ ...place, data, recursive: true }).catch(() => undefined);
  if (saved && !isOpened) return 'done';

  // Without the storage permission the file goes to the cache and opens, so that the viewer can save it.
  const { uri } = saved ?? (await Filesystem.writeFile({ directory: Directory.Cache, path: name, data }));
  const { FileViewer } = await import('@capacitor/file-viewer');
  return FileViewer.openDocumentFromLocalPath({ path: uri }).then(
    () => 'done',
    () => 'no-viewer',
  );
}
