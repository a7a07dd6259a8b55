/*
 * Converts invoice lines between their saved and their working form, and merges newly picked lines
 * into held ones. A linked line is known by its type and id, a custom line by its `key`. Counted
 * keys go up from 1 through the shared `lastKey`, while custom lines loaded by index count down
 * from -1, so the two ranges never meet.
 */
import { Amount } from '#core/format/money';
import { Invoice, InvoiceCharge, SavedLine } from '#core/models/payments/invoice';

/**
 * Names the saved field that holds the link for each type. A type without an entry is treated as
 * custom when loaded.
 */
const ID_FIELDS: Readonly<Record<string, Extract<keyof SavedLine, `${string}_id`>>> = {
  [Invoice.ITEM_TYPE_EVENT]: 'events_clients_id',
  [Invoice.ITEM_TYPE_PACKAGE]: 'packages_clients_id',
  [Invoice.ITEM_TYPE_MEMBERSHIP]: 'membership_client_owings_id',
  [Invoice.ITEM_TYPE_PRODUCT]: 'store_products_clients_id',
};

let lastKey = 0;

export function customLine(
  description: string,
  charge: Amount,
  type: string = Invoice.ITEM_TYPE_PRODUCT,
  key = ++lastKey,
): InvoiceCharge {
  return { id: null, key, type, description, charge, original_cost: charge };
}

/** A custom line has the same key each time that the invoice is loaded. */
export function fromSavedLine(line: SavedLine, index = 0): InvoiceCharge {
  const { type, description, charge } = line;
  const id = ID_FIELDS[type] && line[ID_FIELDS[type]];
  return id
    ? { id, type, description, charge, original_cost: charge }
    : customLine(description, charge, type, -1 - index);
}

/**
 * Saves `original_cost`, because `charge` may be the amount shown without tax: 110 at 10%
 * exclusive shows 100 but is saved as 110.
 */
export function toSavedLine({ id, type, description, original_cost }: InvoiceCharge): SavedLine {
  return { type, description, charge: original_cost, ...(ID_FIELDS[type] && { [ID_FIELDS[type]]: id }) };
}

const identityOf = ({ id, type, key }: InvoiceCharge) => (id ? `${type} ${id}` : key);

/** Adds the picked lines that are not held yet. Held lines keep their edits. */
export function appendLines(held: readonly InvoiceCharge[], picked: readonly InvoiceCharge[]): InvoiceCharge[] {
  const known = new Set(held.map(identityOf));
  return [...held, ...picked.filter((line) => !known.has(identityOf(line)))];
}
