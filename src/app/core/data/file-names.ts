import { SharedDocument } from '../models/clients/shared-document';

/** "Plan.final.pdf" is "Plan.final" and ".pdf". A name without an extension stays whole. */
export function splitName(name: string): { readonly stem: string; readonly suffix: string } {
  const dot = name.lastIndexOf('.');
  return dot > 0 ? { stem: name.slice(0, dot), suffix: name.slice(dot) } : { stem: name, suffix: '' };
}

/** By the media type, or else by the file's own name. */
export function extensionOf({ name, type }: Pick<File, 'name' | 'type'>): string {
  const known = Object.entries(SharedDocument.MIME_TYPES).find(([, mimeType]) => mimeType === type);
  return known?.[0] ?? splitName(name).suffix.slice(1).toLowerCase();
}

/** The name that a picked file is uploaded under: the extension is added unless the name contains it anywhere. */
export function uploadName(filename: string, extension: string): string {
  const name = filename.trim();
  const comparable = (text: string) => text.toLowerCase().replace(/\bjpeg$/, 'jpg');
  return comparable(name).includes(comparable(extension)) ? name : `${name}.${extension}`;
}

/** The device picks the viewer by the extension, which a stored name may lack. */
export function downloadName({ public_filename, extension }: SharedDocument): string {
  const isComplete = !extension || public_filename.toLowerCase().endsWith(`.${extension.toLowerCase()}`);
  return isComplete ? public_filename : `${public_filename}.${extension}`;
}
