/*
 * Holds the measures that the bench runs, each a function that drives one visit and returns its
 * figures by label. Most sign in through startSignedIn, walk between stops with open and read the
 * cost of a step from the browser's own metrics. They call settle between steps, so that late
 * loading does not count towards the next one. Where the empty page lacks a feature, a measure
 * branches on isEmpty but returns the same labels.
 */
import { App } from '../../tests/support/app';
import { fillClients } from './full-client-list';
import { fillWeek } from './full-week';
import { costOf, metrics, open, settle, start, Stop, transfers, Visit } from './visit';

const CLIENTS = 5000;
const EVENTS = 300;
const CHANGES = 200;
/** Page changes before memory is first read: by then all code is loaded and compiled. */
const WARM_UP = 50;
/**
 * Must match clients that fillClients makes. It is typed key by key, and the space counts as a
 * letter.
 */
const TYPED = 'marta k';
/** Milliseconds until a view of the calendar has loaded and drawn the neighbouring periods. */
const SETTLED = 4000;

/** Milliseconds in which somebody looks at the first rows before the next tap. */
const LOOK = 3000;
/** A phone outside of town: 4 Mbit/s. */
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 500_000, uploadThroughput: 100_000 };

/** The views that were opened before stay in the page, hidden. */
export const CALENDAR: Stop = { path: '/tabs/calendar', selector: 'app-period-pager:not([hidden])' };

/** Figures by their label. */
type Figures = Readonly<Record<string, number>>;

interface Measure {
  readonly take: (visit: Visit) => Promise<Figures>;
  /** It measures no time, and takes long: one run, on the processor as it is. */
  readonly isUntimed?: true;
}

export const measures: Readonly<Record<string, Measure>> = {
  'The sign-in page': {
    async take(visit) {
      const time = await start(visit, visit.signIn);
      // Read before settle, so that work after the page shows stays out of it.
      const work = await workSoFar(visit);
      await settle(visit);
      return {
        'ms until it shows': time,
        'ms of work in these': work,
        'compressed kB until it shows': (await transfers(visit, time)).kB,
        'compressed kB until it is quiet': (await transfers(visit)).kB,
      };
    },
  },

  'A cold start with a session': {
    // The figures in the result are worked out from top to bottom. The second start has to come
    // last: it loads a new document, whose list of requests replaces the one that transfers reads.
    async take(visit) {
      const { time, work } = await startSignedIn(visit);
      const { count, kB } = await transfers(visit);
      return {
        "ms to the dashboard's first rows": time,
        'ms of work in these': work,
        'requests in these': (await transfers(visit, time)).count,
        'requests until it is quiet': count,
        'kB of these': kB,
        'ms of the next start, with the files in the cache': await start(visit, visit.home),
      };
    },
  },

  'A cold start with a session on a slow network': {
    async take(visit) {
      // The limits hold from before the sign-in until the end of the run, so the requests of the
      // later steps are slowed down too.
      await visit.devtools.send('Network.emulateNetworkConditions', SLOW_NETWORK);
      const { time } = await startSignedIn(visit);
      // Whatever the app fetches ahead during this pause makes the visits below faster, as it
      // would for a person.
      await visit.page.waitForTimeout(LOOK);
      await settle(visit);
      const menu = await open(visit, visit.menu);
      await open(visit, visit.home);
      return {
        "ms to the dashboard's first rows": time,
        'ms of the first visit to a menu': menu,
        'ms of the first visit to a form': await open(visit, visit.form),
      };
    },
  },

  'A visit to a page, until its content shows': {
    async take(visit) {
      await startSignedIn(visit);
      const figures: Record<string, number> = {};
      // Each visit starts from home, and the second directly follows the first, so their
      // difference shows what the first one had to load and build.
      for (const [name, stop] of Object.entries({ menu: visit.menu, form: visit.form, list: visit.list })) {
        for (const turn of ['first', 'second']) {
          const label = `the ${turn} visit to a ${name}`;
          // One visit gives both figures: open returns the time by the clock, and costOf the work
          // of the main thread meanwhile.
          const { work } = await costOf(visit, async () => (figures[`ms of ${label}`] = await open(visit, stop)));
          figures[`ms of work in ${label}`] = work;
          await settle(visit);
          await open(visit, visit.home);
        }
      }
      return figures;
    },
  },

  [`A letter in the search of ${CLIENTS} clients`]: {
    async take(visit) {
      const { page, demo, list } = visit;
      // Comes before the start, so that the app's first request already finds all clients.
      fillClients(demo, CLIENTS);
      await startSignedIn(visit);
      const opening = await open(visit, list);
      await page.getByRole('searchbox').click();
      // Work left over from opening the list would otherwise count as that of the first letter.
      await settle(visit);
      const letters = [];
      for (const letter of TYPED) {
        const type = async () => {
          await page.keyboard.press(letter);
          // The second callback comes a frame after the first, so the layout and paint that follow
          // the key are over before the metrics are read.
          await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));
        };
        letters.push(await costOf(visit, type));
      }
      // Makes sure that the figures belong to a search that found something. The empty page has no
      // rows to look for.
      if (!visit.isEmpty) await page.locator(list.selector).first().getByText(TYPED).waitFor();
      const scripts = letters.map(({ script }) => script);
      return {
        'ms until the list opens': opening,
        'ms of script': mean(scripts),
        'ms of script for the slowest letter': Math.max(...scripts),
        'ms with styles, layout and paint': mean(letters.map(({ work }) => work)),
      };
    },
  },

  [`Memory over ${CHANGES} page changes`]: {
    isUntimed: true,
    async take(visit) {
      await startSignedIn(visit);
      // The calendar's views stay in memory once built. Building them beforehand keeps them from
      // looking like growth between the two readings.
      if (!visit.isEmpty) await buildCalendar(visit);
      // The changes for the second reading follow on in the same page, so the difference is what
      // those 200 changes left behind.
      const before = await memoryAfter(visit, WARM_UP);
      const after = await memoryAfter(visit, CHANGES);
      return {
        'MB before': before('JSHeapUsedSize') / 1e6,
        'MB after': after('JSHeapUsedSize') / 1e6,
        'DOM nodes before': before('Nodes'),
        'DOM nodes after': after('Nodes'),
        'listeners before': before('JSEventListeners'),
        'listeners after': after('JSEventListeners'),
      };
    },
  },

  [`A week of ${EVENTS} events, beside a change of page`]: {
    async take(visit) {
      fillWeek(visit.demo, EVENTS);
      await startSignedIn(visit);
      if (!visit.isEmpty) await open(visit, CALENDAR);
      // The order matters: the first call shows the week for the first time, the second returns to
      // a week that was drawn before.
      const first = await costOfWeek(visit, 'day');
      const again = await costOfWeek(visit, 'month');
      return {
        'ms of script to show it': first.script,
        'ms of work to show it': first.work,
        'ms of script to return to it from the month': again.script,
        'ms of work to return to it': again.work,
      };
    },
  },
};

