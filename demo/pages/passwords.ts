/*
 * Lets the holder of a mailed key set a password without signing in. GET shows the form and POST
 * stores the result; both look the key up, since it may expire or be used between the two. The
 * form has no action, so it posts to its own address and the key stays in the path.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import type { Service } from '../engine/service';
import { passwordFault, setPassword } from '../rules/accounts/passwords';
import { page } from './layout';

const TITLE = 'Choose a new password';

/** Where the links of activation and reset mails lead. */
export function passwordPages({ db, clock }: Service): Hono {
  const app = new Hono();
  const loginOf = (key: string) => {
    // The comparison is strict: at the very moment of `until` the key has already expired.
    const found = db.keys.find((row) => row.purpose === 'new password' && row.key === key && row.until > clock.time());
    return db.logins.get(found?.login_id);
  };
  const form = (hint = '') =>
    page(
      TITLE,
      html`<p>${hint}</p>
        <form method="post">
          <label>New password <input name="password" type="password" autocomplete="new-password" /></label>
          <button>Save</button>
        </form>`,
    );

  app.get('/:key', (context) =>
    loginOf(context.req.param('key'))
      ? context.html(form())
      : context.html(page(TITLE, html`<p>This link is no longer valid.</p>`), 404),
  );

  app.post('/:key', async (context) => {
    const login = loginOf(context.req.param('key'));
    if (!login) return context.notFound();
    const { password } = await context.req.parseBody();
    const fault = passwordFault(password);
    // The fault's text becomes the hint above the form, and the key is kept for another try.
    if (fault) return context.html(form(fault), 400);
    setPassword(db, login, String(password));
    // Comes after saving, so a failure before it leaves the link usable. The match is by login and
    // purpose, not by the one key that was used.
    db.keys.remove({ login_id: login.id, purpose: 'new password' });
    return context.html(page(TITLE, html`<p>Your password is saved. You can sign in with it now.</p>`));
  });
  return app;
}
