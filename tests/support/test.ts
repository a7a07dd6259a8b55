import { expect, test as base } from '@playwright/test';
import { IS_LATE } from '../../demo/engine/weather';
import { Demo, startDemo } from '../../demo/start';
import { SLOWDOWN } from '../../scripts/slowdown';
import { App } from './app';
import { watch } from './faults';
import { openOnlyWithinTaps } from './safari';

interface Options {
  /** Lets app and service stand at this time, such as "2026-03-02 09:00". */
  readonly now: string | undefined;
  /** The folder of the build under test. */
  readonly dist: string;
}

/** Every test has a sample business of its own, and fails on any fault that it did not ask for. */
export const test = base.extend<Options & { demo: Demo; app: App }>({
  now: [undefined, { option: true }],
  dist: [process.env['KORVANE_DIST'] ?? 'dist-dev', { option: true }],

  demo: async ({ now, dist }, use) => {
    const demo = await startDemo({ dist, now });
    await use(demo);
    await demo.stop();
  },
  baseURL: ({ demo }, use) => use(demo.url),

  app: async ({ page, context, demo, now }, use) => {
    if (SLOWDOWN > 1) {
      const devTools = await context.newCDPSession(page);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    }
    // What did not load again is tried once more, as a person would, so that the test goes on.
    if (IS_LATE) {
      const again = page.getByRole('button', { name: 'Try again' }).first();
      // Unless it has gone already.
      const press = () => again.dispatchEvent('click', {}, { timeout: 1000 }).catch(() => undefined);
      await page.addLocatorHandler(again, press, { noWaitAfter: true });
    }
    if (now) await page.clock.setFixedTime(new Date(now));
    await context.addInitScript(openOnlyWithinTaps);
    const faults = watch(context);
    await use(new App(page, demo));
    expect([...demo.log, ...faults], 'faults while the app ran').toEqual([]);
  },
});
export { expect };
