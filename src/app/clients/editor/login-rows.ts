/*
 * Defines the login part of the client form and the checks that tell how far a client has come
 * with it. The rows write flags on the record, which the save later reads to decide on an e-mail.
 * Their handlers set several flags together, as a change to one toggle also affects the others.
 */
import { isTrue } from '#core/format/checks';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { ClientRecord } from '../data/client-record';
import { PASSWORD_LENGTH } from './client-payload';

const { heading, slot, text, toggle } = rowsFor<ClientRecord>();

const hasPassword = ({ passw_exists }: ClientRecord) => isTrue(passw_exists);
export const isNeverInvited = (client: ClientRecord) => !hasPassword(client) && !client.sent_activation_email_date;
/** Invited, and has yet to choose a password. */
export const isInvited = (client: ClientRecord) => !hasPassword(client) && !!client.sent_activation_email_date;

/**
 * An invited client with the status "Inactive" reads as "Inactive (email invite sent)". Other
 * statuses stay unchanged, and a missing one gives an empty string.
 */
function loginStatus({ client_login_status: status, sent_activation_email_date }: ClientRecord): string {
  return status === 'Inactive' && sent_activation_email_date ? `${status} (email invite sent)` : (status ?? '');
}

export function randomPassword(): string {
  const numbers = crypto.getRandomValues(new Uint32Array(PASSWORD_LENGTH));
  // Each number is reduced to 0 to 35 and written as one base 36 digit: 71 % 36 is 35, which gives
  // "z". The result has `PASSWORD_LENGTH` characters of 0-9 and a-z.
  return Array.from(numbers, (number) => (number % 36).toString(36)).join('');
}

/** An activation e-mail and a custom password exclude each other. */
export const loginRows = (isShown: boolean): Rows<ClientRecord> => [
  heading('', { when: () => isShown }),
  toggle('isSetLogin', 'Client Login', {
    readAs: loginStatus,
    // Switching off clears `isSetLoginCore`, so switching on again afterwards sets both e-mail
    // flags.
    changed: (client, isOn) => {
      if (!isOn) return void (client.isSetLoginCore = false);
      client.isSendActivationEmail = true;
      if (!client.isSetLoginCore) client.isSendResetPasswordEmail = true;
    },
    whileOn: [
      text('email', 'Email', { type: 'email' }),
      toggle('isSendResetPasswordEmail', 'Send activation email', {
        only: 'edit',
        when: isNeverInvited,
        tooltip: 'An email will be sent to the client with a link to set their own password and sign in',
        changed: (client, isOn) => {
          client.isSendActivationEmail = isOn;
          if (isOn) client.isSetCustomPassword = false;
        },
      }),
      slot('loginMail', { only: 'edit', when: (client) => !isNeverInvited(client) }),
      toggle('isSetCustomPassword', 'or set custom password', {
        only: 'edit',
        // Clears both flags together, as the save looks at each of them. Switching the custom
        // password off does not bring them back.
        changed: (client, isOn) => {
          if (isOn && client.isSendResetPasswordEmail)
            client.isSendResetPasswordEmail = client.isSendActivationEmail = false;
        },
        whileOn: [slot('password')],
      }),
    ],
  }),
];
