/*
 * Builds the rows of a staff member's information form: a login switch with its e-mail and
 * password options, then personal details, rate and notes. The login switch is the same permission
 * row that the permissions list uses, extended here with nested rows.
 */
import { Trainer } from '#core/models/account/trainer';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { right } from './permission-rows';
import { setsPassword, StaffForm, TRAINER_PASSWORD_OPTIONS } from './staff-form';

const { date, heading, inline, link, note, number, oneOf, select, slot, text } = rowsFor<StaffForm>();
const { SEND_INVITATION, SET_PASSWORD } = TRAINER_PASSWORD_OPTIONS;

const LOGIN_TOOLTIP = 'This allows the staff to login to korvane, restricted by the permissions you set';

export function informationRows(member: Trainer | undefined, onSendActivationEmail: () => unknown): Rows<StaffForm> {
  // An existing password gives a reset link, and an activation e-mail sent earlier without a
  // password gives a resend link. Otherwise, as for an undefined member, sending the e-mail
  // becomes a choice.
  const invitation =
    member?.passw_exists || member?.sent_activation_email_date
      ? link(member.passw_exists ? 'Send password reset email' : 'Resend activation email', onSendActivationEmail)
      : oneOf('trainer_password_option', SEND_INVITATION, 'Send activation email', {
          otherwise: SET_PASSWORD,
          tooltip: LOGIN_TOOLTIP,
        });
  // The two password options share one field and name each other as otherwise, so switching one
  // off selects the other. The rate's kinds are 'fixed' and 'percent' here, unlike the 'number'
  // and 'percentage' of the pay rate dialog.
  return [
    {
      ...right('LOGIN', 'Staff login', LOGIN_TOOLTIP),
      whileOn: [
        text('email', 'Email', { type: 'email', isRequired: true }),
        invitation,
        oneOf('trainer_password_option', SET_PASSWORD, 'or set custom password', { otherwise: SEND_INVITATION }),
        slot('password', { when: setsPassword }),
        note('Activated', { when: () => member?.activation_date }),
      ],
    },
    heading('Information'),
    text('first_name', 'First name', { isRequired: true }),
    text('last_name', 'Last name', { isRequired: true }),
    // The e-mail address again: only the field above is marked by validation.
    { ...text('email', 'Email', { type: 'email' }), field: undefined },
    text('mobile', 'Phone', { type: 'tel' }),
    date('birthday', 'Birthday'),
    inline('Rate', [
      number('rate', 'Rate', { decimal: true }),
      select('percentage_rate', 'Kind of rate', [
        { id: 'fixed', name: 'Number' },
        { id: 'percent', name: 'Percentage' },
      ]),
    ]),
    date('startDate', 'Start date'),
    text('notes', 'Notes', { lines: 3 }),
    text('address', 'Address', { lines: 3 }),
  ];
}
