import { plainText } from '#core/format/plain-text';
import { RememberedAccount } from '#core/models/account/remembered-account';
import { toPhotoUrl } from '#core/models/value-parsers';

export type Remembered = ReturnType<typeof remembered>;

/** A remembered account with what its avatar and its row show. */
export function remembered(account: RememberedAccount) {
  const fullName = plainText(account.name);
  const [first, last] = fullName.split(' ');
  return { ...account, photo: toPhotoUrl(account.photo), fullName, first, last, isClient: !!account.client_id };
}
