import { Hono } from 'hono';
import { html } from 'hono/html';
import { Refusal } from '../engine/action';
import type { Service } from '../engine/service';
import { openAccounts } from '../rules/accounts/accounts';
import { newToken } from '../rules/accounts/passwords';
import { page } from './layout';

/** A brand's own sign-on: it ends at an address that holds "authtoken/" and a key which opens one session. */
export function signOnPages({ db, clock }: Service): Hono {
  const app = new Hono();
  const form = (hint = '') =>
    page(
      'Single sign-on',
      html`<p>${hint}</p>
        <form method="post">
          <label>Email <input name="email" type="email" autocomplete="username" /></label>
          <label>Password <input name="password" type="password" autocomplete="current-password" /></label>
          <button>Sign in</button>
        </form>`,
    );

  app.get('/authtoken/:key', (context) => context.html(page('Single sign-on', html`<p>You are signed in.</p>`)));
  app.get('/:brand', (context) => context.html(form()));

  app.post('/:brand', async (context) => {
    const business_id = db.brands.find({ name: context.req.param('brand'), sso_login_enabled: 1 })?.business_id;
    const { email, password } = await context.req.parseBody();
    try {
      const opened = openAccounts(db, clock, String(email), String(password));
      const account = opened.find(({ kind, business }) => kind === 'client' && business.id === business_id);
      if (!account || !business_id) return context.html(form('Email or password is wrong'), 400);
      const key = newToken();
      const until = clock.time({ minutes: 5 });
      db.keys.add({ business_id, key, purpose: 'single sign-on', login_id: account.login.id, until });
      return context.redirect(`/demo/sign-on/authtoken/${key}`);
    } catch (reason) {
      if (reason instanceof Refusal) return context.html(form(reason.message), 400);
      throw reason;
    }
  });
  return app;
}
