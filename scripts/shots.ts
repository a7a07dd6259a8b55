import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { startDemo } from '../demo/start';
import { App } from '../tests/support/app';
import { watch } from '../tests/support/faults';
import { NOW, openPage } from '../tests/shell/ways-to-pages';
import { browser } from './browser';
import { PHONE } from './phone';
import { temporaryBuild } from './temporary-build';

/** Pictures of screens as a phone shows them: `npm run shots -- clients-list event --as owner@northside.example`. */
const { positionals: routes, values: options } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    out: { type: 'string', default: 'test-results/shots' },
    height: { type: 'string', default: String(PHONE.viewport.height) },
  },
});

const demo = await startDemo({ dist: temporaryBuild('-c', 'development'), now: NOW });
const chrome = await chromium.launch(await browser());
const viewport = { ...PHONE.viewport, height: Number(options.height) };
const context = await chrome.newContext({ ...PHONE, viewport, baseURL: demo.url });
const faults = watch(context);
const page = await context.newPage();
await page.clock.setFixedTime(new Date(NOW));
const app = new App(page, demo);
if (options.as) await app.signIn(options.as);

await mkdir(options.out, { recursive: true });
for (const route of routes) {
  await openPage({ app, page, demo }, `/${route.replace(/^\//, '')}`);
  // The last step may be a tap, whose page is yet to come.
  await page.waitForTimeout(1500);
  const path = join(options.out, `${route.replace(/\W+/g, '-') || 'start'}.png`);
  await page.screenshot({ path });
  console.log(`${path}  ${page.url().replace(demo.url, '')}`);
  for (const fault of faults.splice(0)) console.log(`  FAULT: ${fault}`);
}

await chrome.close();
await demo.stop();
