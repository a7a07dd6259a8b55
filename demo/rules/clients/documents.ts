/*
 * Stores uploaded documents and describes, changes and removes them. A document is split in two:
 * its bytes lie in db.files, its details in db.documents, and the address links them. Adding
 * therefore stores the bytes first to obtain the address, and removing clears both sides.
 */
import { format } from 'date-fns';
import { SharedDocument } from '#core/models/clients/shared-document';
import type { ByClient, ByTrainer } from '../../engine/action';
import { Refusal } from '../../engine/action';
import { extensionOf, storeUpload } from '../../engine/files';
import type { DocumentRecord } from '../../records/files';
import { fromText } from '../dates';
import { flag, int, text } from '../texts';

type Caller = ByTrainer | ByClient;

export function documentAnswer({ db, business, address }: Caller, document: DocumentRecord) {
  // A document without stored bytes is listed with size 0 instead of failing.
  const filesize = db.files.find({ address: document.address })?.bytes.length ?? 0;
  const file = address(document.address);
  return {
    id: document.id,
    client_id: document.client_id,
    assessment_id: document.assessment_id,
    public_filename: document.public_filename,
    extension: extensionOf(document.address),
    filesize,
    size: filesize,
    original_file: file,
    web_path: file,
    is_shared: document.is_shared,
    shared_globally: document.kind === 'business' ? document.is_shared : 0,
    rotate: document.rotate,
    web_date: format(fromText(document.uploaded_date), business.date_format),
    uploaded_date: document.uploaded_date,
  };
}

export async function addDocument(
  { db, clock }: Caller,
  file: unknown,
  details: Pick<DocumentRecord, 'kind'> & Partial<DocumentRecord>,
): Promise<{ success: 1; id: string }> {
  const address = await storeUpload(db, withExtension(file));
  // If the upload fails, the await above throws and no record is added. `details` is spread last
  // and so overrides the defaults.
  const document = db.documents.add({
    client_id: '',
    assessment_id: '',
    public_filename: file instanceof File ? file.name : '',
    address,
    is_shared: 0,
    rotate: 0,
    uploaded_date: clock.time(),
    ...details,
  });
  return { success: 1, id: document.id };
}

/** A name without an extension, such as "pdf notes 1.2", leaves the media type to tell what the file is. */
function withExtension(file: unknown): unknown {
  const known = [...SharedDocument.DOCUMENT_TYPE, ...SharedDocument.PHOTO_TYPE];
  // In "pdf notes 1.2" the extension reads as "2", which is unknown, so with the PDF media type
  // the file becomes "pdf notes 1.2.pdf". A file whose type is not listed either passes unchanged.
  if (!(file instanceof File) || known.includes(extensionOf(file.name))) return file;
  const [extension] = Object.entries(SharedDocument.MIME_TYPES).find(([, type]) => type === file.type) ?? [];
  return extension ? new File([file], `${file.name}.${extension}`) : file;
}

/** `rotate` is false in a request that leaves it alone. */
export function changeDocument(document: DocumentRecord, { public_filename, is_shared, rotate }: Caller['body']): void {
  // Tested before the first assignment, so a refusal changes nothing. is_shared is written each
  // time and has to be sent along.
  if (!text(public_filename)) throw new Refusal('Please enter the file name');
  document.public_filename = text(public_filename);
  document.is_shared = flag(is_shared);
  // 0 is a valid rotation and is stored, which a plain truth test would prevent.
  if (rotate !== false && rotate !== undefined) document.rotate = int(rotate);
}

export function removeDocument({ db }: Caller, { id, address }: DocumentRecord): void {
  // Deleting the record alone would leave the bytes behind with no document pointing to them.
  db.files.remove({ address });
  db.documents.remove({ id });
}
