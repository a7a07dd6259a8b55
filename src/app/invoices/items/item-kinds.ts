import { Amount } from '#core/format/money';
import { withoutTags } from '#core/format/plain-text';
import { Invoice } from '#core/models/payments/invoice';
import { Billable } from '../data/invoice-bodies';

/** One tab of the picker that lists what a client can be billed for. */
export interface ItemKind {
  readonly key: string;
  readonly title: string;
  readonly operation: `getClientInvoice${'Events' | 'Packages' | 'Memberships' | 'Products'}`;
  /** Where the chosen ids are sent. */
  readonly member: 'events_ids' | 'packages_ids' | 'memberships_owings_ids' | 'products_ids';
  /** Besides the invoiced state. */
  readonly filter?: 'dates' | 'active';
  readonly emptyText: string;
  readonly show: (
    row: Billable,
    price: (value: Amount) => string,
  ) => {
    readonly title?: string;
    readonly lines: readonly (string | undefined)[];
    readonly amount: string;
  };
}

const credits = ({ sessions, classes }: Billable) => [`Session: ${sessions ?? ''}`, `Class: ${classes ?? ''}`];

export const ITEM_KINDS: readonly ItemKind[] = [
  {
    key: Invoice.ITEM_TYPE_EVENT,
    title: 'Session/Class',
    operation: 'getClientInvoiceEvents',
    member: 'events_ids',
    filter: 'dates',
    emptyText: 'No session/class found',
    show: ({ date, time, category, location, clients, cost }, price) => ({
      title: [date, time].join(' '),
      lines: [category && `Category: ${category}`, location && `Location: ${location}`, `Client: ${clients ?? ''}`],
      amount: price(cost),
    }),
  },
  {
    key: Invoice.ITEM_TYPE_PACKAGE,
    title: 'Package',
    operation: 'getClientInvoicePackages',
    member: 'packages_ids',
    filter: 'active',
    emptyText: 'No packages found',
    show: (row) => ({ title: row.package_name, lines: credits(row), amount: withoutTags(row.cost) }),
  },
  {
    key: Invoice.ITEM_TYPE_MEMBERSHIP,
    title: 'Membership',
    operation: 'getClientInvoiceMemberships',
    member: 'memberships_owings_ids',
    filter: 'active',
    emptyText: 'No memberships found',
    show: (row) => ({
      title: row.membership_name,
      lines: [...credits(row), row.paid_period],
      amount: withoutTags(row.cost),
    }),
  },
  {
    key: Invoice.ITEM_TYPE_PRODUCT,
    title: 'Product',
    operation: 'getClientInvoiceProducts',
    member: 'products_ids',
    emptyText: 'No products found',
    show: (row) => ({ title: row.name, lines: [row.description], amount: withoutTags(row.price) }),
  },
];
