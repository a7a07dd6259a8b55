/*
 * Reads and saves the details that a client holds about itself. Both directions share two lists of
 * fields, and on saving each list answers to its own lock. The refusals made here all come before
 * the first write, so a request refused for its birthday leaves the email as it was too.
 */
import { isMatch } from 'date-fns';
import { ByClient, NO_PERMISSION, Refusal } from '../../engine/action';
import { birthdayOf } from '../accounts/people';
import { flag, isEmail, takeTexts, text } from '../texts';
import { setEmail } from './clients';

const NOTES = ['goals', 'injuries', 'medical_conditions', 'plan', 'nutrition'] as const;
const CONTACT = ['address', 'phone1', 'phone2', 'emergency_contact'] as const;

/** What a client may read about itself, with the business's locks. */
export function personalInfo({ db, business, user }: ByClient) {
  const locks = business.client_area_settings;
  // A field without a stored value still appears, with an empty text, so the page can offer it.
  const fields = db.custom_fields.where({ show_on_client_side: 1 }).map(({ id, label }) => {
    const value = db.custom_field_values.find({ field_id: id, client_id: user.id })?.value ?? '';
    return [id, { label, value }] as const;
  });
  return {
    ...Object.fromEntries(
      [...NOTES, ...CONTACT, ...(['email', 'first', 'last'] as const)].map((name) => [name, user[name]]),
    ),
    birthday: birthdayOf(user),
    client_custom_fields: Object.fromEntries(fields),
    restrict_edition: {
      restrict_edit_personal_info: flag(locks.restrict_edit_personal_info),
      restrict_edit_my_profile: flag(locks.restrict_edit_my_profile),
      restrict_edit_pay_method: flag(locks.restrict_edit_pay_method),
    },
  };
}

/** Both pages send the whole record, so a lock refuses only a real change of its fields. */
export function savePersonalInfo({ db, clock, business, user, body }: ByClient): void {
  const locks = business.client_area_settings;
  // A field that the body lacks counts as unchanged. The stored value is trimmed before comparing,
  // so spaces around it do not pass for an edit.
  const isChanged = (name: (typeof NOTES | typeof CONTACT)[number] | 'email') =>
    name in body && text(body[name]) !== user[name].trim();
  // A birthday can be set only while none is stored. Later ones are dropped rather than refused,
  // so sending the record back does not trip the lock.
  const birthday = birthdayOf(user) ? '' : text(body.birthday);

  if (locks.restrict_edit_personal_info && NOTES.some(isChanged)) throw new Refusal(NO_PERMISSION);
  if (locks.restrict_edit_my_profile && (birthday || isChanged('email') || CONTACT.some(isChanged))) {
    throw new Refusal(NO_PERMISSION);
  }
  // Today itself is accepted. The format is tested first, so the split further down finds three
  // parts.
  if (birthday && (!isMatch(birthday, 'yyyy-MM-dd') || birthday > clock.day()))
    throw new Refusal('Birthday is invalid');
  if (isChanged('email')) {
    // Sending the same email back passes even for such a client, because only a change gets this
    // far.
    if (user.parent_family_account_id) throw new Refusal(NO_PERMISSION);
    if (!isEmail(text(body.email))) throw new Refusal('Email is invalid');
    setEmail(db, user, text(body.email));
  }
  if (birthday) {
    // For example, '1990-04-07' becomes 1990, 4 and 7, with the month counted from 1.
    const [birthday_year, birthday_month, birthday_day] = birthday.split('-').map(Number);
    Object.assign(user, { birthday_year, birthday_month, birthday_day });
  }
  takeTexts(user, body, [...NOTES, ...CONTACT]);
}
