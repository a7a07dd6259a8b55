import { ApiReply, content, judge, withMember } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { PaypalOrder, PaypalOrderData } from './paypal-order';

const SETUP = 'client_pay_pall_setup_order';
const CHECK = 'client_pay_pall_check_pay';

/** What the server is asked about PayPal orders. */
export abstract class PaypalRequests extends ApiService {
  /** False also when the request fails. */
  paypalCheckPay = async (order_id: string) =>
    judge(withMember(await this.setQuietly(CHECK, { order_id }), CHECK), content).is === 'done';

  /** Whether the server accepted the cancellation. It expects the set-up request to be sent once more before it. */
  protected async paypalCancelOrder(order: string, data: PaypalOrderData): Promise<boolean> {
    await this.setQuietly(SETUP, data);
    return judge(await this.setQuietly('client_pay_pall_cancel_order', { order })).is === 'done';
  }

  protected async requestOrder(data: PaypalOrderData): Promise<ApiReply<PaypalOrder> | undefined> {
    const reply = withMember<PaypalOrder>(await this.hapiSet(SETUP, data), SETUP);
    // The server may send an error in place of the order's id.
    const { error } = Object(reply?.data?.order_id) as { readonly error?: string };
    return error ? { error } : reply;
  }

  private setQuietly(action: string, payload: object): Promise<ApiReply | undefined> {
    const body = { token: this.storage.getToken(), [action]: payload };
    return this.post(`/data/set/${action}/`, body).catch(() => undefined);
  }

  // No screen uses what follows.

  paypalReturnOrder = (order_id: string) => this.hapiSet('client_pay_pall_return_order', { order_id });
}
