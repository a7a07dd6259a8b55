import { spawnSync } from 'node:child_process';
import type { Settings } from '#core/base/environment';

const NAMES: Record<Exclude<keyof Settings, 'PRODUCTION'>, true> = {
  ANDROID_SENDER_ID: true,
  BASE_URL: true,
  BRAND: true,
  DOCUMENTS_URL: true,
  DOMAIN: true,
  EZIDEBIT_AGREEMENT_URL: true,
  EZIDEBIT_SCRIPT_URL: true,
  GOCARDLESS_PRIVACY_URL: true,
  INTERCOM_APP_ID: true,
  IP_ECHO_URL: true,
  PAYPAL_SANDBOX_ACCOUNT: true,
  PAYPAL_SANDBOX_URL: true,
  PAYPAL_SDK_URL: true,
  PAYPAL_URL: true,
  PLAID_SCRIPT_URL: true,
  PLAID_URL: true,
  WEBSITE_URL: true,
  STRIPE_INFO_URL: true,
  STRIPE_DASHBOARD_URL: true,
  PAYPAL_HOME_URL: true,
  PRIVACY_URL: true,
  STRIPE_SCRIPT_URL: true,
  TALKJS_SCRIPT_URL: true,
  TERMS_URL: true,
  YOUTUBE_EMBED_URL: true,
  YOUTUBE_URL: true,
};

/** Builds the app for a web server or a phone. Its settings come from the shell: BASE_URL from KORVANE_BASE_URL. */
const settings = Object.keys(NAMES).map((name) => [name, process.env[`KORVANE_${name}`] || undefined]);
const define = JSON.stringify({ ...Object.fromEntries(settings), PRODUCTION: true });

const { status } = spawnSync('ng', ['build', '--define', `KORVANE_SETTINGS=${define}`, ...process.argv.slice(2)], {
  // Rollup makes half as many files as Rolldown: it knows which code a page finds loaded already.
  env: { ...process.env, NG_BUILD_CHUNKS_ROLLDOWN: 'false' },
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
