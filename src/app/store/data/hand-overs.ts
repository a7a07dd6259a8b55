import type { StoreTrip } from '#bookings/data/store-trip';
import type { StoreItem } from '#core/models/services/store-item';
import type { StoreKindKey } from '#core/models/services/store-setting';

/** Each page hands the trip on to the next, so a booking's restriction ends with the pages that it opened. */
export interface KindHandOver {
  readonly type: StoreKindKey;
  readonly trip?: StoreTrip;
}

export interface ListHandOver extends KindHandOver {
  readonly currentCategoryId: string;
  /** The categories page was skipped. */
  readonly isOnlyOneCategory?: boolean;
}

export interface ItemHandOver extends KindHandOver {
  readonly item: StoreItem;
}
