import { Context, Hono } from 'hono';
import { html } from 'hono/html';
import type { Service } from '../engine/service';
import { payOrder } from '../rules/payments/paypal-orders';
import { page } from './layout';

/** PayPal's checkout: pay or cancel, and back to the address that belongs to the choice. */
export function payPages({ db, clock }: Service): Hono {
  const app = new Hono();
  const orderOf = ({ req }: Context) => db.paypal_orders.find({ id: req.query('item_number') ?? '', state: 'open' });
  /** Only addresses of this service: the order's own were made here. */
  const back = (context: Context, name: string) => {
    const address = URL.parse(context.req.query(name) ?? '');
    return address?.origin === new URL(context.req.url).origin ? context.redirect(address.href) : context.notFound();
  };

  app.get('/cgi-bin/webscr', (context) => {
    const order = orderOf(context);
    if (!order) return context.html(page('Pay', html`<p>This order does not exist or is paid already.</p>`), 404);
    return context.html(
      page(
        'Pay',
        html`<p>${context.req.query('item_name')}: ${order.amount} ${context.req.query('currency_code')}</p>
          <form method="post">
            <button name="answer" value="pay">Pay</button>
            <button name="answer" value="cancel">Cancel</button>
          </form>`,
      ),
    );
  });

  app.post('/cgi-bin/webscr', async (context) => {
    const order = orderOf(context);
    const { answer } = await context.req.parseBody();
    if (!order || answer !== 'pay') return back(context, 'cancel_return');
    payOrder(db, clock, order);
    return back(context, 'return');
  });

  app.get('/done', (context) => context.html(page('Paid', html`<p>Thank you. You can go back to the app.</p>`)));
  app.get('/cancelled', (context) => context.html(page('Not paid', html`<p>You can go back to the app.</p>`)));
  return app;
}
