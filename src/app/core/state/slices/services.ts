import type { ClassTemplate } from '../../models/calendar/class-template';
import type { SessionTemplate } from '../../models/calendar/session-template';
import type { Product } from '../../models/services/product';
import type { ServiceMembership } from '../../models/services/service-membership';
import type { ServicePackage } from '../../models/services/service-package';
import { itemState } from '../item-state';
import { ListState, listState } from '../list-state';
import { live } from '../live';
import { Topic } from '../topics';

export type CatalogueItem = ServicePackage | ServiceMembership | Product;
export type EventTemplate = ClassTemplate | SessionTemplate;

/** Packages, memberships or products, with their categories. */
export class ServiceCategoryListState extends ListState<CatalogueItem> {
  override pageSize = 0;
  /** Each item says how many clients hold it. */
  override follows: readonly Topic[] = ['holdings'];
  categories = itemState<readonly { readonly id: string; readonly name: string }[]>({ setting: [] });
  currentCategoryId: string | null = null;
}

export class ServicesState {
  package = live(new ServiceCategoryListState());
  membership = live(new ServiceCategoryListState());
  product = live(new ServiceCategoryListState());
  sessionTemplate = listState<EventTemplate>({ pageSize: 0 });
  classTemplate = listState<EventTemplate>({ pageSize: 0 });
}