/**
 * Needs at least one value, as reduce has no start value here.
 */
const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value) / values.length;

/**
 * The metric is a running total in seconds. Unlike costOf, this takes no reading beforehand, so it
 * is meant for the moment right after a start.
 */
const workSoFar = async (visit: Visit) => (await metrics(visit))('TaskDuration') * 1000;

/**
 * Signs in first and then starts the app afresh, so the time covers a start with a session and not
 * the sign-in. The work is read before settle for the same reason as on the sign-in page.
 */
async function startSignedIn(visit: Visit) {
  await new App(visit.page, visit.demo).signIn('owner@northside.example');
  const time = await start(visit, visit.home);
  const work = await workSoFar(visit);
  await settle(visit);
  return { time, work };
}

/** Goes to each page of the round in turn, and back home, and reads the metrics after a garbage collection. */
async function memoryAfter(visit: Visit, changes: number) {
  const { round, home, devtools } = visit;
  // A trip is two changes, there and back: 200 changes are 100 trips, which visit each of five
  // stops 20 times.
  for (let trip = 0; trip < changes / 2; trip++) {
    await open(visit, round[trip % round.length]!);
    await open(visit, home);
  }
  await settle(visit);
  // Without a collection, garbage that merely waits to be freed would count as memory in use.
  await devtools.send('HeapProfiler.collectGarbage');
  return metrics(visit);
}

/** Opens each view of the calendar. It is built once, with its neighbouring periods, and then kept. */
async function buildCalendar(visit: Visit): Promise<void> {
  await open(visit, CALENDAR);
  for (const view of ['day', 'week', 'month'] as const) {
    await changeView(visit, view);
    await visit.page.waitForTimeout(SETTLED);
  }
}

type View = 'day' | 'week' | 'month';

async function costOfWeek(visit: Visit, before: View) {
  // The empty page has no calendar, so a plain change from home to the list stands beside the
  // change of view.
  if (visit.isEmpty) {
    await open(visit, visit.home);
    return costOf(visit, () => open(visit, visit.list));
  }
  await changeView(visit, before);
  // Lets the former view finish its neighbouring periods, so that their work does not fall into
  // the measured step.
  await visit.page.waitForTimeout(SETTLED);
  return costOf(visit, () => changeView(visit, 'week'));
}

/** From the tap to the first event on the screen. */
function changeView({ page }: Visit, view: View): Promise<void> {
  // Runs inside the page, where the outer variables do not exist; the view is therefore handed
  // over as an argument. The wait costs no round trips to the test process.
  return page.evaluate(async (view) => {
    const tabs = document.querySelectorAll<HTMLElement & { value: string }>('app-calendar ion-segment-button');
    for (const tab of tabs) if (tab.value === view) tab.click();
    // The view needs at least one event in its period, because the loop waits for one. Views
    // opened before stay in the page, so hidden ones are left out.
    const event = `app-period-pager:not([hidden]) app-${view}-view app-event-item-component`;
    while (!document.querySelector(event)) await new Promise(requestAnimationFrame);
  }, view);
}
