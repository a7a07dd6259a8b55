import { Fields } from '../item-state';
import { ListState, listState } from '../list-state';
import { live } from '../live';

/** Packages, memberships or products, with their categories. */
export class ServiceCategoryListState extends ListState {
  categories: readonly { readonly id: string; readonly name: string }[] = [];
  currentCategoryId: string | null = null;
  isInitCategories = false;
  lastestUpdateCategories = 0;
  isOnlyOneCategory = false;
  isNoOthers = false;
  currentPackage: Fields | null = null;
  currentMembership: Fields | null = null;
  currentProduct: Fields | null = null;
}

export class ServicesState {
  package = live(new ServiceCategoryListState());
  membership = live(new ServiceCategoryListState());
  product = live(new ServiceCategoryListState());
  sessionTemplate = listState();
  classTemplate = listState();
}
