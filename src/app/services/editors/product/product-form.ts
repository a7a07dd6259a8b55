/*
 * Maps a product to an editable form and the form back to a template body or a client's
 * assignment. While it is edited, onIncreaseClientBalanceChange keeps the discount switches in
 * step with the top-up switch. The two body functions only read the form.
 */
import { toBit } from '#core/format/checks';
import { Flag } from '#core/models/record';
import { Product } from '#core/models/services/product';
import { required, Rule } from '#core/ui/form/rules';
import { ProductAssignment, ProductBody } from '../../data/service-bodies';
import * as shared from '../service-form';

export interface ProductForm extends shared.ServiceForm {
  /** The photo's address, or the preview of one that waits for its upload. */
  photo: string | null;
  increase_client_balance: boolean;
  /**
   * Follows increase_client_balance, both on opening and on each change of that switch.
   */
  disableAllowDisccount: boolean;
  stock_turned_on: Flag | undefined;
  stock_quantities: number | null;
  stock_alert: Flag | undefined;
  isMakePayment: boolean;
}

export const productForm = (product: Partial<Product>, opening: shared.Opening): ProductForm => ({
  ...shared.serviceForm(product, opening),
  price: product.product_price || 0,
  photo: product.photo || null,
  increase_client_balance: !!product.increase_client_balance,
  disableAllowDisccount: !!product.increase_client_balance,
  stock_turned_on: product.stock_turned_on,
  stock_quantities: product.stock_quantities || 0,
  stock_alert: product.stock_alert,
  isMakePayment: !!opening.paysAtOnce && !!product.product_price,
});

/**
 * Only an emptied price is refused. A product without a price opens at 0, which passes, so it can
 * be free.
 */
export const PRODUCT_RULES: readonly Rule<ProductForm>[] = [
  shared.NAME_RULE,
  required('price', ({ price }) => price === null),
];

/** A top-up is worth what is paid for it, so it takes no discount. */
export function onIncreaseClientBalanceChange(form: ProductForm, isOn: boolean): void {
  form.disableAllowDisccount = isOn;
  // Both discount switches are cleared for a top-up. Switching it off again unlocks them but does
  // not bring back their earlier values.
  if (isOn) form.allowDiscount = form.allowLimitDisccountPerClient = false;
}

/**
 * An emptied stock quantity is sent as 0, whereas an emptied price goes out as null unless
 * PRODUCT_RULES stop it first.
 */
export const productBody = (form: ProductForm): ProductBody => ({
  ...shared.templateBody(form),
  description: form.description,
  product_price: form.price,
  increase_client_balance: toBit(form.increase_client_balance),
  stock_turned_on: form.stock_turned_on,
  stock_quantities: form.stock_quantities ?? 0,
  stock_alert: form.stock_alert,
});

/**
 * The edited name, description and price go under custom_fields, beside the id of the product they
 * were taken from.
 */
export const assignmentBody = (form: ProductForm, client_id: string): ProductAssignment => ({
  client_id,
  product_id: form.id,
  custom_fields: {
    name: form.name,
    description: form.description,
    product_price: form.price,
    ...shared.trainerAndDiscount(form),
  },
});
