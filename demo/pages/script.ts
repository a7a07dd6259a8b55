import { readFile } from 'node:fs/promises';
import type { Handler } from 'hono';

/** Serves `demo/pages/scripts/<name>.js`, the stand-in for a provider's script: `app.get('/v3', script('stripe'))`. */
export const script =
  (name: string): Handler =>
  async (context) =>
    context.body(await readFile(new URL(`scripts/${name}.js`, import.meta.url), 'utf8'), 200, {
      'Content-Type': 'text/javascript; charset=utf-8',
    });
