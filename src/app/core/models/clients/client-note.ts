export interface ClientNote {
  readonly id: string;
  /** "yyyy-MM-dd" */
  readonly created_date: string;
  /** Plain text with line breaks, or HTML. */
  readonly note_body: string;
  /** Set by the app: removed, but still listed so that it can be restored. */
  readonly isDeleted?: boolean;
}
