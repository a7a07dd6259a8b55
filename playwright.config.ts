import { defineConfig } from '@playwright/test';
import { browser } from './scripts/browser';
import { PHONE } from './scripts/phone';

// Far from Greenwich: a date that takes a detour through UTC ends up on another day.
process.env['TZ'] = 'Australia/Sydney';

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '100%',
  forbidOnly: !!process.env['CI'],
  reporter: 'list',
  use: {
    ...PHONE,
    timezoneId: process.env['TZ'],
    launchOptions: await browser(),
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
  },
});
