import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import type { MenuEntry } from '#core/ui/layout/menu';

export type DocumentAction = 'unshare' | 'share' | 'view' | 'edit' | 'download' | 'remove';

/** The client whose uploads these are. Changes go to that client's files, and otherwise to the shared documents. */
export type DocumentOwner = Pick<Client, 'id' | 'first' | 'last'>;

/** How the menu of one list of documents differs from the full one. */
export interface DocumentMenu {
  readonly owner?: DocumentOwner;
  readonly hidden?: readonly DocumentAction[];
  /** These run over the open menu, which closes only when they succeed. */
  readonly staysOpenFor?: readonly DocumentAction[];
  readonly opensDownload?: boolean;
  readonly removeLabel?: string;
}

export const READ_ONLY: readonly DocumentAction[] = ['share', 'unshare', 'edit', 'remove'];

export function documentEntries(
  { is_shared }: Pick<SharedDocument, 'is_shared'>,
  { hidden = [], removeLabel = 'Remove' }: DocumentMenu,
): MenuEntry<DocumentAction>[] {
  const entries: MenuEntry<DocumentAction>[] = [
    is_shared
      ? { key: 'unshare', label: 'Unshare', icon: 'lock-closed-outline' }
      : { key: 'share', label: 'Share', icon: 'share-social-outline' },
    { key: 'view', label: 'View', icon: 'eye-outline', isInTap: true },
    { key: 'edit', label: 'Edit', icon: 'create-outline' },
    { key: 'download', label: 'Download', icon: 'download-outline', isInTap: true },
    { key: 'remove', label: removeLabel, icon: 'trash-outline', isDanger: true },
  ];
  return entries.filter(({ key }) => !hidden.includes(key));
}
