import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** What the build settings say of the app. */
export interface AppIdentity {
  readonly appId: string;
  readonly appName: string;
}

export interface AppVersion {
  readonly version: string;
  /** Stores take an upload only with a higher number than the last. */
  readonly build: number;
}

type Change = (text: string) => string;

/** Every change can be applied again and again: it runs after each `cap sync`. */
export function edit(file: string, ...changes: Change[]): void {
  try {
    writeFileSync(
      file,
      changes.reduce((text, change) => change(text), readFileSync(file, 'utf8')),
    );
  } catch (cause) {
    throw new Error(`Cannot complete ${file}`, { cause });
  }
}

export function write(file: string, text: string): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
}

/** Puts `value` behind the pattern's first group. Throws when a new Capacitor template no longer has the place. */
export const setValue =
  (pattern: RegExp, value: string): Change =>
  (text) => {
    if (text.search(pattern) < 0) throw new Error(`Nothing matches ${String(pattern)}`);
    return text.replace(pattern, (_, before: string) => before + value);
  };

/** Inserts `addition` in front of each match of `place`, unless the file holds `mark` already. */
export const addOnce =
  (mark: string, place: RegExp, addition: string): Change =>
  (text) =>
    text.includes(mark) ? text : setValue(new RegExp(`()(?=${place.source})`, place.flags), addition)(text);

export const escapeXml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');
