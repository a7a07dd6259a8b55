/*
 * Starts the demo server with settings from the environment and the command line, then prints its
 * address and the sample sign-ins.
 */
import { resolve } from 'node:path';
import { DemoOptions, startDemo } from './start';
import { PASSWORD, SIGN_INS } from './sample/sign-ins';

const wanted = Number(process.env['PORT'] ?? 4200);
const demo = await startOnNextFreePort({
  port: wanted,
  host: process.env['HOST'],
  now: process.env['DEMO_NOW'],
  dist: resolve(process.argv[2] ?? 'dist'),
});

/** With `npm run dev`, the development server serves the app and passes its requests on to this one. */
const url = process.env['APP_URL'] ?? demo.url;
const width = Math.max(...SIGN_INS.map(([email]) => email.length));
console.log(`\nKorvane with its sample business: ${url}\n\nEverybody's password is ${PASSWORD}\n`);
for (const [email, who] of SIGN_INS) console.log(`  ${email.padEnd(width)}  ${who}`);
console.log(`\nMails and SMS that would have been sent: ${url}/demo/mails\n`);

async function startOnNextFreePort(options: DemoOptions & { port: number }) {
  for (let port = options.port; ; port++) {
    try {
      // The await is needed here: without it, a rejected start would leave the function without
      // reaching the catch.
      return await startDemo({ ...options, port });
    } catch (reason) {
      const isTaken = (reason as NodeJS.ErrnoException).code === 'EADDRINUSE';
      // From 4200, the last port tried is 4221; other errors end the search at once.
      if (!isTaken || port > options.port + 20) throw reason;
    }
  }
}
