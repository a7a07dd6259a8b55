/** The list that a change touches; "all_mode" is both. */
export type ListMode = 'active' | 'history' | 'all_mode';

/** What the dialogs of a package or membership close with after a change. */
export interface Changed {
  readonly isChanges: true;
  /** The active list, unless it names another. */
  readonly mode?: ListMode;
}
