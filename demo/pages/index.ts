import { Hono } from 'hono';
import { html } from 'hono/html';
import type { Service } from '../engine/service';
import { page } from './layout';
import { passwordPages } from './passwords';
import { payPages } from './pay';
import { signOnPages } from './sign-on';

const videoPoster = (id: string) =>
  html`<!doctype html>
    <html lang="en" style="height: 100%; background: #282b31; color: #fff; font: 14px system-ui, sans-serif">
      <title>Video</title>
      <body style="height: 100%; margin: 0; display: grid; place-content: center; justify-items: center; gap: 8px">
        <svg width="56" height="56" viewBox="0 0 56 56" aria-hidden="true">
          <circle cx="28" cy="28" r="28" fill="#7956ec" />
          <path d="M22 17v22l18-11z" fill="#fff" />
        </svg>
        Video ${id}
      </body>
    </html>`;

/** What lies beside the remote actions: stored files, and stand-ins for what a real service leaves to others. */
export function demoPages(service: Service): Hono {
  const app = new Hono();

  app.get('/files/:name', ({ req, body, notFound }) => {
    const file = service.db.files.find({ address: `files/${req.param('name')}` });
    if (!file) return notFound();
    return body(file.bytes, 200, { 'Content-Type': file.type, 'X-Content-Type-Options': 'nosniff' });
  });

  app.get('/demo/ip', ({ json }) => json({ ip: '203.0.113.7' }));

  app.get('/demo/mails', (context) => {
    const mails = service.db.mail_log.all().reverse();
    const list = mails.map(
      ({ sent_at, to, subject, body }) => html`<article>${sent_at} to <b>${to}</b>: ${subject}<br />${body}</article>`,
    );
    return context.html(page('Mails and SMS', html`${mails.length ? list : 'None have been sent yet.'}`));
  });

  app.get('/demo/terms', (context) =>
    context.html(
      page('Terms of Service', html`<p>This is a demonstration. Whatever you enter is forgotten when it stops.</p>`),
    ),
  );
  app.get('/demo/privacy', (context) =>
    context.html(page('Privacy Policy', html`<p>Nothing that you enter leaves this computer.</p>`)),
  );
  app.get('/demo/video/:id', (context) => context.html(videoPoster(context.req.param('id'))));

  app.route('/demo/new-password', passwordPages(service));
  app.route('/demo/sign-on', signOnPages(service));
  app.route('/demo/paypal', payPages(service));
  return app;
}
