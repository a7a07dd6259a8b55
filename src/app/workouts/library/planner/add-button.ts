/** The page's floating button, as the current tab defines it. */
export interface AddButton {
  readonly label: string;
  readonly icon?: string;
  readonly isOff?: boolean;
  readonly open: () => unknown;
}
