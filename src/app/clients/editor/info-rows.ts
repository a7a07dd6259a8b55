/*
 * Describes the client form as a list of rows, which name a field of the record, its label and the
 * conditions under which it applies. `infoRows` puts the list together from its own rows, the
 * additional ones of `moreRows` and the login rows. Values from outside the client come in through
 * the context and are fixed when the list is built, whereas conditions that take a client are
 * functions of the record. The goal and plan rows are also exported as lists of their own.
 */
import { isTrue } from '#core/format/checks';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { optionsOf } from '#core/ui/form/choice';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { ClientRecord } from '../data/client-record';
import { loginRows } from './login-rows';

/** What the form depends on beside its client. */
export interface InfoContext {
  readonly trainers: readonly Trainer[];
  /**
   * Includes the plus sign, or is empty when no code is known, since it is used as the prefix of
   * the mobile number as it stands.
   */
  readonly dialCode: string;
  readonly currencySign: string;
  readonly hasQrCode: boolean;
  readonly hasLogin: boolean;
  /**
   * A plain value and not a signal: the list has to be built again for a change to show, which the
   * `rows` computation in `ClientsInfoComponent` does.
   */
  readonly showAdditionalInfo: boolean;
  readonly openGroups: () => unknown;
}

const { date, heading, link, number, select, slot, text, toggle } = rowsFor<ClientRecord>();

const LONG_TEXT = { lines: 4, maxLength: 500 };
/**
 * The id equals the name, so the record stores the same text that the user picks.
 */
const GENDERS = Client.GENDER_ARRAY.map((gender) => ({ id: gender, name: gender }));
const isSso = ({ is_sso_client }: ClientRecord) => isTrue(is_sso_client);

export const GOAL_ROWS: Rows<ClientRecord> = [
  text('goals', 'Goals', { lines: 4 }),
  text('injuries', 'Injuries', { lines: 4 }),
  text('medical_conditions', 'Medical Conditions', { lines: 4 }),
  text('plan', 'Plan', { lines: 4 }),
  text('nutrition', 'Nutrition', { lines: 4 }),
];

export const PLAN_ROWS: Rows<ClientRecord> = [
  text('plan', 'Plan', { lines: 4, placeholder: 'Enter plan here' }),
  text('nutrition', 'Nutrition', { lines: 4, placeholder: 'Enter nutrition here' }),
];

/**
 * The two addresses share one layout and differ only in their field names: an empty prefix gives
 * `city`, and "billing_" gives `billing_city`. Each name built this way has to exist on the
 * record.
 */
const addressRows = (prefix: '' | 'billing_'): Rows<ClientRecord> => [
  text(`${prefix}address`, 'Address'),
  text(`${prefix}city`, 'City'),
  text(`${prefix}state`, 'State/Province'),
  text(`${prefix}zip`, 'Zip/Postal Code'),
];

/** The client's record, for editing and for reading. */
export function infoRows(context: InfoContext): Rows<ClientRecord> {
  // Built once and shared by the two rows for `trainer_id` below.
  const trainers = optionsOf(context.trainers.map(({ id, fullName }) => ({ id, name: fullName })));
  // The order here is the order of the form. The trainer is listed twice because its place
  // differs: after the names for reading, after the emergency contact for editing. The e-mail row
  // is off for single sign-on clients and for those with a parent family account. The last heading
  // depends on an id, which a client not yet saved lacks.
  return [
    slot('status', { only: 'edit' }),
    slot('schedule', { when: (client) => client.force_status_former_at && client.status !== Client.INACTIVE_STATUS }),
    text('first', 'First name', { only: 'edit', isRequired: true, off: isSso }),
    text('last', 'Last name', { only: 'edit', isRequired: true, off: isSso }),
    select('trainer_id', 'Assigned trainer', trainers, { only: 'read' }),
    text('email', 'Email', { type: 'email', off: (client) => isSso(client) || client.parent_family_account_id }),
    text('phone1', 'Mobile', { type: 'tel', prefix: context.dialCode }),
    date('birthday', 'Birthday'),
    date('sign_up_date', 'Sign Up Date'),
    text('important_notes', 'Important notes', LONG_TEXT),
    text('emergency_contact', 'Emergency contact'),
    select('trainer_id', 'Assigned trainer', trainers, { only: 'edit' }),
    link('Groups', context.openGroups, { value: ({ groups_id }) => groups_id.map(({ name }) => name).join(', ') }),
    slot('manageGroups', { only: 'edit' }),
    ...moreRows(context),
    heading(),
    slot('more'),
    ...loginRows(context.hasLogin),
    heading('', { when: ({ id }) => id }),
    slot('created'),
  ];
}

function moreRows({ showAdditionalInfo, currencySign, hasQrCode }: InfoContext): Rows<ClientRecord> {
  // Shared by the headings of the additional part; the rows beneath them carry no such condition
  // themselves. The billing heading also passes its flag through `Number`, because a stored "0"
  // would count as true as a string, while `Number("0")` is 0 and hides it.
  const when = () => showAdditionalInfo;
  return [
    heading('Other info', { when }),
    text('phone2', 'Other number', { type: 'tel' }),
    text('client_business_name', 'Business name'),
    toggle('business_name_receipt_enabled', 'Use business name for all receipts', {
      only: 'edit',
      // An empty business name is falsy, so the toggle needs a name before it applies.
      when: (client) => client.client_business_name,
    }),
    select('gender', 'Gender', GENDERS, { readAs: ({ gender }) => gender }),
    text('occupation', 'Occupation', LONG_TEXT),
    ...GOAL_ROWS,
    number('sessionCost', 'Default session cost', { prefix: currencySign, decimal: true }),
    text('custom_qr_code', 'Custom QR Code', { when: () => hasQrCode }),
    slot('customFields'),
    heading('Address info', { when }),
    ...addressRows(''),
    toggle('use_billing_address', 'Add different billing address', {
      only: 'edit',
      tooltip: 'If set, this will be the address used on billing invoices & receipts',
    }),
    heading('Billing address', { when: (client) => when() && Number(client.use_billing_address) }),
    ...addressRows('billing_'),
  ];
}
