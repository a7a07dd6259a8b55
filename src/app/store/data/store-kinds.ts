import { StoreItem, StoreMembership, StorePackage, StoreProduct } from '#core/models/services/store-item';
import { StoreKindKey } from '#core/models/services/store-setting';
import { TermsPlace } from '#core/models/services/terms-place';

interface StoreKind {
  readonly title: string;
  readonly plural: string;
  readonly categoriesTitle: string;
  /** Marks a card of the list. */
  readonly label: string;
  readonly emptyImage: string;
  readonly emptyText: string;
  readonly termsPlace: TermsPlace;
  readonly hasPaypal: boolean;
  readonly model: new (record: object) => StoreItem;
}

/** What differs between the pages of the three kinds. */
export const STORE_KINDS: Readonly<Record<StoreKindKey, StoreKind>> = {
  package: {
    title: 'Package',
    plural: 'Packages',
    categoriesTitle: 'Package categories',
    label: 'PACKAGE',
    emptyImage: 'assets/img/client_packages_empty.svg',
    emptyText: 'There are no package in this category',
    termsPlace: TermsPlace.PURCHASING_PACKAGE,
    hasPaypal: true,
    model: StorePackage,
  },
  membership: {
    title: 'Membership',
    plural: 'Memberships',
    categoriesTitle: 'Membership categories',
    label: 'MEMBERSHIP',
    emptyImage: 'assets/img/client_memberships_empty.svg',
    emptyText: 'There are no membership in this category',
    termsPlace: TermsPlace.PURCHASING_MEMBERSHIP,
    hasPaypal: false,
    model: StoreMembership,
  },
  product: {
    title: 'Product',
    plural: 'Products',
    categoriesTitle: 'Product categories',
    label: '',
    emptyImage: 'assets/img/client_products_empty.svg',
    emptyText: 'There are no product in this category',
    termsPlace: TermsPlace.PURCHASING_PRODUCT,
    hasPaypal: true,
    model: StoreProduct,
  },
};

export const KIND_KEYS = Object.keys(STORE_KINDS) as readonly StoreKindKey[];
