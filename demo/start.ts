import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { rooms } from './actions';
import type { Body } from './engine/action';
import { Clock } from './engine/clock';
import { readBody } from './engine/secrets';
import { HttpFailure, Service, Verb } from './engine/service';
import { serveApp } from './engine/site';
import { demoPages } from './pages';
import { createDb } from './records/db';
import { fillSample } from './sample';

export interface DemoOptions {
  /** 0, the default, takes any free port. */
  readonly port?: number;
  readonly host?: string;
  /** The folder of the built app; without it only the service answers. */
  readonly dist?: string;
  /** Makes the clock stand still at this time, such as "2026-03-02 09:00". */
  readonly now?: string | Date;
}

/** `ng serve` and the phone shells; the app that this service serves itself needs no permission. */
const DEVELOPMENT_ORIGIN = /^(https?|capacitor):\/\/localhost(:\d+)?$/;

/** A service of its own, with the sample business in it. */
export async function startDemo({ port = 0, host = 'localhost', dist, now }: DemoOptions = {}) {
  const service = new Service(createDb(), new Clock(now), rooms);
  const sample = fillSample(service.db, service.clock);

  const app = new Hono();
  app.use('*', cors({ origin: (origin) => (DEVELOPMENT_ORIGIN.test(origin) ? origin : null) }));
  app.post('/hapi/data/:verb{get|set|delete}/:action/', async ({ req }) => {
    const isUpload = req.header('Content-Type')?.startsWith('multipart/form-data');
    const verb = isUpload ? 'upload' : (req.param('verb') as Verb);
    return respond(verb, req.param('action'), req.raw);
  });
  app.post('/hapi/:path/', ({ req }) => respond('post', `/${req.param('path')}/`, req.raw));
  app.route('/', demoPages(service));
  for (const [path, pages] of rooms.flatMap((room) => Object.entries(room.pages ?? {})))
    app.route(path, pages(service));
  if (dist) app.get('*', (context) => serveApp(dist, context));

  async function respond(verb: Verb, action: string, request: Request): Promise<Response> {
    const body = verb === 'upload' ? Object.fromEntries(await request.formData()) : await bodyOf(request);
    if (!body) return new Response('The body is no JSON object', { status: 400 });
    const { origin } = new URL(request.url);
    const answer = await service.answer(verb, action, body, (path) => `${origin}/${path}`);
    return answer instanceof HttpFailure ? new Response(null, answer) : Response.json(answer);
  }

  const server = createAdaptorServer({ fetch: app.fetch });
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve));
  const { port: taken } = server.address() as AddressInfo;

  return {
    url: `http://localhost:${taken}`,
    db: service.db,
    clock: service.clock,
    /** The sample records that tests refer to, by name. */
    sample,
    requests: service.requests,
    log: service.log,
    on: service.on.bind(service),
    stop: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

export type Demo = Awaited<ReturnType<typeof startDemo>>;

/** JSON text, whatever the content type says. */
async function bodyOf(request: Request): Promise<Body | undefined> {
  try {
    const body = readBody(await request.text());
    return body && typeof body === 'object' ? (body as Body) : undefined;
  } catch {
    return undefined;
  }
}
