/*
 * Handles invoices from the choice of billable items through preview, saving, mailing and PDF to
 * payments and deletion. Trainers work under the rights in `BOOKS`, while clients get their own
 * list, the preview and the PDF. Single invoices are fetched with `invoiceFor`, several at once
 * with `namedInvoices`, and lists with `pageFor`. An invoice's lines and payments are separate
 * records that point to it, so deleting has to deal with them too. The catch-up step mails the
 * invoices whose scheduled time has come.
 */
import { Invoice } from '#core/models/payments/invoice';
import { InvoiceSettings } from '#core/models/payments/invoice-settings';
import { anyClient, ByClient, ByTrainer, client, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import { storeFile } from '../engine/files';
import { billableRows, BILLABLES, Kind } from '../rules/invoices/billables';
import { composeSaved, invoicePdf, invoiceView, mailInvoice, previewAnswer } from '../rules/invoices/documents';
import { previewInvoice, saveInvoice } from '../rules/invoices/invoice-saving';
import {
  invoiceAnswer,
  invoiceFor,
  linesOf,
  ownInvoiceAnswer,
  paidOf,
  paymentsOf,
  settingsOf,
  statusOf,
  totalOf,
} from '../rules/invoices/invoices';
import { entryOf } from '../rules/named';
import { cents } from '../rules/payments/money';
import { sliceOf, typeTitle } from '../rules/payments/statements';
import { idsFrom, text } from '../rules/texts';

const BOOKS = ['FINANCES', 'CLIENTS_FINANCE'] as const;
/**
 * Maps each kind of billable to the request field that holds its chosen ids. `invoice_items` walks
 * this table and keeps only ids found among the client's own billables, so an id of another client
 * yields no row. The keys must be valid kinds, because they are cast to `Kind` there.
 */
const CHOSEN_IDS = {
  event: 'events_ids',
  package: 'packages_ids',
  membership: 'memberships_owings_ids',
  product: 'products_ids',
};

/**
 * Builds the handler that lists one kind of billable, cut to the slice that the body asks for.
 */
const billables = (kind: Kind) => trainer(BOOKS, (call) => sliceOf(billableRows(call, kind), call.body));

export const invoices: Room = {
  get: {
    [Invoice.SETTING_REQUEST]: trainer([...BOOKS, 'SETTINGS'], ({ db }) => settingsOf(db)),
    [Invoice.HISTORY_REQUEST]: trainer(BOOKS, (call) =>
      pageFor(call, idsFrom(call.body.clients)).map((invoice) => invoiceAnswer(call.db, invoice)),
    ),
    client_invoices: client((call) =>
      pageFor(call, [call.user.id]).map((invoice) => ownInvoiceAnswer(call.db, invoice)),
    ),

    [Invoice.GET_PREVIEW_REQUEST]: trainerOrClient(BOOKS, (call) => {
      const invoice = invoiceFor(call, call.body.iid);
      // The view needs the logo as an address that can be opened, so `withLogo` is applied; the
      // PDF below is composed without that step.
      const view = invoiceView(withLogo(call, composeSaved(call.db, call.business, invoice)));
      return { view, status: statusOf(call.db, invoice) };
    }),
    [Invoice.GET_INVOICE_PREVIEW_INFO]: anyClient(
      trainer(BOOKS, (call) => previewAnswer(withLogo(call, previewInvoice(call)))),
      'invoice_id',
    ),
    [Invoice.GET_INVOICE_PDF_INFO]: trainerOrClient(BOOKS, async (call) => {
      const invoice = invoiceFor(call, call.body.iid);
      const bytes = await invoicePdf(call.db, composeSaved(call.db, call.business, invoice));
      const file_name = `Invoice ${invoice.prefix}${invoice.number}.pdf`;
      // The PDF is generated anew and stored on every request; both address fields of the answer
      // lead to that one file.
      const address = call.address(storeFile(call.db, file_name, bytes));
      return { original_file: address, web_path: address, file_name, filesize: bytes.length, extension: 'pdf' };
    }),
    invoice_payments: trainer(BOOKS, (call) => {
      // Sliced as a list first, then turned into an object keyed by payment id.
      const payments = sliceOf(paymentsOf(call.db, invoiceFor(call, call.body.iid)), call.body);
      return Object.fromEntries(
        payments.map(({ id, date, amount, type }) => [id, { date, amount, type: typeTitle(call.business, type) }]),
      );
    }),

    client_invoice_events: billables('event'),
    client_invoice_packages: billables('package'),
    client_invoice_memberships: billables('membership'),
    client_invoice_products: billables('product'),
    invoice_items: trainer(BOOKS, (call) =>
      Object.entries(CHOSEN_IDS).flatMap(([type, member]) =>
        BILLABLES[type as Kind](call, call.clientFor(call.body.cid).id)
          .filter(({ id }) => idsFrom(call.body[member]).includes(id))
          .map(({ id, description, cost }) => ({ id, type, description, cost, original_cost: cost })),
      ),
    ),
  },

  set: {
    [Invoice.SETTING_REQUEST]: trainer('SETTINGS', ({ db, body }) => {
      const settings = settingsOf(db);
      // The sent values are laid over a copy of the current settings. Fields left out keep their
      // value, and the stored settings stay untouched until the checks have passed.
      const sent = new InvoiceSettings(Object.assign({}, settings, body.invoices_settings));
      const { tax_rate, invoice_personal_id_start } = sent;
      // Written as a negated range so that undefined and NaN are refused as well; testing for < 0
      // or > 100 would let both through.
      if (!(tax_rate! >= 0 && tax_rate! <= 100)) throw new Refusal('The tax rate must be between 0 and 100');
      // Refuses fractions such as 1.5, and also a number sent as text.
      if (!Number.isSafeInteger(invoice_personal_id_start))
        throw new Refusal('The first number must be a whole number');
      // The last argument puts the stored minimal number back over whatever was sent, so a request
      // cannot change it.
      Object.assign(settings, sent, { invoice_personal_id_minimal: settings.invoice_personal_id_minimal });
      return true;
    }),
    invoice: anyClient(
      trainer(BOOKS, (call) => ({ success: saveInvoice(call) })),
      'invoice_id',
    ),
    [Invoice.SEND_EMAIL_REQUEST]: anyClient(
      trainer(BOOKS, (call) => ({
        success: true,
        details: namedInvoices(call).map((invoice) => mailInvoice(call.db, call.clock, call.business, invoice)),
      })),
    ),
    [Invoice.DELETE_INVOICE_REQUEST]: anyClient(
      trainer(BOOKS, (call) => {
        const { db } = call;
        for (const { id } of namedInvoices(call)) {
          // Payments outlive the invoice: they are only released, and with an empty `invoice_id`
          // they can be assigned to another one. The lines have no use without it and are removed.
          for (const payment of db.payments.where({ invoice_id: id })) payment.invoice_id = '';
          db.invoice_lines.remove({ invoice_id: id });
          db.invoices.remove({ id });
        }
      }),
    ),
    assign_payment: trainer(BOOKS, (call) => {
      const { db, body } = call;
      const [invoice, payment] = [invoiceFor(call, body.iid), entryOf(db.payments, body.pid)];
      // The payment must belong to the invoice's client, be free of any other invoice and have an
      // empty `status`.
      if (payment.client_id !== invoice.client_id || payment.invoice_id || payment.status)
        throw new Refusal('This payment cannot be assigned');
      // Compared in cents. With a total of 10000 and 6000 already paid, a payment of 4000 fits
      // exactly and 4001 is refused; a payment is not split.
      if (paidOf(db, invoice) + cents(payment.amount) > totalOf(linesOf(db, invoice)))
        throw new Refusal('The payment exceeds what is due');
      payment.invoice_id = invoice.id;
    }),
  },

  catchUp(db, clock, business) {
    // An empty `scheduletime` means that nothing is planned; a time equal to now is already due.
    const due = db.invoices.where(({ scheduletime }) => scheduletime && scheduletime <= clock.time());
    for (const invoice of due) mailInvoice(db, clock, business, invoice);
  },
};

/**
 * The whole list is resolved before the caller mails or deletes anything, so if one id fails in
 * `invoiceFor`, none of the invoices has been touched.
 */
const namedInvoices = (call: ByTrainer) => idsFrom(call.body.ids).map((number) => invoiceFor(call, number));

/**
 * Returns a copy with the logo's path turned into an address. An empty logo stays empty instead of
 * becoming an address to nothing.
 */
const withLogo = <T extends { logo: string }>({ address }: ByTrainer | ByClient, parts: T) => ({
  ...parts,
  logo: parts.logo && address(parts.logo),
});

/** Newest first; without `clientIds`, of every client whom the caller may see. */
function pageFor({ db, body, sees }: ByTrainer | ByClient, clientIds: readonly string[]) {
  // Invoices of clients who no longer exist are left out. The number sent as `iid` matches
  // anywhere within an invoice number: 12 finds 12, 112 and 120, and an empty one finds all.
  const found = db.invoices
    .where(({ client_id }) => db.clients.get(client_id) && (!clientIds.length || clientIds.includes(client_id)))
    .filter((invoice) => String(invoice.number).includes(text(body.iid)) && sees(invoice));
  // Sorting comes before the slice, so the first slice holds the highest numbers.
  return sliceOf(
    found.sort((a, b) => b.number - a.number),
    body,
  );
}
