import { Browser, CDPSession, chromium, Page } from '@playwright/test';
import { Demo, startDemo } from '../../demo/start';
import { App } from '../../tests/support/app';
import { User } from '#core/models/account/user';
import { browser } from '../browser';
import { PHONE } from '../phone';
import { temporaryBuild } from '../temporary-build';
import { fillWeek } from './full-week';

/** How much slower a middling phone is than this computer. */
const SLOWER = 4;
const RUNS = 5;
const ROWS = 5000;
const EVENTS = 300;
/** Milliseconds until a view has loaded and drawn what lies beside it. */
const SETTLED = 4000;

interface Subject {
  readonly name: string;
  readonly demo: Demo;
  /** Two pages that open without a sign-in. The first is usable when its e-mail field shows. */
  readonly pages: readonly [string, string];
  /** Brings the second page's search box into view. */
  readonly openSearch?: (page: Page) => Promise<void>;
  readonly hasCalendar?: true;
}

interface Visit extends Subject {
  readonly page: Page;
  readonly devtools: CDPSession;
}

type View = 'day' | 'week' | 'month';
type Measure = (visit: Visit) => Promise<number>;

const TYPED = 'dollar';
const EMAIL = 'input[name=email]';
const SHOWN = 'ion-router-outlet > .ion-page:not(.ion-page-hidden, .ion-page-invisible)';

const measures: Readonly<Record<string, Measure>> = {
  'compressed kB to the first usable screen': async (visit) => {
    await firstScreen(visit);
    return visit.page.evaluate(() => {
      const loads = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
      return loads.reduce((sum, load) => sum + (load as PerformanceResourceTiming).transferSize, 0) / 1000;
    });
  },

  'ms to the first usable screen': firstScreen,

  'ms to another page, its code included': async (visit) => {
    await firstScreen(visit);
    return changePage(visit, visit.pages[1]);
  },

  'ms to a page that was open before': async (visit) => {
    await firstScreen(visit);
    await changePage(visit, visit.pages[1]);
    await changePage(visit, visit.pages[0]);
    return changePage(visit, visit.pages[1]);
  },

  [`ms of script for a letter typed in a picker of ${ROWS} rows`]: async (visit) => {
    const { page, pages, openSearch } = visit;
    await page.goto(pages[1]);
    await openSearch?.(page);
    await page.getByRole('searchbox').click();
    const before = await metric(visit, 'ScriptDuration');
    for (const letter of TYPED) {
      await page.keyboard.press(letter);
      await page.evaluate(() => new Promise(requestAnimationFrame));
    }
    return (((await metric(visit, 'ScriptDuration')) - before) / TYPED.length) * 1000;
  },

  'MB of memory after 50 page changes': (visit) => memoryAfter(visit, 50),
  'MB of memory after 200 page changes': (visit) => memoryAfter(visit, 200),

  [`ms of script to show a week of ${EVENTS} events; the other page to compare`]: (visit) => scriptOfWeek(visit),
  'ms of script to return to that week from the month': (visit) => scriptOfWeek(visit, 'week', 'month'),
};

/** The toolkit's animations are off: they take their half second whatever the app does. */
async function firstScreen({ page, pages }: Visit): Promise<number> {
  await page.goto(`${pages[0]}?ionic:animated=false`);
  const seen = await page.waitForFunction(
    (field) => document.querySelector(field)?.checkVisibility() && performance.now(),
    EMAIL,
  );
  return Number(await seen.jsonValue());
}

/** The service's answer to the longest list of a page without a sign-in. */
async function openLongPicker(page: Page): Promise<void> {
  const rows = Array.from({ length: ROWS }, (_, row) => [`C${row}`, `Dollar of island number ${row}`]);
  const json = { message: 'rows', result: { rows: Object.fromEntries(rows) } };
  await page.route(`**/${User.SIGNUP_CURRENCY_CODE}/`, (route) => route.fulfill({ json }));
  await page.reload();
  await page.getByRole('button', { name: 'Currency' }).click();
}

