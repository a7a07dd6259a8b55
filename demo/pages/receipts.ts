/*
 * Produces the PDF receipt of one payment for a link that carries its token in the query. The
 * route shapes the query into a call, has `admit` check it against `DOWNLOAD`, and passes the
 * admitted call to `receipt`, which collects payment, client and letterhead and lays out the
 * document. A refusal or an expired session becomes a 403, and other errors are thrown on.
 */
import { format } from 'date-fns';
import { Hono } from 'hono';
import { admit } from '../engine/access';
import { ByTrainer, Refusal, SessionExpired, Site, trainer } from '../engine/action';
import { fullName } from '../rules/accounts/people';
import { fromText } from '../rules/dates';
import { letterhead, senderOf } from '../rules/invoices/documents';
import { entryOf } from '../rules/named';
import { cents, fromCents, priceText, sum } from '../rules/payments/money';
import { typeTitle } from '../rules/payments/statements';
import { pdf } from '../rules/pdf';

function receipt({ db, business, body }: ByTrainer) {
  const { id, client_id, date, amount, refunded_amount, type, notes, status } = entryOf(db.payments, body.payment_id);
  const client = db.clients.get(client_id)!;
  const head = letterhead(db, business, client);
  const price = (value: string) => priceText(business, value);
  const what = [`${typeTitle(business, type)} payment`, status && `(${status})`, notes].filter(Boolean).join(' ');
  // `amount` is what remains after refunds, so the first row adds the refund back: 70 kept and 30
  // refunded print as 100, then -30, then a total of 70. The refund's row is left out when it
  // comes to zero cents. A payment that has a status counts as not paid, and its total is 0.
  const rows = [
    [what, price(fromCents(sum([amount, refunded_amount])))],
    ...(cents(refunded_amount) ? [['Refunded', `-${price(refunded_amount)}`]] : []),
    ['Total paid', price(status ? '0' : amount)],
  ];
  // Filtering before joining avoids a dangling comma when the client has no address.
  const from = [fullName(client), head.clientAddress].filter(Boolean).join(', ');
  return pdf(
    `Receipt ${id}`,
    [
      { heading: head.from },
      [...senderOf(head).slice(1), head.registration].filter(Boolean).join('\n'),
      `Received from ${from} on ${format(fromText(date), 'dd MMMM yyyy')}`,
      { head: ['Description', 'Amount'], rows, figures: 1 },
    ],
    db.files.find({ address: head.logo })?.bytes,
  );
}

/**
 * Binds the document to the finance rights that a caller needs. `admit` returns the call and not
 * the PDF, so the route runs `receipt` itself afterwards.
 */
const DOWNLOAD = trainer(['FINANCES', 'CLIENTS_FINANCE'], receipt);

/** The link is admitted like an action: by its token, the caller's rights, and whose payment it is. */
export const receiptPages = ({ db, clock }: Site) =>
  new Hono().get('/downloadreceiptpdf', async ({ req, body, text }) => {
    const call = { db, all: db, clock, address: String, token: req.query('t') ?? '' };
    try {
      // Moves the payment's id from the query to the body, where `receipt` looks for it.
      const admitted = admit(DOWNLOAD, { ...call, body: { payment_id: req.query('payment_id') } }) as ByTrainer;
      return body(await receipt(admitted), 200, { 'Content-Type': 'application/pdf' });
    } catch (reason) {
      if (reason instanceof Refusal || reason instanceof SessionExpired) return text('No permission', 403);
      throw reason;
    }
  });
