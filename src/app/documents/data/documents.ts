import { Deed } from '#core/feedback/doubts.service';
import { modelsOf } from '#core/format/lists';
import { SharedDocument } from '#core/models/clients/shared-document';

export const ALLOWED_FILES =
  'Allowed files: jpg, jpeg, png, gif, pdf, doc, docx, ppt, pptx, pps, ppsx, odt, xls, xlsx, txt, rtf. File size limit is 30Mb.';

/** A file that was chosen on the device and is not uploaded yet. */
export interface PickedFile {
  /** The name that is offered for it. */
  readonly filename: string;
  readonly extention: string;
  /** As text, such as "1.50 kb". */
  readonly size: string;
  readonly content: File;
}

/** Where an upload goes. */
export interface UploadTarget {
  readonly action: string;
  readonly clientId?: string;
  readonly assessmentId?: string;
  readonly isShared?: boolean;
}

/** Files are identified by size and time: the deed is stored on the device, and a name may hold personal data. */
export const uploadDeed = (files: readonly PickedFile[], { action, clientId = '' }: UploadTarget): Deed => [
  'upload',
  files.map(({ content }) => `${action} ${clientId} ${content.size} ${content.lastModified}`),
];

export const toDocuments = (records: unknown) => modelsOf(SharedDocument, records);

/** The server sends the oldest document first. */
export const newestFirst = (records: readonly object[]) => toDocuments(records).reverse();

/** For files that are saved with the business's own: there, "shared" means shared with all clients. */
export const sharedWithAll = (file: SharedDocument) => file.with({ is_shared: file.shared_globally });