/** From the change of address to the new page alone on the screen. */
function changePage({ page }: Visit, path: string): Promise<number> {
  return page.evaluate(
    async ([path, shown]) => {
      const start = performance.now();
      const old = document.querySelector(shown);
      history.pushState({}, '', path);
      dispatchEvent(new PopStateEvent('popstate'));
      while (document.querySelectorAll(shown).length !== 1 || document.querySelector(shown) === old) {
        await new Promise(requestAnimationFrame);
      }
      return performance.now() - start;
    },
    [path, SHOWN] as const,
  );
}

/** What is left when all that can be let go is gone. */
async function memoryAfter(visit: Visit, changes: number): Promise<number> {
  await firstScreen(visit);
  for (let change = 1; change <= changes; change++) await changePage(visit, visit.pages[change % 2]!);
  await visit.devtools.send('HeapProfiler.collectGarbage');
  return (await metric(visit, 'JSHeapUsedSize')) / 1e6;
}

/** After other views of the calendar. What has none shows its second page instead. */
async function scriptOfWeek(visit: Visit, ...before: readonly View[]): Promise<number> {
  const { page, demo, pages, hasCalendar } = visit;
  if (!hasCalendar) {
    await firstScreen(visit);
    return scriptOf(visit, () => changePage(visit, pages[1]));
  }
  await new App(page, demo).signIn('owner@northside.example');
  await page.goto('/tabs/calendar?ionic:animated=false');
  for (const view of ['day', ...before] as const) {
    await changeView(visit, view);
    await page.waitForTimeout(SETTLED);
  }
  return scriptOf(visit, () => changeView(visit, 'week'));
}

/** From the tap to the first event on the screen. */
function changeView({ page }: Visit, view: View): Promise<void> {
  return page.evaluate(async (view) => {
    const tabs = document.querySelectorAll<HTMLElement & { value: string }>('ion-segment-button');
    for (const tab of tabs) if (tab.value === view) tab.click();
    const event = `app-period-pager:not([hidden]) app-${view}-view app-event-item-component`;
    while (!document.querySelector(event)) await new Promise(requestAnimationFrame);
  }, view);
}

async function scriptOf(visit: Visit, run: () => Promise<unknown>): Promise<number> {
  const before = await metric(visit, 'ScriptDuration');
  await run();
  return ((await metric(visit, 'ScriptDuration')) - before) * 1000;
}

async function metric({ devtools }: Visit, name: string): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find((metric) => metric.name === name)?.value ?? NaN;
}

async function median(chrome: Browser, subject: Subject, measure: Measure): Promise<number> {
  const values: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const context = await chrome.newContext({ ...PHONE, baseURL: subject.demo.url, serviceWorkers: 'block' });
    const page = await context.newPage();
    const devtools = await context.newCDPSession(page);
    await devtools.send('Performance.enable');
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    values.push(await measure({ ...subject, page, devtools }));
    await context.close();
  }
  return values.toSorted((a, b) => a - b)[RUNS >> 1]!;
}

const subjects: readonly Subject[] = [
  {
    name: 'Korvane',
    demo: await startDemo({ dist: temporaryBuild() }),
    pages: ['/authentication-login', '/authentication-register'],
    openSearch: openLongPicker,
    hasCalendar: true,
  },
  {
    name: 'empty page',
    demo: await startDemo({
      dist: temporaryBuild('--browser', 'scripts/bench/empty.ts', '--ts-config', 'scripts/bench/tsconfig.json'),
    }),
    pages: ['/first', '/second'],
  },
];

for (const { demo, hasCalendar } of subjects) if (hasCalendar) fillWeek(demo, EVENTS);
const chrome = await chromium.launch(await browser());
console.log(`Medians of ${RUNS} runs, processor ${SLOWER} times slower\n`);
console.log(subjects.map(({ name }) => name.padStart(12)).join(''));
const [only = ''] = process.argv.slice(2);
for (const [name, measure] of Object.entries(measures)) {
  if (!name.includes(only)) continue;
  const row: string[] = [];
  for (const subject of subjects) row.push((await median(chrome, subject, measure)).toFixed(1).padStart(12));
  console.log(`${row.join('')}  ${name}`);
}
await chrome.close();
for (const { demo } of subjects) await demo.stop();
