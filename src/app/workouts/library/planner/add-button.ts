/** What the page's floating button is for, as the tab that shows says. */
export interface AddButton {
  readonly label: string;
  readonly icon?: string;
  readonly isOff?: boolean;
  readonly open: () => unknown;
}
