/*
 * Decides which catalogue items belong to a category and turns an item into the texts and facts of
 * its card. cardOf handles a product first and then treats packages and memberships together, as
 * these share durations and credits. The kind is found with instanceof, so items must be real
 * model instances: a plain object would be drawn as a package.
 */
import { isSameId } from '#core/base/records-by-id';
import { isSet } from '#core/format/checks';
import { Event } from '#core/models/calendar/event';
import { Product } from '#core/models/services/product';
import { ServiceMembership } from '#core/models/services/service-membership';
import { Services } from '#core/models/services/services';
import { toBoolean } from '#core/models/value-parsers';
import { CatalogueItem } from '#core/state/slices/services';
import { Fact } from '#core/ui/display/facts';

export interface CatalogueCard {
  readonly typeLabel?: string;
  readonly photo?: string;
  readonly price: string;
  readonly badge: string;
  readonly facts: readonly Fact[];
}

/**
 * The "other" category is not stored on items. It collects those that have no category id set.
 */
export function isInCategory({ service_category_id: own }: CatalogueItem, categoryId: string | null): boolean {
  return categoryId === Services.OTHER_CATEGORY_ID ? !isSet(own) : isSameId(own, categoryId);
}

/** Without `openHolders`, as while assigning, the card does not tell who holds the item. */
export function cardOf(
  item: CatalogueItem,
  price: (amount: number) => string,
  openHolders?: () => void,
): CatalogueCard {
  // Without openHolders this is undefined even when the item has active clients. A product with 0
  // holders shows the count but gets no action to open them.
  const holders = openHolders && item.active_clients;
  if (item instanceof Product) {
    // With stock keeping off, the fact's value is false instead of a number.
    const stock = item.stock_quantities;
    return {
      photo: item.photo,
      price: price(item.product_price),
      badge: item.allow_purchase ? 'Online purchasing' : '',
      facts: [
        {
          label: 'Stock level',
          value: toBoolean(item.stock_turned_on) && stock,
          ...(stock <= 0 && { tone: 'danger', hint: String(stock) }),
        },
        { label: 'Active clients', value: holders, open: holders ? openHolders : undefined },
      ],
    };
  }
  // Undefined for a package, so each period read from it below is undefined too and drops out of
  // the text.
  const membership = item instanceof ServiceMembership ? item : undefined;
  const amount = item instanceof ServiceMembership ? item.payment_amount : item.total_cost;
  // A count of 5 with the period "week" reads "5/week", and without a period just "5". An
  // unlimited credit shows no period.
  const credits = (isUnlimited: boolean, count: number, period?: string) =>
    isUnlimited ? Event.UNLIMITED_TITLE : per(String(count), period);
  // An amount of zero or less reads "Free", without a period.
  return {
    typeLabel: membership ? 'MEMBERSHIP' : 'PACKAGE',
    price: amount > 0 ? per(price(amount), membership?.termPeriodStr) : 'Free',
    badge: item.allow_purchase ? 'Online Purchasing' : '',
    facts: [
      { label: 'Duration', value: item.durationStr },
      { label: 'Sessions', value: credits(item.sessionUnlimited, item.count_sessions, membership?.sessionPeriodStr) },
      { label: 'Classes', value: credits(item.classUnlimited, item.count_classes, membership?.classPeriodStr) },
      { label: 'Active Clients', value: holders, open: openHolders },
    ],
  };
}

const per = (text: string, period?: string) => (period ? `${text}/${period}` : text);
