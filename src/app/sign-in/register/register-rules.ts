import { isSameId } from '#core/base/records-by-id';
import { AppConstants } from '#core/base/app-constants';
import { SignupUser } from '#core/models/account/signup-user';
import { User } from '#core/models/account/user';
import { required, Rule } from '#core/ui/form/rules';
import { isEmail, isEmpty } from '#core/format/checks';

const REQUIRED = [
  'first',
  'last',
  'email',
  'password',
  'phone',
  'webaddr',
  'country_id',
  'currency',
] as const satisfies (keyof SignupUser)[];

/** The validation rules of a registration, in the order in which their messages are shown. */
export const REGISTER_RULES: readonly Rule<SignupUser>[] = [
  ...REQUIRED.map((field) => required<SignupUser>(field)),
  required('state', ({ country_id, state }) => isSameId(country_id, User.AUSTRALIA_CODE) && isEmpty(state)),
  { field: 'email', isBroken: ({ email }) => !isEmail(email), message: AppConstants.INVALID_EMAIL_MESSAGE },
  {
    field: 'password',
    isBroken: ({ password }) => password.length < 8 || password.length > 32,
    message: 'Password must be between 8 and 32 characters',
  },
  {
    field: 'webaddr',
    isBroken: ({ webaddr }) => !/^[a-z\d]*$/i.test(webaddr.trim()),
    message: 'Invalid client area website. Try again',
  },
];

/** Suggests the client area's address from the name of the business, or else of its owner. */
export function webAddressOf({ first, last, business_name }: SignupUser): string {
  const name = isEmpty(business_name) ? first + last : business_name!;
  return name.replace(/\s/g, '').toLowerCase();
}
