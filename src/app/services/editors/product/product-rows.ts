/*
 * Lists the rows of the product editor for a template and for a client's assignment, with stock
 * control as a list of its own. Rows refer to ProductForm fields by name, and their callbacks
 * change the form where one choice rules out another.
 */
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { ServiceEditor } from '../service-editor';
import { costSpecial } from '../service-form';
import * as shared from '../shared-rows';
import { onIncreaseClientBalanceChange, ProductForm } from './product-form';

type Editor = ServiceEditor<ProductForm>;

const { heading, slot, toggle } = rowsFor<ProductForm>();

export const templateRows = (editor: Editor): Rows<ProductForm> => [
  ...shared.nameRows(editor),
  heading(),
  shared.categoryRow(editor),
  shared.priceRow(editor),
  toggle('increase_client_balance', "Use amount as a top-up 'credit' to the client's balance", {
    tooltip:
      "If enabled, when a client purchases this product it will credit their financial balance that amount, with no related 'charge', meaning they will have funds loaded onto their account for later use/deduction",
    changed: onIncreaseClientBalanceChange,
  }),
  shared.paymentCategoryRow(editor),
];

/**
 * Needs no editor, so it is a constant and not a function. The quantity is a slot, whose content
 * must be supplied by whoever shows these rows.
 */
export const STOCK_ROWS = [
  toggle('stock_turned_on', 'Stock control', {
    tooltip: 'Set the available quantities of this product',
    whileOn: [
      slot('quantity'),
      toggle('stock_alert', 'Alert', { tooltip: 'This will email notify you once the stock reaches 0' }),
    ],
  }),
];

export function assignmentRows(editor: Editor): Rows<ProductForm> {
  const { form } = editor;
  // `&&=` can only withdraw the payment: once a change brings the cost to 0 the switch goes off,
  // and a higher price later does not turn it back on.
  const changed = () => (form.isMakePayment &&= costSpecial(form) > 0);
  return [
    shared.trainerRow(editor),
    ...shared.nameRows(editor),
    heading(),
    ...shared.discountedPriceRows(editor, { changed }, 'Product price'),
    shared.makePaymentRow(editor),
  ];
}
