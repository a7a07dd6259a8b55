import { isSameId } from '#core/base/records-by-id';
import { listOf } from '#core/format/lists';

type Shares = readonly string[] | string | null | undefined;

/** The family members with whom something is shared. The server sends a list, or its JSON text. */
export function sharedIds(shares: Shares): readonly string[] {
  try {
    const ids: unknown = typeof shares === 'string' ? JSON.parse(shares) : shares;
    return listOf(ids).map(String);
  } catch {
    return [];
  }
}

export function isSharedWithOthers(shares: Shares, viewerId: string | undefined): boolean {
  const ids = sharedIds(shares);
  return ids.length > 1 || ids.some((id) => !isSameId(id, viewerId));
}

export const sharedFamilyTooltip = (names: readonly string[] | null | undefined) =>
  names?.length ? `Share with: ${names.join(', ')}` : '';
