/*
 * Plays the provider's side of an order in two ways: a hosted checkout page, and a script with a
 * capture address for buttons inside the app. Both look for an open order and settle it through
 * `pay`, at once or after a delay. The checkout then redirects to an address from the query, while
 * the capture answers with a bare status. The checkout's form posts to its own address, so the
 * query with the order number and both return addresses is still there on POST.
 */
import { Context, Hono } from 'hono';
import { html } from 'hono/html';
import type { Service } from '../engine/service';
import type { PaypalOrderRecord } from '../records/finances';
import { payOrder } from '../rules/payments/paypal-orders';
import { page } from './layout';
import { script } from './script';

/** Milliseconds after which the notification of a late payment arrives. */
const LATE = 3000;

/** PayPal's checkout: pay or cancel, and back to the address that belongs to the choice. */
export function payPages({ db, clock }: Service): Hono {
  const app = new Hono();
  const orderOf = ({ req }: Context) => db.paypal_orders.find({ id: req.query('item_number') ?? '', state: 'open' });
  /** Only addresses of this service: the order's own were made here. */
  const back = (context: Context, name: string) => {
    // URL.parse gives null for a missing or relative address, and null then fails the comparison
    // and ends in a 404. An origin is scheme, host and port together, so the same host on another
    // port is refused as well.
    const address = URL.parse(context.req.query(name) ?? '');
    return address?.origin === new URL(context.req.url).origin ? context.redirect(address.href) : context.notFound();
  };

  const pay = (order: PaypalOrderRecord, answer: unknown) => {
    // The state is read when the notification fires, not when it is planned. An order paid late
    // and then paid again at once, within the three seconds, is thus not settled a second time by
    // the timer.
    const notify = () => order.state !== 'paid' && payOrder(db, clock, order);
    // Without unref, a waiting notification would keep the process from ending.
    if (answer === 'late') setTimeout(notify, LATE).unref();
    else notify();
  };

  app.get('/sdk/js', script('paypal'));
  app.post('/capture', async (context) => {
    const { reference_id, amount, answer } = await context.req.parseBody<Record<string, string>>();
    const order = db.paypal_orders.find({ id: reference_id ?? '', state: 'open' });
    // Compared as numbers, so "20" and "20.00" agree. A missing amount becomes NaN, which equals
    // nothing, and the capture is refused.
    if (!order || Number(order.amount) !== Number(amount)) return context.body(null, 422);
    pay(order, answer);
    return context.body(null, 204);
  });

  app.get('/cgi-bin/webscr', (context) => {
    const order = orderOf(context);
    if (!order) return context.html(page('Pay', html`<p>This order does not exist or is paid already.</p>`), 404);
    return context.html(
      page(
        'PayPal',
        html`<p>${context.req.query('item_name')}</p>
          <p style="font-size: 2rem; font-weight: bold; margin: 0">
            ${order.amount} ${context.req.query('currency_code')}
          </p>
          <p>This page stands in for PayPal’s checkout. Choose how it ends.</p>
          <form method="post">
            <button name="answer" value="pay">Pay</button>
            <button name="answer" value="late">Pay, confirmed late</button>
            <button name="answer" value="cancel">Cancel</button>
          </form>`,
      ),
    );
  });

  app.post('/cgi-bin/webscr', async (context) => {
    const order = orderOf(context);
    const { answer } = await context.req.parseBody();
    // Any answer but the two that pay counts as a cancellation, and so does an order that is no
    // longer open.
    if (!order || (answer !== 'pay' && answer !== 'late')) return back(context, 'cancel_return');
    pay(order, answer);
    return back(context, 'return');
  });

  app.get('/done', (context) => context.html(page('Paid', html`<p>Thank you. You can go back to the app.</p>`)));
  app.get('/cancelled', (context) => context.html(page('Not paid', html`<p>You can go back to the app.</p>`)));
  return app;
}
