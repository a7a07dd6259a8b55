import { Hono } from 'hono';
import { html } from 'hono/html';
import type { Service } from '../engine/service';
import { page } from './layout';
import { passwordPages } from './passwords';
import { payPages } from './pay';
import { signOnPages } from './sign-on';

/** "sample-back-squat" is the video of the back squat. */
const titleOf = (id: string) =>
  id.replace(/^sample-(.)/, (_, letter: string) => letter.toUpperCase()).replaceAll('-', ' ');

/** Stands in for every video: a drawing of somebody who lifts a barbell. */
const videoPoster = (id: string) =>
  html`<!doctype html>
    <html lang="en">
      <title>${titleOf(id)}</title>
      <style>
        body {
          margin: 0;
          height: 100vh;
          background: linear-gradient(#3a3350, #221f2e);
          color: #fff;
          font:
            600 14px system-ui,
            sans-serif;
        }
        svg {
          width: 100%;
          height: 100%;
        }
        p {
          position: absolute;
          inset: auto 12px 12px;
          margin: 0;
        }
        .lift {
          animation: lift 3s ease-in-out infinite alternate;
        }
        @keyframes lift {
          to {
            transform: translateY(-10px);
          }
        }
        @media (prefers-reduced-motion) {
          .lift {
            animation: none;
          }
        }
      </style>
      <body>
        <svg viewBox="0 0 320 180" aria-hidden="true">
          <path fill="#15131d" d="M0 150h320v30H0z" />
          <g fill="none" stroke-linecap="round" stroke-linejoin="round">
            <path stroke="#5c8dd6" stroke-width="13" d="m146 112-6 36m34-36 6 36" />
            <path stroke="#9b82f3" stroke-width="26" d="M160 76v28" />
            <g class="lift">
              <path stroke="#e3ae88" stroke-width="9" d="m150 68-22-8 2-22m40 30 22-8-2-22" />
              <path stroke="#dfe3ec" stroke-width="4" d="M86 36h148" />
              <path stroke="#f2a541" stroke-width="9" d="M94 20v32m132-32v32" />
              <path stroke="#e2704a" stroke-width="7" d="M104 25v22m112-22v22" />
            </g>
          </g>
          <circle cx="160" cy="46" r="11" fill="#e3ae88" />
          <path fill="#3a2a22" d="M149 45c-1-16 23-16 22 0-6-5-15-5-22 0z" />
        </svg>
        <p>${titleOf(id)}</p>
      </body>
    </html>`;

/** What is served beside the remote actions: stored files, and stand-ins for what a real service leaves to others. */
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
