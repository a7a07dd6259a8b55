import { CustomSignupFields } from '#core/data/client-area.service';
import { isSet } from '#core/format/checks';
import { TermsPlace } from '#core/models/services/terms-place';
import { ClientAreaFields } from '#core/models/settings/client-area-settings';

export interface SignupFieldRow {
  readonly key: string;
  readonly name: string;
  /** The field is shown on the sign-up form. */
  value: boolean;
  mandatory: boolean;
  readonly disabled?: boolean;
  readonly isTc?: boolean;
}

const locked = (key: string, name: string): SignupFieldRow => ({
  key,
  name,
  value: true,
  mandatory: true,
  disabled: true,
});

const FIXED = [
  locked('firstname', 'First name'),
  locked('lastname', 'Last name'),
  locked('email', 'Email'),
  locked('password', 'Password'),
];

export function signupFieldRows(
  { default_fields, added_fields }: CustomSignupFields,
  { terms_conditions_options }: Pick<ClientAreaFields, 'terms_conditions_options'>,
): SignupFieldRow[] {
  const offered = Object.entries(default_fields ?? {}).map(([key, { name }]) => {
    const added = added_fields?.[key];
    return { key, name, value: isSet(added?.value), mandatory: isSet(added?.mandatory) };
  });
  const terms = { ...locked('tc', 'I accept the Terms & Conditions'), isTc: true };
  return [...FIXED, ...offered, ...(terms_conditions_options?.includes(TermsPlace.CLIENT_SIGNUP) ? [terms] : [])];
}

export const signupFieldsRequest = (rows: readonly SignupFieldRow[]): string[] =>
  rows.flatMap(({ key, value, mandatory }) => [...(value ? [key] : []), ...(mandatory ? [`${key}_mandatory`] : [])]);
