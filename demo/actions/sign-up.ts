/*
 * Serves the app before anyone has signed in: branding, the search for a business, the sign-up
 * forms, new businesses and clients, and password mails. A few requests for people already signed
 * in, such as the unread count, sit beside them. Since most callers have no session, handlers
 * search across businesses through `all` and narrow to one business with `recordsOf` when they
 * need its own tables. Sign-up requests find their business through `businessToJoin`, which
 * refuses a closed one, while a password reset has its own lookup that may come back empty.
 */
import { ClientFormsAction } from '#core/models/forms/client-forms';
import { SignupClientData } from '#core/models/account/signup-client-data';
import { User } from '#core/models/account/user';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { anyone, Call, client, judged, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import type { LoginRecord } from '../records/accounts';
import type { BusinessRecord } from '../records/business';
import { countryOf, isCurrency } from '../records/countries';
import { recordsOf } from '../records/db';
import { PERMISSIONS } from '../records/people';
import { addBusiness, addTrainer } from '../rules/accounts/businesses';
import { signUpClient } from '../rules/clients/clients';
import { formAnswer, formOptions, vaccineSettings } from '../rules/clients/forms';
import { sendMail } from '../rules/messaging/mails';
import { hashPassword, newPasswordPage, passwordFault } from '../rules/accounts/passwords';
import { fullName } from '../rules/accounts/people';
import { chosenSignUpFields } from '../rules/accounts/sign-up-fields';
import { addExercises } from '../rules/training/stock-exercises';
import { escape, flag, isEmail, text } from '../rules/texts';

/**
 * The country request answers with this id whatever the caller's address is.
 */
const HOME = '36';

/** Everything before the first sign-in: the brand, looking for a business, signing up, forgotten passwords. */
export const signUp: Room = {
  get: {
    load_branding_data: anyone(({ all, body }) => {
      const brand = all.brands.find({ name: text(body.brand_name) });
      if (!brand) return {};
      // Whatever is not taken out here goes to the app as part of `look`, so a new field on the
      // brand record shows up in the answer unless it is listed on this line.
      const { business_id, disallow_clients_signup, sso_login_enabled, contact_lines, ...look } = brand;
      const area = all.businesses.get(business_id)!.client_area_settings;
      // Sign-up is closed if either the brand or the client area says so: a brand with 0 and an
      // area with 1 still gives a closed sign-up.
      return {
        ...look,
        brand_pt_id: business_id,
        app_settings: { disallow_clients_signup: flag(disallow_clients_signup || area.disallow_clients_signup) },
        sso_for_clients: { sso_login_enabled },
        brand_contact_info: contact_lines,
      };
    }),
    sso_setup_client_login: judged(
      anyone(({ all, body, address }) => {
        const brand = all.brands.find({ name: text(body.brand_name), sso_login_enabled: 1 });
        if (!brand) throw new Refusal('Single sign-on is not set up');
        return { success: 1, sso_url_redirect: address(`demo/sign-on/${brand.name}`) };
      }),
    ),
    [User.GET_COUNTRY_IP_CODE]: anyone(() => ({ country_id: HOME })),
    [User.GET_INTERCOM_HASH_REQUEST]: trainer(() => ({})),
    [User.GET_UNREAD_MESSAGING_REQUEST]: trainerOrClient(({ db, user, isClient }) => {
      const unread = db.messages.where({ is_read: 0, from: isClient ? 'trainer' : 'client' });
      // Clients count only messages to themselves, trainers those from the clients of the
      // business. Each side skips what is hidden from it, so a message hidden by one still counts
      // for the other.
      const own = unread.filter((message) =>
        isClient ? message.client_id === user.id && !message.hidden_from_client : !message.hidden_from_trainer,
      );
      // The count is sent as text, so three unread messages give `"3"`.
      return String(own.length);
    }),

    signup_client_details: anyone(({ all, body }) => {
      const area = text(body.client_area_sub).toLowerCase();
      const name = text(body.trainer_business_name).toLowerCase();
      // Both words must be contained in the business. An empty word is contained in any text, so
      // leaving one out searches by the other alone. `webaddr` needs no lowering here because
      // registration stores it in lower case.
      return all.businesses
        .where({ closed: 0 })
        .filter(({ business_name, webaddr }) => webaddr.includes(area) && business_name.toLowerCase().includes(name))
        .map(({ id, business_name, logo }) => {
          const owner = all.trainers.find({ business_id: id, is_owner: 1 });
          // A business without an owner record stays in the list with an empty name.
          return { id, business_name, name: owner ? fullName(owner) : '', business_logo: logo };
        });
    }),
    [User.GET_CLIENT_AREA_REQUEST]: judged(
      anyone(({ all, body }) => {
        // The whole address has to match here, unlike the search above, which accepts a part of
        // it.
        if (!all.businesses.find({ webaddr: text(body.client_area).toLowerCase(), closed: 0 })) {
          throw new Refusal('No client area has this name');
        }
        return { success: 1 };
      }),
    ),
    [SignupClientData.CODE]: anyone((call) => {
      const business = businessToJoin(call);
      const { need_add_communication_preferences, terms_conditions_message, terms_conditions_options } =
        business.client_area_settings;
      // The terms options are stored as JSON text, and a missing value is read as an empty list.
      // The preferences label stays undefined unless the business asks for it.
      return {
        quests_options: formOptions({
          ...business.default_form,
          preferences_label: need_add_communication_preferences ? 'Communication Preferences' : undefined,
        }),
        custom_sign_up_fields: chosenSignUpFields(recordsOf(call.all, business.id), business),
        related_accs: business.related_business_ids.flatMap((id) => {
          // Related ids that no longer lead to a business are skipped.
          const related = call.all.businesses.get(id);
          return related ? [{ pt_id: id, pt_name: escape(related.business_name) }] : [];
        }),
        terms_conditions_message,
        terms_conditions_options: JSON.parse(terms_conditions_options ?? '[]') as string[],
      };
    }),
    [ClientFormsAction.GET_SIGN_UP_FORMS]: anyone((call) =>
      call.all.forms
        .where({ business_id: businessToJoin(call).id, enable_new_members: 1 })
        .sort((a, b) => a.order - b.order)
        .map(formAnswer),
    ),
    [ClientFormsAction.GET_FORCE_COMPLETE_FORMS]: client(({ db, user }) =>
      db.forms
        .where({ enable_existing_members: 1 })
        .filter(({ id }) => !db.form_answers.find({ form_id: id, client_id: user.id }))
        .map(formAnswer),
    ),
    [VaccineVerificationAction.GET_SETTINGS_BY_WEBADDR]: anyone(({ all, body }) => {
      // The name may be the business name or the web address, in exact spelling. An empty name
      // matches no business, and `vaccineSettings` then gets undefined.
      const name = text(body.business_name);
      return vaccineSettings(
        all.businesses.find(({ business_name, webaddr }) => !!name && [business_name, webaddr].includes(name)),
      );
    }),
  },

  set: {
    [User.REGISTER_REQUEST]: anyone(({ all, body, clock }) => {
      // The checks down to the address run before the first record is added, so a refused
      // registration leaves nothing behind. Their order decides which message is shown when
      // several things are wrong.
      const [first_name, last_name, email] = [text(body.first), text(body.last), text(body.email)];
      const [webaddr, password] = [text(body.webaddr).toLowerCase(), String(body.password ?? '')];
      const country = countryOf(text(body.country_id));
      if (!first_name || !last_name || !text(body.phone) || !country) throw new Refusal('Please enter all fields');
      if (!isEmail(email)) throw new Refusal('Email is invalid');
      const fault = passwordFault(password, body.password_confirm);
      if (fault) throw new Refusal(fault);
      // The address was lowered first, so `MyGym` passes as `mygym`, while `my-gym` and an empty
      // address are refused.
      if (!/^[a-z0-9]+$/.test(webaddr)) throw new Refusal('Invalid client area website. Try again');
      // Closed businesses are searched too, so their addresses stay taken.
      if (all.businesses.find({ webaddr })) throw new Refusal('Sorry, this address is taken.');

      // Comes before the trainer and the exercises, which are stored under the new business's id.
      // A blank name becomes the person's full name, and an unknown currency falls back to that of
      // the country.
      const business = addBusiness(all, {
        business_name: text(body.business_name) || `${first_name} ${last_name}`,
        webaddr,
        country_id: country.id,
        state: text(body.state),
        currency: isCurrency(text(body.currency)) ? text(body.currency) : country.currency,
        phone: text(body.phone),
      });
      // The first trainer is the owner and starts with the full set of permissions.
      const trainer = {
        first_name,
        last_name,
        email,
        mobile: text(body.phone),
        is_owner: 1,
        permissions: PERMISSIONS,
      } as const;
      const db = recordsOf(all, business.id);
      addTrainer(db, clock, trainer, hashPassword(password));
      addExercises(db);
    }),

    signup_client: anyone((call) => {
      const business = businessToJoin(call);
      signUpClient(recordsOf(call.all, business.id), call.clock, business, call.body);
    }),

    /** An unknown address gets the same answer, or anybody could ask who has an account. */
    [User.RESET_PASSWORD_REQUEST]: anyone((call) => {
      const { all, body, clock, address } = call;
      const email = text(body.email).toLowerCase();
      if (!isEmail(email)) throw new Refusal('Email is invalid');
      // Only a reset for clients is tied to one business; for trainers this stays undefined and
      // isn't looked at.
      const business = body.mode === 'clients' ? businessOfReset(call) : undefined;
      // When no business was found for a client reset, no login can match the undefined id, so no
      // mail goes out and the answer stays the same.
      const isAsked = ({ person_id, business_id }: LoginRecord) =>
        body.mode === 'clients'
          ? all.clients.get(person_id) && business_id === business?.id
          : all.trainers.get(person_id);
      for (const login of all.logins.where({ enabled: 1 }).filter(isAsked)) {
        // Both sides are compared in lower case, so `Ann@x` finds a login stored as `ann@x`.
        if (login.email.toLowerCase() !== email) continue;
        // Each matching login gets its own page and its own mail, so somebody with two trainer
        // logins receives two links.
        const link = address(newPasswordPage(all, clock, login));
        const db = recordsOf(all, login.business_id);
        sendMail(db, clock, login.email, 'Reset your password', `Choose a new password: ${link}`);
      }
    }),
  },
};

/**
 * Shared by the sign-up requests, so that they refuse an unknown or closed business in the same
 * way.
 */
function businessToJoin({ all, body }: Call): BusinessRecord {
  const business = all.businesses.get(body.pt_id);
  if (!business || business.closed) throw new Refusal('This business does not exist');
  return business;
}

/**
 * The first hint given decides: the id, then the web address, then the brand. An id that leads
 * nowhere is not followed by a try with the others. Unlike `businessToJoin`, this returns
 * undefined instead of refusing, which keeps the answer to a reset the same.
 */
function businessOfReset({ all, body }: Call): BusinessRecord | undefined {
  if (body.pt_id) return all.businesses.get(body.pt_id);
  if (body.sub) return all.businesses.find({ webaddr: text(body.sub).toLowerCase() });
  return all.businesses.get(all.brands.find({ name: text(body.brand_name) })?.business_id);
}
