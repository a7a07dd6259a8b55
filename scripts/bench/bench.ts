/*
 * Measures builds of the app next to an app of bare Ionic pages and prints the medians, with the
 * ratio of each build to the bare one. The subjects are set up first, with whatever builds they
 * need, and share one browser. Each measure then runs on the subjects in turn, and each run has
 * its own demo service and browser context. The measures do the work through the stops that a
 * subject names, so one measure fits all subjects.
 */
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { startDemo } from '../../demo/start';
import { browser } from '../browser';
import { PHONE } from '../phone';
import { temporaryBuild } from '../temporary-build';
import { CALENDAR, measures } from './measures';
import type { Stop, Subject } from './visit';

const { positionals, values: options } = parseArgs({
  allowPositionals: true,
  options: {
    runs: { type: 'string', default: '5' },
    /** How much slower a middling phone is than this computer. */
    slower: { type: 'string', default: '4' },
    /** The folder of a finished build, in place of a new one. Several stand side by side: before and after a change. */
    dist: { type: 'string', multiple: true },
  },
});

const menu: Stop = { path: '/setting-menu', selector: 'app-setting-menu app-list-row' };
const form: Stop = { path: '/setting-personal', selector: 'app-setting-personal app-field' };
const list: Stop = { path: '/clients-list', selector: 'app-client-row' };
/**
 * Builds of the app differ in name and folder alone, so their figures can be compared stop by
 * stop.
 */
const korvane = (name: string, dist: string): Subject => ({
  name,
  dist,
  isEmpty: false,
  signIn: { path: '/authentication-login', selector: 'input[name=email]' },
  home: { path: '/tabs/dashboard/upcoming', selector: 'app-dashboard-upcoming app-event-item-component' },
  menu,
  form,
  list,
  round: [menu, form, list, CALENDAR, { path: '/tabs/services', selector: 'app-services-menu app-link-menu' }],
});

const emptyPage = (name: string): Stop => ({ path: `/${name}`, selector: `app-${name} input[name=email]` });
/**
 * Has the same stops as the app, so that each measure can run on it unchanged. With no session to
 * start, its home is the sign-in page. It is built anew even when --dist names finished builds of
 * the app.
 */
const empty: Subject = {
  name: 'empty page',
  dist: temporaryBuild('--browser', 'scripts/bench/empty.ts', '--ts-config', 'scripts/bench/tsconfig.json'),
  isEmpty: true,
  signIn: emptyPage('first'),
  home: emptyPage('first'),
  menu: emptyPage('second'),
  form: emptyPage('third'),
  list: emptyPage('fourth'),
  round: ['second', 'third', 'fourth'].map(emptyPage),
};

const apps = options.dist?.map((dist, index) => korvane(`build ${index + 1}`, dist)) ?? [
  korvane('Korvane', temporaryBuild()),
];
/**
 * The empty page has to come last: the ratios below divide by the last figure.
 */
const subjects = [...apps, empty];
const chrome = await chromium.launch(await browser());

async function run(subject: Subject, { take, isUntimed }: (typeof measures)[string]) {
  // Measures sign in and add records, so a shared service would carry the data of one run into the
  // next.
  const demo = await startDemo({ dist: subject.dist });
  const context = await chrome.newContext({ ...PHONE, baseURL: demo.url, serviceWorkers: 'block' });
  context.setDefaultTimeout(60_000);
  // Browsers keep 250 resource entries by default. With a full buffer settle would see no more
  // growth and take a busy page for a quiet one, and transfers would count too little. As an init
  // script it applies to each new document.
  await context.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  // The thread's own clock, which stands still while other programs have the processor.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  // Untimed measures run at full speed, since they only count memory.
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: isUntimed ? 1 : Number(options.slower) });
  const figures = await take({ ...subject, demo, page, devtools });
  await context.close();
  await demo.stop();
  return figures;
}

/**
 * Sorts a copy and takes the middle one, of five values the third. An even number has no middle,
 * and the upper of the two counts: 1, 2, 3, 4 gives 3.
 */
const median = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!;
const columns = (cells: readonly string[]) => cells.map((cell) => cell.padStart(12)).join('');

console.log(
  `Medians of ${options.runs} runs, processor ${options.slower} times slower (memory: one run). Work is the time of the main thread.\n`,
);
console.log(columns([...subjects.map(({ name }) => name), ...apps.map(() => 'ratio')]));
for (const [title, measure] of Object.entries(measures)) {
  // The words of the command line, joined by spaces, pick the measures whose title contains them:
  // "slow network" runs one. Without words all of them run.
  if (!title.toLowerCase().includes(positionals.join(' ').toLowerCase())) continue;
  const results = subjects.map(() => [] as Awaited<ReturnType<typeof run>>[]);
  // In turns, so that a busy moment of the machine falls on all alike.
  for (let turn = measure.isUntimed ? 1 : Number(options.runs); turn > 0; turn--) {
    for (const [index, subject] of subjects.entries()) results[index]!.push(await run(subject, measure));
  }
  console.log(title);
  // The labels come from the first run of the first subject, so a measure must return the same
  // labels for every subject and in every run.
  for (const label of Object.keys(results[0]![0]!)) {
    const figures = results.map((runs) => median(runs.map((run) => run[label]!)));
    // A build at 300 beside an empty page at 200 gives 1.50. The empty page itself gets no ratio.
    const ratios = figures.slice(0, -1).map((figure) => (figure / figures.at(-1)!).toFixed(2));
    console.log(`${columns([...figures.map((figure) => figure.toFixed(1)), ...ratios])}  ${label}`);
  }
}
await chrome.close();
