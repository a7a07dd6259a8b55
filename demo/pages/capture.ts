/*
 * Maps URL prefixes to small Hono apps that answer what a payment capture page loads from
 * elsewhere: provider scripts, a logo and a contract as PDF. Each value is a factory, and a route
 * inside its app leaves out the prefix that the key holds. The contract's factory also takes the
 * database, from which it reads the payment schedule.
 */
import { Hono } from 'hono';
import type { Room } from '../engine/action';
import { pdf } from '../rules/pdf';
import { signatureOf } from '../engine/secrets';
import { script } from './script';

/**
 * An SVG although its route ends in .png; the Content-Type sent with it tells the browser how to
 * read it.
 */
const LOGO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 32" font-family="sans-serif" font-weight="bold">
  <rect x="1" y="1" width="118" height="30" rx="6" fill="none" stroke="#555" />
  <text x="60" y="21" text-anchor="middle" fill="#555">Direct Debit</text></svg>`;

/** The stand-ins for the gateways' scripts, and the documents of a direct debit. */
export const capturePages: Room['pages'] = {
  '/demo/stripe': () => new Hono().get('/v3.js', script('stripe')),
  '/demo/plaid': () => new Hono().get('/link.js', script('plaid')),
  '/demo/ezidebit': () => new Hono().get('/ezidebit.js', script('ezidebit')),
  '/images': () =>
    new Hono().get('/direct_debit2x.png', ({ body }) => body(LOGO, 200, { 'Content-Type': 'image/svg+xml' })),
  '/demo/pts/clientpaycontracts': ({ db }) =>
    new Hono().get('/getcontractpdf/contract_id/:key', async ({ req, body, notFound }) => {
      // The address carries the signature of a schedule's id in place of the id, so ids are signed
      // one after the other until one matches.
      const schedule = db.recurring_payments.find(({ id }) => signatureOf(id) === req.param('key'));
      if (!schedule) return notFound();
      const rows = [
        ['Payment', schedule.name],
        ['Amount', schedule.amount],
        ['First debit', schedule.start_date],
      ];
      return body(await pdf('Direct Debit Request', [{ rows }]), 200, { 'Content-Type': 'application/pdf' });
    }),
};
