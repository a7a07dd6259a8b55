import type { StoreTrip } from '#bookings/data/store-trip';
import { isSameId } from '#core/base/records-by-id';
import { isSet, isTrue } from '#core/format/checks';
import { modelsOf } from '#core/format/lists';
import { withFlags } from '#core/models/record';
import { Services } from '#core/models/services/services';
import { StoreItem } from '#core/models/services/store-item';
import { StoreKindKey, StoreSetting } from '#core/models/services/store-setting';
import { KindHandOver } from './hand-overs';
import { KIND_KEYS, STORE_KINDS } from './store-kinds';

export interface StoreData extends Partial<Readonly<Record<`${StoreKindKey}s`, readonly object[] | null>>> {
  readonly no_store_available?: unknown;
  readonly clientpay_is_empty?: unknown;
  readonly restricts?: {
    readonly store_items?: readonly string[] | null;
    readonly store_no_memberships_allowed?: unknown;
    readonly client_has_pay_method_connected?: unknown;
    readonly pay_method_card_enabled?: unknown;
    readonly paypal_enabled?: unknown;
  } | null;
  /** Plurals by position. */
  readonly store_items_types_order?: Readonly<Record<string, string>> | readonly string[] | null;
}

const DEFAULT_ORDER = ['packages', 'products', 'memberships'];

export function readStore(data: StoreData, hasGateway: boolean): StoreSetting {
  const restricts = withFlags(data.restricts ?? {});
  const sold = Object.values(restricts.store_items ?? []);
  const listOf = (key: StoreKindKey) => modelsOf(STORE_KINDS[key].model, data[`${key}s`]);
  return new StoreSetting({
    noStoreAvailable: isTrue(data.no_store_available),
    // Keys that are whole numbers come in rising order.
    allowedItems: Object.values(data.store_items_types_order || DEFAULT_ORDER)
      .flatMap((plural) => KIND_KEYS.filter((key) => `${key}s` === plural))
      .filter((key) => sold.includes(key) && !(key === 'membership' && restricts.store_no_memberships_allowed)),
    items: { package: listOf('package'), membership: listOf('membership'), product: listOf('product') },
    clientpay_is_empty: isSet(data.clientpay_is_empty),
    client_has_pay_method_connected: !!restricts.client_has_pay_method_connected,
    pay_method_card_enabled: !!restricts.pay_method_card_enabled,
    paypal_enabled: !!restricts.paypal_enabled,
    only_paypal: !!restricts.paypal_enabled && !restricts.client_has_pay_method_connected,
    account_owner_trainer_has_pay_method_connected: hasGateway,
  });
}

/** The items of a kind; for a booking that takes only certain packages and memberships, only those. */
export function itemsOf(setting: StoreSetting, { type, trip }: KindHandOver): readonly StoreItem[] {
  const items = setting.items?.[type] ?? [];
  if (!trip?.isOnlyPackageMembershipBooking || type === 'product') return items;
  const allowed = (type === 'package' ? trip.allowPackageIds : trip.allowMembershipIds) ?? [];
  return items.filter((item) => allowed.some((id) => isSameId(id, item.id)));
}

/** The rows of the menu; none when the store is empty. No product pays for a booking. */
export function kindsOf(setting: StoreSetting, trip?: StoreTrip) {
  const countOf = (type: StoreKindKey) => itemsOf(setting, { type, trip }).length;
  if (!KIND_KEYS.some(countOf)) return [];
  return (setting.allowedItems ?? [])
    .filter((key) => !trip || key !== 'product')
    .map((key) => ({ key, count: countOf(key) }));
}

export const inCategory = (items: readonly StoreItem[], categoryId: string) =>
  items.filter((item) => isSameId(item.service_category_id || Services.OTHER_CATEGORY_ID, categoryId));
