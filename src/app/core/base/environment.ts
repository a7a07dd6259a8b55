export interface Settings {
  readonly PRODUCTION?: boolean;
  readonly BASE_URL?: string;
  readonly DOMAIN?: string;
  readonly PAYPAL_URL?: string;
  readonly PAYPAL_SANDBOX_URL?: string;
  readonly PAYPAL_SANDBOX_ACCOUNT?: string;
  readonly PAYPAL_SDK_URL?: string;
  readonly STRIPE_SCRIPT_URL?: string;
  readonly PLAID_SCRIPT_URL?: string;
  readonly EZIDEBIT_SCRIPT_URL?: string;
  readonly PLAID_URL?: string;
  readonly EZIDEBIT_AGREEMENT_URL?: string;
  readonly GOCARDLESS_PRIVACY_URL?: string;
  readonly WEBSITE_URL?: string;
  readonly STRIPE_INFO_URL?: string;
  readonly STRIPE_DASHBOARD_URL?: string;
  readonly PAYPAL_HOME_URL?: string;
  readonly DOCUMENTS_URL?: string;
  readonly TALKJS_SCRIPT_URL?: string;
  readonly YOUTUBE_EMBED_URL?: string;
  readonly YOUTUBE_URL?: string;
  readonly BRAND?: string;
  readonly ANDROID_SENDER_ID?: string;
  readonly INTERCOM_APP_ID?: string;
  readonly IP_ECHO_URL?: string;
  readonly TERMS_URL?: string;
  readonly PRIVACY_URL?: string;
}

/** Filled in by scripts/build.ts from the KORVANE_… variables of the shell that builds. */
declare const KORVANE_SETTINGS: Settings | undefined;

const settings: Settings = typeof KORVANE_SETTINGS === 'undefined' ? {} : KORVANE_SETTINGS;
const origin = typeof location === 'undefined' ? '' : location.origin;
const base = settings.BASE_URL ?? origin;
/** The sample business serves its small pages from a folder of its own. */
const site = settings.PRODUCTION ? base : `${base}/demo`;
/** A provider's own address in a release build; otherwise its stand-in in the demo service. */
const provider = (address: string, standIn: string) => (settings.PRODUCTION ? address : `${site}/${standIn}`);

/** The app's only compiled-in configuration. Without settings it talks to its own origin. */
export const Environment = {
  production: settings.PRODUCTION ?? false,
  DOMAIN: settings.DOMAIN ?? base.replace(/^\w+:\/\//, ''),
  BASE_URL: base,
  API_URL: `${base}/hapi`,
  PAYPAL_URL: settings.PAYPAL_URL ?? provider('https://www.paypal.com', 'paypal'),
  PAYPAL_SANDBOX_URL: settings.PAYPAL_SANDBOX_URL ?? provider('https://www.sandbox.paypal.com', 'paypal'),
  PAYPAL_SANDBOX_ACCOUNT: settings.PAYPAL_SANDBOX_ACCOUNT ?? '',
  PAYPAL_SDK_URL: settings.PAYPAL_SDK_URL ?? provider('https://www.paypal.com/sdk/js', 'paypal/sdk/js'),
  STRIPE_SCRIPT_URL: settings.STRIPE_SCRIPT_URL ?? provider('https://js.stripe.com/v3/', 'stripe/v3.js'),
  PLAID_SCRIPT_URL:
    settings.PLAID_SCRIPT_URL ?? provider('https://cdn.plaid.com/link/v2/stable/link-initialize.js', 'plaid/link.js'),
  EZIDEBIT_SCRIPT_URL:
    settings.EZIDEBIT_SCRIPT_URL ??
    provider('https://static.ezidebit.com.au/javascriptapi/js/ezidebit_2_0_0.min.js', 'ezidebit/ezidebit.js'),
  PLAID_URL: settings.PLAID_URL ?? 'https://plaid.com',
  EZIDEBIT_AGREEMENT_URL:
    settings.EZIDEBIT_AGREEMENT_URL ??
    provider('https://static.ezidebit.com.au/ServiceAgreement/AU/1.8/DDR_Service_Agreement.html', 'terms'),
  GOCARDLESS_PRIVACY_URL: settings.GOCARDLESS_PRIVACY_URL ?? provider('https://gocardless.com/privacy', 'privacy'),
  WEBSITE_URL: settings.WEBSITE_URL ?? site,
  STRIPE_INFO_URL: settings.STRIPE_INFO_URL ?? 'https://stripe.com/payments',
  STRIPE_DASHBOARD_URL: settings.STRIPE_DASHBOARD_URL ?? 'https://dashboard.stripe.com',
  PAYPAL_HOME_URL: settings.PAYPAL_HOME_URL ?? 'https://www.paypal.com',
  DOCUMENTS_URL: settings.DOCUMENTS_URL ?? site,
  TALKJS_SCRIPT_URL: settings.TALKJS_SCRIPT_URL ?? provider('https://cdn.talkjs.com/talk.js', 'talkjs/talk.js'),
  YOUTUBE_EMBED_URL: settings.YOUTUBE_EMBED_URL ?? provider('https://www.youtube.com/embed/', 'video/'),
  YOUTUBE_URL: settings.YOUTUBE_URL ?? 'https://www.youtube.com',
  BRAND: settings.BRAND ?? 'quenby',
  ANDROID_SENDER_ID: settings.ANDROID_SENDER_ID ?? '',
  INTERCOM_APP_ID: settings.INTERCOM_APP_ID ?? '',
  IP_ECHO_URL: settings.IP_ECHO_URL ?? `${site}/ip`,
  TERMS_URL: settings.TERMS_URL ?? `${site}/terms`,
  PRIVACY_URL: settings.PRIVACY_URL ?? `${site}/privacy`,
} as const;
