import type { BrowserContext } from '@playwright/test';

/**
 * Console errors and uncaught errors of all pages, as they come. A failed request to the service is left out: the
 * service fails only where a test asked for it, and logs what it cannot answer.
 */
export function watch(context: BrowserContext): string[] {
  const faults: string[] = [];
  context.on('weberror', (fault) => faults.push(fault.error().stack ?? fault.error().message));
  context.on('console', (message) => {
    const { url } = message.location();
    const isAskedFor = message.text().startsWith('Failed to load resource') && url.includes('/hapi/');
    if (message.type() === 'error' && !isAskedFor) faults.push(`${message.text()} (${url})`);
  });
  return faults;
}
