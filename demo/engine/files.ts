/*
 * Checks an uploaded file and keeps it as a record of its address, content type and bytes.
 * `storeUpload` tests what was sent and hands the bytes to `storeFile`, which picks the type by
 * the name's extension. A failed check throws a `Refusal` before a record is added.
 */
import { randomBytes } from 'node:crypto';
import type { Db } from '../records/db';
import { Refusal } from './action';

const MOST_BYTES = 30 * 1024 * 1024;

const TYPES: Readonly<Record<string, string>> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  pps: 'application/vnd.ms-powerpoint',
  ppsx: 'application/vnd.openxmlformats-officedocument.presentationml.slideshow',
  odt: 'application/vnd.oasis.opendocument.text',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  txt: 'text/plain; charset=utf-8',
  rtf: 'application/rtf',
};
const PHOTOS = ['jpg', 'jpeg', 'png', 'gif'];

export function extensionOf(name: string): string {
  // "Scan.final.PDF" gives "pdf"; a name without an extension gives an empty text, which `TYPES`
  // does not list.
  return /\.(\w+)$/.exec(name)?.[1]?.toLowerCase() ?? '';
}

/** Keeps the bytes under an address that cannot be guessed. The file's own name never becomes part of it. */
export function storeFile(db: Db, name: string, bytes: Uint8Array<ArrayBuffer>): string {
  const extension = extensionOf(name);
  // Looks at own members only: a name ending in ".constructor" would otherwise find an inherited
  // one and be accepted.
  const type = Object.hasOwn(TYPES, extension) && TYPES[extension];
  if (!type) throw new Refusal(`Files of this type are not accepted: ${name}`);
  const address = `files/${randomBytes(12).toString('hex')}.${extension}`;
  db.files.add({ address, type, bytes });
  return address;
}

export async function storeUpload(db: Db, file: unknown, only?: 'photos'): Promise<string> {
  if (!(file instanceof File) || !file.size) throw new Refusal('No file was sent');
  // Comes before `arrayBuffer()`, so a file over the limit is never read here; one of exactly
  // 31,457,280 bytes still passes.
  if (file.size > MOST_BYTES) throw new Refusal('File size limit is 30Mb');
  if (only && !PHOTOS.includes(extensionOf(file.name))) throw new Refusal('Only pictures are accepted');
  return storeFile(db, file.name, new Uint8Array(await file.arrayBuffer()));
}
