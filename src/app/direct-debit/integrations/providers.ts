import { Question } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { Environment } from '#core/base/environment';

export interface Provider {
  readonly title: string;
  readonly tagline: string;
  readonly logo: string;
  readonly learnMore: string;
}

const provider = (
  id: string,
  title: string,
  tagline: string,
  learnMore = `${Environment.WEBSITE_URL}/integrations/${id}`,
): Provider => ({
  title,
  tagline,
  logo: `assets/img/logo/${id}.png`,
  learnMore,
});

export const STRIPE = provider('stripe', 'Stripe', 'The new standard in online payments.', Environment.STRIPE_INFO_URL);
export const DEBITSUCCESS = provider('debitsuccess', 'Debitsuccess', 'Direct Debit – A total billing solution.');
export const PAYSMART = provider('paysmart', 'PaySmart', 'A full-suite Direct Debit billing service provider.');
export const EZIDEBIT = provider('ezidebit', 'Ezidebit', 'All your payment needs in one easy place.');
export const GOCARDLESS = provider('gocardless', 'GoCardless', 'Direct Debit made for recurring payments.');
export const PAYPAL = provider('paypal', 'PayPal', 'Money for every moment.', Environment.PAYPAL_HOME_URL);

export const askDisconnect = (name: string, gap = html`<br /><br />`): Question => ({
  header: `Disconnect ${name}`,
  // prettier-ignore
  message: html`Are you sure you want to disconnect ${name}?${gap}<strong>Warning:</strong> All memberships with connected ${name} recurring payments will be cancelled. Also all client Credit Card or Bank Account records will be removed forever.`,
  isDanger: true,
});
