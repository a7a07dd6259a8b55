import { FUTURE_BIRTHDAY_MESSAGE, isFutureBirthday, isYearUnknown, splitBirthday } from '#core/format/birthday';
import { isEmail } from '#core/format/checks';
import { ClientBody } from '#core/data/client-actions';
import { findById } from '#core/base/records-by-id';
import { pick } from '#core/format/objects';
import { CustomField } from '#core/models/clients/client';
import { changedFields } from '#core/feedback/draft';
import { Rule } from '#core/ui/form/rules';
import { ClientRecord, GOAL_FIELDS, hasNoTrainer, TEXT_FIELDS } from '../data/client-record';

export const PASSWORD_LENGTH = 8;
export const INVALID_EMAIL = 'Email is invalid';
const NO_NAME = 'Please enter first & last name';

const hasCustomPassword = (client: ClientRecord) => client.isSetLogin && client.isSetCustomPassword;

export const CLIENT_RULES: readonly Rule<ClientRecord>[] = [
  { field: 'first', isBroken: ({ first }) => !first, message: NO_NAME },
  { field: 'last', isBroken: ({ last }) => !last, message: NO_NAME },
  {
    field: 'email',
    isBroken: ({ email, isSetLogin }) => (email ? !isEmail(email) : isSetLogin),
    message: INVALID_EMAIL,
  },
  {
    field: 'birthday',
    isBroken: (client) =>
      !isYearUnknown(client, client.shownBirthday, client.birthday) && isFutureBirthday(client.birthday),
    message: FUTURE_BIRTHDAY_MESSAGE,
  },
  {
    field: 'password',
    isBroken: (client) => hasCustomPassword(client) && client.password.length < PASSWORD_LENGTH,
    message: 'Password length must be 8 characters',
  },
];

/** The business's fields in their order, with the client's values. */
export const withOwnValues = (definitions: readonly CustomField[], own: readonly CustomField[] = []) =>
  definitions.map((field) => ({ ...field, value: findById(own, field.id)?.value ?? field.value }));

/**
 * The form's fields after a save. The server may give a new field an id of its own, and need not name every field in its
 * answer: none is dropped for that, or the next save would remove it for all clients.
 */
export function withStoredFields(sent: readonly CustomField[], stored: readonly CustomField[]): CustomField[] {
  const added = stored.filter(({ id }) => !findById(sent, id));
  return sent.map((field) => {
    const index = findById(stored, field.id) ? -1 : added.findIndex(({ label }) => label === field.label);
    return index < 0 ? field : { ...field, id: added.splice(index, 1)[0]!.id };
  });
}

/**
 * The business's fields as they are now, with what was edited since they were `known`. Another trainer may have added or
 * removed some, and one that was added here may have been stored by a save whose answer was lost.
 */
export function withEdits(
  current: readonly CustomField[],
  edited: readonly CustomField[],
  known: readonly CustomField[],
): CustomField[] {
  const isNew = ({ id }: CustomField) => !findById(known, id);
  const added = withStoredFields(edited.filter(isNew), current.filter(isNew));
  const rebased = current.flatMap((field) => {
    const before = findById(known, field.id);
    const after = findById(before ? edited : added, field.id);
    if (!after) return before ? [] : [field];
    return [{ ...field, ...(before ? changedFields(after, before) : after) }];
  });
  return [...rebased, ...added.filter(({ id }) => !findById(current, id))];
}

/** They are saved for the whole business: one that is missing is removed for all clients. */
function customFieldMembers(fields: readonly CustomField[]) {
  const byId = <K extends keyof CustomField>(member: K) =>
    Object.fromEntries(fields.map((field) => [field.id, field[member]]));
  return {
    custom_field: byId('value'),
    custom_field_label: byId('label'),
    custom_field_show_on_client_side: byId('show_on_client_side'),
    ...(!fields.length && { extra_fields_total_removed: 1 as const }),
  };
}

/** The request that saves a client. It has `fields` only when somebody has edited the custom fields. */
export function clientPayload(client: ClientRecord, hasQrCode: boolean, fields?: readonly CustomField[]): ClientBody {
  return {
    cid: client.id || client.savedId || undefined,
    ...pick(client, [...TEXT_FIELDS, ...GOAL_FIELDS]),
    business_name_receipt_enabled: client.business_name_receipt_enabled ? '1' : '0',
    ...splitBirthday(client.birthday),
    ...(isYearUnknown(client, client.shownBirthday, client.birthday) && { birthday_year: null }),
    ...(fields && customFieldMembers(fields)),
    default_session_cost: client.sessionCost ?? '',
    trainer_id: hasNoTrainer(client) ? 0 : client.trainer_id,
    is_not_suspended_account: client.isSetLogin ? 1 : 0,
    ...(hasCustomPassword(client) && { password: client.password }),
    ...(hasQrCode && { custom_qr_code: String(client.custom_qr_code ?? '').replace(/\s/g, '') }),
  };
}
