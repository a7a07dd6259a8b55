import { StoreSetting } from '../../models/services/store-setting';
import { StorageKeys } from '../../storage/storage-keys';
import { ItemState } from '../item-state';
import { live } from '../live';
import { ServiceCategoryListState } from './services';

export class StoreState extends ItemState<StoreSetting> {
  package = live(new ServiceCategoryListState());
  membership = live(new ServiceCategoryListState());
  product = live(new ServiceCategoryListState());

  constructor() {
    super({ setting: new StoreSetting(), timeRefresh: StorageKeys.TIME_REFRESH_3MINS });
  }
}
