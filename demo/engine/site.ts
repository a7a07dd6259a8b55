import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Context } from 'hono';

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.wav': 'audio/wav',
  '.map': 'application/json',
  '.txt': 'text/plain; charset=utf-8',
};
const COMPRESSED = /text|json|svg/;
/** The build puts a hash into the names of files whose content never changes. */
const HASHED = /-[A-Z0-9]{8}\.\w+$/;

type Bytes = Uint8Array<ArrayBuffer>;
interface Asset {
  readonly etag: string;
  readonly bodies: Partial<Record<'br' | 'gzip' | '', Promise<Bytes>>>;
}

/** Shared by all services of this process, so that every browser test finds the files compressed. */
const assets = new Map<string, Promise<Asset>>();

/** Serves the built app from its folder; every path without a file belongs to the app's own router. */
export async function serveApp(folder: string, context: Context): Promise<Response> {
  const path = decodeURIComponent(context.req.path);
  const file = normalize(join(folder, path));
  const isInside = file.startsWith(normalize(folder) + sep);
  if (isInside && extname(file)) return (await send(file, context)) ?? context.notFound();
  const index = await send(join(folder, 'index.html'), context);
  return index ?? context.text('The app is not built yet: npm run build', 503);
}

async function send(file: string, context: Context): Promise<Response | undefined> {
  const found = await stat(file).catch(() => undefined);
  if (!found?.isFile()) return undefined;
  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  const key = `${file} ${found.mtimeMs}`;
  const asset = await (assets.get(key) ?? remember(key, load(file)));
  const headers: Record<string, string> = {
    'Content-Type': type,
    'Cache-Control': HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: asset.etag,
    Vary: 'Accept-Encoding',
  };
  if (context.req.header('If-None-Match') === asset.etag) return context.body(null, 304, headers);

  const accepted = context.req.header('Accept-Encoding') ?? '';
  const encoding = !COMPRESSED.test(type)
    ? ''
    : accepted.includes('br')
      ? 'br'
      : accepted.includes('gzip')
        ? 'gzip'
        : '';
  if (encoding) headers['Content-Encoding'] = encoding;
  asset.bodies[encoding] ??= compress(await asset.bodies['']!, encoding);
  return context.body(await asset.bodies[encoding], 200, headers);
}

function remember(key: string, asset: Promise<Asset>): Promise<Asset> {
  assets.set(key, asset);
  return asset;
}

async function load(file: string): Promise<Asset> {
  const bytes = new Uint8Array(await readFile(file));
  const etag = `"${createHash('sha1').update(bytes).digest('base64url')}"`;
  return { etag, bodies: { '': Promise.resolve(bytes) } };
}

async function compress(bytes: Bytes, encoding: 'br' | 'gzip' | ''): Promise<Bytes> {
  if (!encoding) return bytes;
  const params = { [constants.BROTLI_PARAM_QUALITY]: 6 };
  return new Uint8Array(
    encoding === 'br' ? await promisify(brotliCompress)(bytes, { params }) : await promisify(gzip)(bytes),
  );
}
