/*
 * Answers requests for a built web app with files from a folder, compressed and cacheable. A path
 * with an extension must name a real file, while other paths get index.html. The chosen file is
 * checked, an encoding is negotiated, and the answer is either 304 or a body taken from a map of
 * compressed results that is shared across the process.
 */
import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Context } from 'hono';

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.wav': 'audio/wav',
  '.txt': 'text/plain; charset=utf-8',
};
const IS_TEXT = /text|json|svg/;
/** The build puts a hash into the names of files whose content never changes. */
const IS_HASHED = /chunk-[\w-]{8}\.js$|-[A-Z0-9]{8}\.\w+$/;
const QUALITY = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } };

type Encoding = 'br' | 'gzip' | 'identity';
type Bytes = Uint8Array<ArrayBuffer>;

/** Shared by all services of this process, so that only the first browser test waits for the compression. */
const bodies = new Map<string, Promise<Bytes>>();

/** Serves the built app from its folder; every path that names no file belongs to the app's own router. */
export async function serveApp(folder: string, context: Context): Promise<Response> {
  const file = join(folder, context.req.path);
  // join resolves '..' parts, so the result may lie outside the folder. The separator at the end
  // matters: without it, a sibling such as dist-old would pass as dist.
  const isInside = file.startsWith(join(folder, sep));
  // A missing asset gets a 404 and not index.html, so a script request never receives a page.
  if (extname(file)) return (isInside && (await send(file, context))) || context.notFound();
  const index = await send(join(folder, 'index.html'), context);
  return index ?? context.text('The app is not built yet: npm run build', 503);
}

async function send(file: string, context: Context): Promise<Response | undefined> {
  const found = await stat(file).catch(() => undefined);
  if (!found?.isFile()) return undefined;

  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  const accepted = IS_TEXT.test(type) ? (context.req.header('Accept-Encoding') ?? '') : '';
  const encoding = accepted.includes('br') ? 'br' : accepted.includes('gzip') ? 'gzip' : 'identity';
  // A rebuilt file has another modification time, hence another ETag and another key in the map.
  const version = `${file} ${found.mtimeMs} ${encoding}`;
  const headers: Record<string, string> = {
    'Content-Type': type,
    'Cache-Control': IS_HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: `"${createHash('sha1').update(version).digest('base64url')}"`,
    Vary: 'Accept-Encoding',
    ...(encoding !== 'identity' && { 'Content-Encoding': encoding }),
  };
  if (context.req.header('If-None-Match') === headers['ETag']) return context.body(null, 304, headers);

  // The promise is stored before it settles, so requests that arrive during the compression wait
  // for the same one.
  const body = bodies.get(version) ?? load(file, encoding);
  bodies.set(version, body);
  return context.body(await body, 200, headers);
}

async function load(file: string, encoding: Encoding): Promise<Bytes> {
  const bytes = await readFile(file);
  if (encoding === 'identity') return new Uint8Array(bytes);
  const packed = encoding === 'br' ? promisify(brotliCompress)(bytes, QUALITY) : promisify(gzip)(bytes);
  return new Uint8Array(await packed);
}
