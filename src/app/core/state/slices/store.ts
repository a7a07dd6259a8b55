import type { StoreChoices } from '../../models/services/store-item';
import { StoreSetting } from '../../models/services/store-setting';
import { StorageKeys } from '../../base/storage-keys';
import { ItemState, itemState } from '../item-state';

const categories = () => itemState<readonly { readonly id: string; readonly name: string }[]>({ setting: [] });

export class StoreState extends ItemState<StoreSetting> {
  // All categories of each kind, also those that hold nothing on sale.
  package = categories();
  membership = categories();
  product = categories();
  /** By kind and id, so that an item's page opens as it was left, until the store loads again. */
  choices = new Map<string, StoreChoices>();

  constructor() {
    super({ setting: new StoreSetting(), timeRefresh: StorageKeys.TIME_REFRESH_3MINS });
  }
}
