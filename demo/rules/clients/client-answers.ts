/*
 * Turns client records into the answers that client lists send out, and narrows them for staff
 * with restricted access. Logins, default payment methods, groups and custom field values are
 * indexed by client id first, so each client costs a few lookups instead of a search through whole
 * tables. The restricted form is cut from the finished full answer, so both show the same values.
 */
import type { ByTrainer } from '../../engine/action';
import {
  mainAccountOf,
  type CustomFieldRecord,
  type CustomFieldValueRecord,
  type ClientRecord,
} from '../../records/people';
import type { Db } from '../../records/db';
import { payTypeOf } from '../payments/stored-methods';

/** Clients with everything that follows from other records, which are gathered once for the whole list. */
export function clientAnswers(db: Db, clients: readonly ClientRecord[]) {
  const logins = new Map(db.logins.all().map((login) => [login.person_id, login]));
  const methods = new Map(db.payment_methods.where({ is_default: 1 }).map((method) => [method.client_id, method]));
  const groups = Map.groupBy(db.group_members.all(), ({ client_id }) => client_id);
  const values = Map.groupBy(db.custom_field_values.all(), ({ client_id }) => client_id);
  const parents = new Set(db.clients.all().map(({ parent_family_account_id }) => parent_family_account_id));
  const fields = db.custom_fields.all();

  // The members named here are taken out of the spread: business_id is not sent, the photo goes
  // out under another name, and two of the preferences are sent singly.
  return clients.map(({ business_id, photo, communication_preferences: preferences, ...client }) => {
    // A family member has no login of its own, so its login state is read from the main account.
    const login = logins.get(mainAccountOf(client));
    const method = methods.get(client.id);
    // An enabled login with an empty password hash still reads as 'Inactive', though
    // is_not_suspended_account is 1 for it.
    return {
      ...client,
      full_name: `${client.first} ${client.last}`.trim(),
      photo_filename_webpath: photo,
      groups_id: (groups.get(client.id) ?? []).map(({ group_id: id }) => ({
        id,
        name: db.client_groups.get(id)?.name,
      })),
      custom_fields: customFields(fields, values.get(client.id)),
      client_login_status: login?.enabled && login.password_hash ? 'Activated' : 'Inactive',
      is_not_suspended_account: login?.enabled ?? 0,
      passw_exists: login?.password_hash ? 1 : 0,
      force_clientpay_type: method ? payTypeOf(method) : null,
      has_sub_family_accounts: parents.has(client.id) ? 1 : 0,
      main_account: client.parent_family_account_id ? 0 : 1,
      email_marketing_news_promos_notifications: preferences.email_marketing_news_promos_notifications,
      sms_marketing_news_promos_notifications: preferences.sms_marketing_news_promos_notifications,
    };
  });
}

/** Every field of the business by its id, with the client's value where there is one. */
export function customFields(fields: readonly CustomFieldRecord[], values: readonly CustomFieldValueRecord[] = []) {
  return Object.fromEntries(
    fields.map(({ id, label, show_on_client_side }) => {
      // A field the client has not filled in is still listed, with an empty value.
      const value = values.find(({ field_id }) => field_id === id)?.value ?? '';
      return [id, { label, value, show_on_client_side }];
    }),
  );
}

/** Staff who see the data of their own clients only get the others' names. */
export function clientAnswersFor({ db, user, isRestricted }: ByTrainer, clients: readonly ClientRecord[]) {
  const isOpen = (trainer_id: string) => !isRestricted('ACCESS_ASSIGNED_CLIENTS_DATA') || trainer_id === user.id;
  return clientAnswers(db, clients).map((answer) => {
    if (isOpen(answer.trainer_id)) return answer;
    // This is a list of what may be seen: a member added to clientAnswers stays hidden from
    // restricted staff until it is named here as well.
    const { id, first, last, full_name, photo_filename_webpath, color, status, trainer_id } = answer;
    // Without it a family member would be listed as a main account.
    const { parent_family_account_id } = answer;
    return { id, first, last, full_name, photo_filename_webpath, color, status, trainer_id, parent_family_account_id };
  });
}
