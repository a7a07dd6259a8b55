/*
 * Lets a trainer open, suspend or remove a client's login and mail the client a link for choosing
 * a password. Logins are found by the client's main account, not by the client's own id. Actions
 * that need a login take it from `loginToBe`, which adds a missing one, and the link goes out
 * through `mailNewPassword`.
 */
import { Client } from '#core/models/clients/client';
import { ByTrainer, Refusal, Room, trainer } from '../engine/action';
import type { LoginRecord } from '../records/accounts';
import { mainAccountOf, type ClientRecord } from '../records/people';
import { setEmail } from '../rules/clients/clients';
import { sendMail } from '../rules/messaging/mails';
import { newPasswordPage, passwordFault, setPassword } from '../rules/accounts/passwords';
import { escape, flag, isEmail, text } from '../rules/texts';

/** What a trainer does for the logins of clients. */
export const clientLogins: Room = {
  get: {
    [Client.LOGIN_MANAGE_REQUEST]: trainer('CLIENTS', (call) => {
      const client = call.clientFor(call.body.cid);
      // A client without a login reads as not suspended; only an existing, disabled login counts.
      const login = loginOf(call, client);
      return {
        email: client.email,
        has_login: login ? 1 : 0,
        suspend_access: login && !login.enabled ? 1 : 0,
        email_details: 0,
      };
    }),
    [Client.GET_LOGIN_MAIL_REQUEST]: trainer('CLIENTS', ({ business, body, clientFor }) => {
      const client = clientFor(body.cid);
      // An address typed in the form goes before the stored one. Names and address are escaped for
      // the markup, and the eight asterisks say nothing about the real password.
      return `<p>Hello ${escape(client.first)},</p>
<p>you can now sign in to ${escape(business.business_name)}.</p>
<p>Email: ${escape(text(body.email) || client.email)}<br>Password: ${'*'.repeat(8)}</p>`;
    }),
  },

  set: {
    [Client.LOGIN_MANAGE_REQUEST]: trainer('CLIENTS', (call) => {
      const { db, body, clientFor } = call;
      const client = clientFor(body.cid);
      const [email, password] = [text(body.email), body.password];
      // Only the value `false` removes the login, which is why the password is not passed through
      // `text`. An empty or absent password goes on and leaves the present one as it is.
      if (password === false) return db.logins.remove({ person_id: mainAccountOf(client) });
      if (!isEmail(email)) throw new Refusal('Email is invalid');
      // Checked before the first write, so a refused password leaves the address and the login
      // unchanged.
      const fault = password ? passwordFault(password) : undefined;
      if (fault) throw new Refusal(fault);
      // Has to come before `loginToBe`, which refuses a client without an address and copies the
      // address into a new login.
      setEmail(db, client, email);
      const login = loginToBe(call, client);
      login.enabled = flag(body.suspend_access) ? 0 : 1;
      if (password) setPassword(call.db, login, String(password));
      if (flag(body.email_details)) mailNewPassword(call, client, login, 'Your sign-in');
    }),

    [Client.SEND_ACTIVATION_EMAIL]: trainer('CLIENTS', (call) => {
      const client = call.clientFor(call.body.client_id);
      mailNewPassword(call, client, loginToBe(call, client), 'Activate your account');
      // Set after the mail, so a throw while sending leaves no date behind.
      client.sent_activation_email_date = call.clock.day();
    }),
    [Client.CLIENT_RESTORE_PASSWORD]: trainer('CLIENTS', (call) => {
      const client = call.clientFor(call.body.client_id);
      const login = loginToBe(call, client);
      mailNewPassword(call, client, login, 'Reset your password');
      // The mail goes out either way. Only with `reactivate` does the client become active again
      // and a suspended login open.
      if (!flag(call.body.reactivate)) return;
      client.status = 'active';
      client.force_status_former_at = '';
      login.enabled = 1;
    }),
  },
};

const loginOf = ({ db }: ByTrainer, client: ClientRecord) => db.logins.find({ person_id: mainAccountOf(client) });

/** A login without a password lets nobody in until the client has chosen one. */
function loginToBe(call: ByTrainer, client: ClientRecord): LoginRecord {
  if (!client.email) throw new Refusal('This client has no email address');
  const login = { email: client.email, password_hash: '', person_id: mainAccountOf(client), enabled: 1 } as const;
  // An existing login is returned as it stands, even a suspended one; only a new one starts
  // enabled. Adding just when none is found keeps a single login for each main account.
  return loginOf(call, client) ?? call.db.logins.add(login);
}

function mailNewPassword(
  { db, clock, address }: ByTrainer,
  client: ClientRecord,
  login: LoginRecord,
  subject: string,
): void {
  // The page is made for the login, while the mail goes to the address on the client's record.
  const link = address(newPasswordPage(db, clock, login));
  sendMail(db, clock, client.email, subject, `Hello ${client.first}, choose your password here: ${link}`);
}
