import type { Flag, NewTable, Row } from './table';

/** The bytes behind a photo or a document; `address` lies below the base address and cannot be guessed. */
export interface FileRecord extends Row {
  address: string;
  type: string;
  bytes: Uint8Array<ArrayBuffer>;
}

export interface DocumentRecord extends Row {
  kind: 'client' | 'business' | 'vaccine' | 'form' | 'assessment';
  client_id: string;
  assessment_id: string;
  /** With its extension. */
  public_filename: string;
  address: string;
  /** With all clients for one of the business, else with its client. */
  is_shared: Flag;
  rotate: number;
  uploaded_date: string;
}

export const fileTables = (table: NewTable) => ({
  files: table<FileRecord>(),
  documents: table<DocumentRecord>(),
});
