/** How a payment was made. */
export class PaymentType {
  static readonly CODE = 'paymentstypes';
}
