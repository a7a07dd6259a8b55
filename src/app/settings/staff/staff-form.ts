import type { StaffBody } from '#core/data/trainer.service';
import { businessTime } from '#core/format/business-time';
import { isEmail, isEmpty } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { splitBirthday } from '#core/format/birthday';
import { formatDay } from '#core/format/day';
import { pick } from '#core/format/objects';
import { Trainer } from '#core/models/account/trainer';
import type { Rule } from '#core/ui/form/rules';
import { required } from '#core/ui/form/rules';
import { Group, loadPermissions, NEW_STAFF, openGroups, Permissions, permissionsPayload } from './permissions';

export const TRAINER_PASSWORD_OPTIONS = { SEND_INVITATION: 'send_invitation', SET_PASSWORD: 'set_password' } as const;

const AS_LOADED = ['avatar_color', 'mobile', 'notes', 'address'] as const;

type Texts =
  'avatar_color' | 'first_name' | 'last_name' | 'email' | 'email2' | 'password' | 'mobile' | 'notes' | 'address';

export interface StaffForm extends Record<Texts, string> {
  trainer_password_option: StaffBody['trainer_password_option'];
  percentage_rate: StaffBody['percentage_rate'];
  rate: number | null;
  salaryFrequency: string;
  /** Both "yyyy-MM-dd", or empty. */
  birthday: string;
  startDate: string;
  /** As they are stored. */
  readonly permissions: Permissions;
  /**
   * What was tapped here, which is done over whatever others have set by the save, so that no right comes back. A draft
   * tells them apart by their number.
   */
  taps: readonly ((rights: Permissions) => Permissions)[];
  /** The groups of permissions that are unfolded. Apart from them, since to look is not to edit. */
  openGroups: readonly Group[];
}

/** Its `LOGIN` key is also the "Staff login" switch. */
export const rightsOf = ({ permissions, taps }: StaffForm): Permissions =>
  taps.reduce((rights, tap) => tap(rights), permissions);

/** Without a member, the form of a new one. */
export function staffForm(member?: Trainer): StaffForm {
  const enrolled = Number(member?.enrollment_date);
  const permissions = member ? loadPermissions(member) : NEW_STAFF;
  return {
    // As loaded, including null, so that unchanged fields are sent back as they came.
    ...(member ? pick(member, AS_LOADED) : { avatar_color: '#EAC94C', mobile: '', notes: '', address: '' }),
    first_name: member?.first_name ?? '',
    last_name: member?.last_name ?? '',
    email: member?.email ?? '',
    email2: member?.email ?? '',
    password: '',
    trainer_password_option: TRAINER_PASSWORD_OPTIONS.SEND_INVITATION,
    percentage_rate: member?.is_percent_rate ? 'percent' : 'fixed',
    rate: isEmpty(member?.rate) ? null : Number(member?.rate),
    salaryFrequency: member?.current_payroll_rates?.[Trainer.SALARY]?.salary_frequency ?? 'weekly',
    birthday: member?.birthday ?? '',
    startDate: enrolled ? formatDate(businessTime(enrolled)) : '',
    permissions,
    taps: [],
    openGroups: openGroups(permissions),
  };
}

export const hasLogin = (form: StaffForm) => rightsOf(form).on.includes('LOGIN');
export const setsPassword = (form: StaffForm) =>
  hasLogin(form) && form.trainer_password_option === TRAINER_PASSWORD_OPTIONS.SET_PASSWORD;

const requiredWhen = (field: Texts, applies: (form: StaffForm) => boolean) =>
  required<StaffForm>(field, (form) => applies(form) && isEmpty(form[field]));

export const STAFF_RULES: readonly Rule<StaffForm>[] = [
  {
    field: 'email',
    isBroken: (form) => hasLogin(form) && !isEmpty(form.email) && !isEmail(form.email.trim()),
    message: 'This email have invalid format.',
  },
  {
    field: 'password',
    isBroken: (form) => setsPassword(form) && form.password.length < 8,
    message: 'The password must be at least 8 characters.',
  },
  requiredWhen('email', hasLogin),
  required('first_name'),
  required('last_name'),
];

export function staffPayload(form: StaffForm, id: string | undefined): StaffBody {
  const { password, permissions, taps, openGroups, birthday, startDate, rate, ...plain } = form;
  const noDay = id ? null : '';
  return {
    ...plain,
    id: id ?? null,
    email: form.email.trim(),
    login_enabled: hasLogin(form),
    ...(setsPassword(form) && { password }),
    permissions: permissionsPayload(rightsOf(form)),
    birthday: birthday || noDay,
    birthday_date: formatDay(birthday, 'd MMMM') || null,
    birthday_year: splitBirthday(birthday).birthday_year,
    enrollment_date: startDate || noDay,
    ...((id || rate !== null) && { rate: rate ?? 0 }),
  };
}
