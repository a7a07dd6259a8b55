import type { CDPSession, Page } from '@playwright/test';
import type { Demo } from '../../demo/start';

/** A page of an app, and the selector of an element that shows once the page can be used. */
export interface Stop {
  readonly path: string;
  readonly selector: string;
}

/** One app under measurement: the real one, or the empty page that it is compared with. */
export interface Subject {
  readonly name: string;
  readonly dist: string;
  readonly isEmpty: boolean;
  readonly signIn: Stop;
  /** Where a start with a session ends. */
  readonly home: Stop;
  /** It has a search box. */
  readonly list: Stop;
  readonly menu: Stop;
  readonly form: Stop;
  /** Pages of different kinds, for a long session. */
  readonly round: readonly Stop[];
}

/** One run: a new browser profile and a new service. */
export interface Visit extends Subject {
  readonly demo: Demo;
  readonly page: Page;
  readonly devtools: CDPSession;
}

/** Opens the app at its root, as its icon does, and gives the time until the page can be used. */
export async function start({ page }: Visit, { selector }: Stop): Promise<number> {
  // Ionic's animations are off: they take their half second whatever the app does.
  await page.goto('/?ionic:animated=false', { waitUntil: 'commit' });
  const seen = await page.waitForFunction(
    (selector) => document.querySelector(selector)?.checkVisibility({ opacityProperty: true }) && performance.now(),
    selector,
  );
  return Number(await seen.jsonValue());
}

/** From the change of address until the page can be used. Resolves once the former page has gone too, as the router needs. */
export function open({ page }: Visit, stop: Stop): Promise<number> {
  return page.evaluate(async ({ path, selector }) => {
    const shown = [...document.querySelectorAll('.ion-page')].filter((element) => element.checkVisibility());
    const left = shown.at(-1);
    const start = performance.now();
    history.pushState({}, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
    while (!document.querySelector(selector)?.checkVisibility({ opacityProperty: true })) {
      if (performance.now() - start > 60_000) throw new Error(`${path} does not show ${selector}`);
      await new Promise(requestAnimationFrame);
    }
    const time = performance.now() - start;
    while (left?.checkVisibility() && !left.querySelector(selector)) await new Promise(requestAnimationFrame);
    return time;
  }, stop);
}

/** Until the page has asked for nothing for a while, so that one step's work is not counted with the next. */
export async function settle({ page }: Visit): Promise<void> {
  const loads = () => page.evaluate(() => performance.getEntriesByType('resource').length);
  for (let before = -1; before !== (before = await loads());) await page.waitForTimeout(700);
}

/** What the page has fetched since it was opened, of what it asked for before a time. */
export function transfers({ page }: Visit, until = Infinity): Promise<{ count: number; kB: number }> {
  return page.evaluate((until) => {
    const all = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
    const loads = all.filter(({ startTime }) => startTime <= until);
    const bytes = loads.reduce((sum, load) => sum + (load as PerformanceResourceTiming).transferSize, 0);
    return { count: loads.length, kB: bytes / 1000 };
  }, until);
}

export async function metrics({ devtools }: Visit): Promise<(name: string) => number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return (name) => metrics.find((metric) => metric.name === name)?.value ?? NaN;
}

/** Milliseconds of the main thread for a step: its scripts, and all its work with styles, layout and paint. */
export async function costOf(visit: Visit, step: () => Promise<unknown>): Promise<{ script: number; work: number }> {
  const before = await metrics(visit);
  await step();
  const after = await metrics(visit);
  const spent = (name: string) => (after(name) - before(name)) * 1000;
  return { script: spent('ScriptDuration'), work: spent('TaskDuration') };
}
