import type { BrowserContext } from '@playwright/test';

/**
 * Console errors and uncaught errors of all pages, as they come. A failed request to the service is left out: the
 * service fails only where a test asked for it, and logs what it cannot answer. It says 400 to what it cannot read.
 */
export function watch(context: BrowserContext): string[] {
  const faults: string[] = [];
  context.on('weberror', (fault) => faults.push(fault.error().stack ?? fault.error().message));
  context.on('console', (message) => {
    const { url } = message.location();
    const text = message.text();
    const isAskedFor = url.includes('/hapi/') && /^Failed to load resource(?!.* 400 )/.test(text);
    if (message.type() === 'error' && !isAskedFor) faults.push(`${text} (${url})`);
  });
  return faults;
}
