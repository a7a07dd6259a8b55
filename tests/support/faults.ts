import type { BrowserContext } from '@playwright/test';

/**
 * Angular's and Ionic's warnings have a number or a name of their own; those of the browser are not ours. Two are hints about
 * speed, and come by chance: NG0956 also when the only row of a list is replaced by its edited copy, and NG0913 when a
 * person's photo was the largest thing that the browser had painted by then.
 */
const FRAMEWORK = /\bNG(?!0956|0913)\d{3,}\b|\[Ionic/;

/**
 * Console errors, uncaught errors and the framework's warnings of all pages, as they come. A failed request to the service
 * is left out: the service fails only where a test asked for it, and logs what it cannot answer. It says 400 to what it
 * cannot read.
 */
export function watch(context: BrowserContext): string[] {
  const faults: string[] = [];
  context.on('weberror', (fault) => faults.push(fault.error().stack ?? fault.error().message));
  context.on('console', (message) => {
    const { url } = message.location();
    const text = message.text();
    const isAskedFor = url.includes('/hapi/') && /^Failed to load resource(?!.* 400 )/.test(text);
    const isFault = message.type() === 'error' || (message.type() === 'warning' && FRAMEWORK.test(text));
    if (isFault && !isAskedFor) faults.push(`${text} (${url})`);
  });
  return faults;
}
