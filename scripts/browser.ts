import { spawn } from 'node:child_process';
import { createReadStream, createWriteStream, existsSync } from 'node:fs';
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { delimiter, join, resolve } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { createBrotliDecompress } from 'node:zlib';
import type { LaunchOptions } from '@playwright/test';

const PACKAGE = resolve(import.meta.dirname, '../node_modules/@sparticuz/chromium');
const NAMES = ['google-chrome', 'google-chrome-stable', 'chromium', 'chrome'];

/** The package's own fonts come first; those of the machine add further characters. */
const FONTS = `<fontconfig>
  <dir prefix="relative">fonts</dir>
  <dir>/usr/share/fonts</dir>
  <cachedir prefix="xdg">fontconfig</cachedir>
</fontconfig>`;

/** How Playwright starts a browser here: the one named in CHROMIUM, a Chrome on PATH, or the one that npm brought. */
export async function browser(): Promise<LaunchOptions> {
  const installed = process.env['CHROMIUM'] ?? onPath();
  if (installed) return { executablePath: installed };
  // The package holds a browser for Linux; elsewhere Chrome is installed, though seldom on PATH.
  if (process.platform !== 'linux') return { channel: 'chrome' };

  const folder = join(PACKAGE, 'unpacked');
  if (!existsSync(folder)) await unpack(folder);
  return {
    executablePath: join(folder, 'chromium'),
    env: { ...process.env, LD_LIBRARY_PATH: join(folder, 'lib'), FONTCONFIG_PATH: folder },
  };
}

function onPath(): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find((file) => existsSync(file));
}

/** Unpacks under another name first, so that a parallel run never finds an incomplete folder. */
async function unpack(folder: string): Promise<void> {
  const unfinished = `${folder}-${process.pid}`;
  await mkdir(unfinished, { recursive: true });
  const inflate = (name: string, target: NodeJS.WritableStream) =>
    pipeline(createReadStream(join(PACKAGE, 'bin', name)), createBrotliDecompress(), target);
  await Promise.all([
    inflate('chromium.br', createWriteStream(join(unfinished, 'chromium'), { mode: 0o755 })),
    ...['al2023', 'fonts', 'swiftshader'].map((name) => untar((tar) => inflate(`${name}.tar.br`, tar), unfinished)),
  ]);
  await writeFile(join(unfinished, 'fonts.conf'), FONTS);
  await rename(unfinished, folder).catch(() => rm(unfinished, { recursive: true }));
}

function untar(fill: (input: NodeJS.WritableStream) => Promise<void>, folder: string): Promise<void> {
  return new Promise((done, reject) => {
    const tar = spawn('tar', ['-x', '-C', folder], { stdio: ['pipe', 'inherit', 'inherit'] });
    tar.once('error', reject);
    tar.once('exit', (code) => (code ? reject(new Error(`tar ended with code ${code}`)) : done()));
    fill(tar.stdin).catch(reject);
  });
}
