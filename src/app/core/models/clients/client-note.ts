export interface ClientNote {
  readonly id: string;
  /** "yyyy-MM-dd" */
  readonly created_date: string;
  /** Plain text with line breaks, or HTML. */
  readonly note_body: string;
}
