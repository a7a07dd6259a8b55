/*
 * Gathers the browser-facing routes of a demo service in a single Hono app. Short answers are
 * written here, while the password, sign-on and payment pages are apps of their own that get the
 * same service and are mounted under a prefix. The file and mail routes query the service's
 * database on each request, so they show its state at that moment.
 */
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

/** Stands in for every video. */
const videoPoster = (id: string) =>
  html`<!doctype html>
    <html lang="en">
      <title>${titleOf(id)}</title>
      <style>
        body {
          display: grid;
          gap: 4vh;
          place-content: center;
          justify-items: center;
          height: 100vh;
          margin: 0;
          background: linear-gradient(#3a3350, #221f2e);
          color: #fff;
          font:
            600 clamp(16px, 7vw, 40px) system-ui,
            sans-serif;
          text-align: center;
        }
        svg {
          width: 30vw;
          fill: none;
          stroke-linecap: round;
        }
      </style>
      <body>
        <svg viewBox="0 0 64 24" aria-hidden="true">
          <path stroke="#dfe3ec" stroke-width="3" d="M4 12h56" />
          <path stroke="#9b82f3" stroke-width="6" d="M21 4v16M43 4v16" />
          <path stroke="#2fb9f8" stroke-width="5" d="M13 7v10M51 7v10" />
        </svg>
        ${titleOf(id)}
      </body>
    </html>`;

/** What is served beside the remote actions: stored files, and stand-ins for what a real service leaves to others. */
export function demoPages(service: Service): Hono {
  const app = new Hono();

  // Stored addresses include the directory, so /files/a.png looks for the row whose address is
  // "files/a.png".
  app.get('/files/:name', ({ req, body, notFound }) => {
    const file = service.db.files.find({ address: `files/${req.param('name')}` });
    if (!file) return notFound();
    // With nosniff the browser keeps to the stored type and does not guess another from the bytes,
    // so a text file that resembles HTML is not shown as a page.
    return body(file.bytes, 200, { 'Content-Type': file.type, 'X-Content-Type-Options': 'nosniff' });
  });

  // The number comes from a block reserved for documentation, so it points to no real visitor.
  app.get('/demo/ip', ({ json }) => json({ ip: '203.0.113.7' }));

  app.get('/demo/mails', (context) => {
    const mails = service.db.mail_log.all().reverse();
    const list = mails.map(({ kind, sent_at, to, subject, body }) => {
      // A closing tag or a line break marks an email as HTML: "<p>Hi</p>" and "Hi<br>you" pass, "a
      // < b" does not. Other kinds of message are shown as text whatever they contain.
      const isRich = kind === 'email' && /<\/|<br/.test(body);
      // The empty sandbox attribute keeps the mail's scripts from running, and the frame keeps its
      // styles out of the list. A plain body is escaped by the template below instead, and its
      // line breaks survive through the article's pre-wrap style.
      const shown = isRich ? html`<iframe sandbox title="${subject}" srcdoc="${body}"></iframe>` : body;
      return html`<article>${sent_at} to <b>${to}</b>: ${subject}<br />${shown}</article>`;
    });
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
  // The id is not looked up; it only supplies the title, so an unknown video gets a poster too.
  app.get('/demo/video/:id', (context) => context.html(videoPoster(context.req.param('id'))));

  app.route('/demo/new-password', passwordPages(service));
  app.route('/demo/sign-on', signOnPages(service));
  app.route('/demo/paypal', payPages(service));
  return app;
}
