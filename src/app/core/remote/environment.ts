export interface Settings {
  readonly PRODUCTION?: boolean;
  readonly BASE_URL?: string;
  readonly DOMAIN?: string;
  readonly PAYPAL_URL?: string;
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

/** The app's only compiled-in configuration. Without settings it talks to the address that served it. */
export const Environment = {
  production: settings.PRODUCTION ?? false,
  DOMAIN: settings.DOMAIN ?? base.replace(/^\w+:\/\//, ''),
  BASE_URL: base,
  API_URL: `${base}/hapi`,
  PAYPAL_URL: settings.PAYPAL_URL ?? (settings.PRODUCTION ? 'https://www.paypal.com' : `${site}/paypal`),
  BRAND: settings.BRAND ?? 'quenby',
  ANDROID_SENDER_ID: settings.ANDROID_SENDER_ID ?? '',
  INTERCOM_APP_ID: settings.INTERCOM_APP_ID ?? '',
  IP_ECHO_URL: settings.IP_ECHO_URL ?? `${site}/ip`,
  TERMS_URL: settings.TERMS_URL ?? `${site}/terms`,
  PRIVACY_URL: settings.PRIVACY_URL ?? `${site}/privacy`,
} as const;
