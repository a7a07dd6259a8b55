import { Hono } from 'hono';
import type { Service } from '../engine/service';

export function demoPages(service: Service): Hono {
  const app = new Hono();
  app.get('/demo/ip', (context) => context.json({ ip: '203.0.113.7' }));
  app.get('/files/:name', ({ req, body, notFound }) => {
    const file = service.db.files.find({ address: `files/${req.param('name')}` });
    return file ? body(file.bytes, 200, { 'Content-Type': file.type }) : notFound();
  });
  return app;
}
