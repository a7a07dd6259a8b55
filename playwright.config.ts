import { defineConfig } from '@playwright/test';
import { browser } from './scripts/browser';
import { PHONE } from './scripts/phone';
import { SLOWDOWN } from './scripts/slowdown';

// Far from Greenwich: a date that takes a detour through UTC ends up on another day.
process.env['TZ'] = 'Australia/Sydney';

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: Number(process.env['WORKERS']) || '75%',
  forbidOnly: !!process.env['CI'],
  reporter: 'list',
  // A journey of ten seconds takes several times as long on a busy machine.
  timeout: 120_000 * SLOWDOWN,
  // Seconds on a busy machine, where a person would wait too.
  expect: { timeout: 20_000 * SLOWDOWN },
  use: {
    ...PHONE,
    timezoneId: process.env['TZ'],
    launchOptions: await browser(),
    // Pages and dialogs come at once. On a busy machine their way in takes longer than all the rest of a test.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
  },
});
