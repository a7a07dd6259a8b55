/*
 * Serves the shared lists and settings that screens need before they can show anything, and keeps
 * the photos of clients, trainers and products. Most reads cut a record down to chosen fields, and
 * some give a different view depending on who asks. The photo handlers first find the owner of the
 * photo, with the checks that belong to it, and then hand that record to `newPhoto` or
 * `removePhoto`, which work on anything with a `photo` field. General settings leave only by name,
 * through the fixed list in `namedSettings`.
 */
import { Client } from '#core/models/clients/client';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import { ClientSettings } from '#core/models/settings/client-settings';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { NotifyClients } from '#core/models/clients/notify-clients';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { PaymentType } from '#core/models/payments/payment-type';
import { PhotoAction } from '#core/models/account/photo-action';
import { Services } from '#core/models/services/services';
import { Setting } from '#core/models/settings/setting';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { anyone, ByTrainer, client, NO_PERMISSION, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import { storeUpload } from '../engine/files';
import type { BusinessRecord } from '../records/business';
import { CLIENT_AREA_CHOICES } from '../records/client-area-settings';
import { COUNTRIES, CURRENCIES, STATES } from '../records/countries';
import type { Db } from '../records/db';
import type { TrainerRecord } from '../records/people';
import type { ProductRecord } from '../records/services';
import { clientAnswersFor } from '../rules/clients/client-answers';
import { fullName, trainerAnswer, trainerForClients, trainerForColleagues } from '../rules/accounts/people';
import { formOptions, vaccineSettings } from '../rules/clients/forms';
import { payMethodData, paymentTypes, STRIPE_PUBLISHABLE_KEY } from '../rules/payments/payment-methods';
import { escape, flag } from '../rules/texts';

/** What many rooms of the app read. */
export const core: Room = {
  get: {
    [User.COUNTRY_CODE]: anyone(() => COUNTRIES),
    [User.STATE_CODE]: anyone(() => STATES),
    [User.SIGNUP_CURRENCY_CODE]: anyone(() => CURRENCIES),

    [Client.CODE]: trainer((call) =>
      clientAnswersFor(
        call,
        call.db.clients.all().sort((a, b) => fullName(a).localeCompare(fullName(b))),
      ),
    ),

    [Trainer.CODE]: trainerOrClient(({ db, isClient, may }) => {
      // Subtracting the marks puts the owner first. The sort is stable, so the others keep their
      // order among themselves.
      const staff = db.trainers.all().sort((a, b) => b.is_owner - a.is_owner);
      if (isClient) return staff.map(trainerForClients);
      // There are three views of the staff: one for clients, one for colleagues, and the full
      // answer for a trainer who holds PERMISSIONS. A field added to one view does not appear in
      // the others by itself.
      return staff.map((member) => (may('PERMISSIONS') ? trainerAnswer(db, member) : trainerForColleagues(member)));
    }),

    [ClientSettings.CLIENT_SETTINGS_CODE]: trainerOrClient(({ business }) => {
      const { enabled, onsite_check_in, qr_code_id } = business.kiosk_settings;
      // The stored settings are spread first, so the keys written after them win. The footer mark
      // is derived from the text itself: an empty text gives false. In the kiosk part `qr_code_id`
      // says only whether there is a code, while KioskSettings.GET_SETTING_REQUEST returns the
      // settings as they are stored.
      return {
        mywebsite: {
          ...business.client_area_settings,
          fixed_cost_by_session: false,
          show_following_text_on_book_footer: !!business.client_area_settings.custom_book_class_text,
        },
        kiosk: { enabled: !!enabled, onsite_check_in: !!onsite_check_in, qr_code_id: !!qr_code_id },
      };
    }),
    [ClientAreaSettings.CODE]: trainerOrClient(({ business }) => ({
      ...business.client_area_settings,
      ...CLIENT_AREA_CHOICES,
      quests_builder_options: formOptions(business.default_form),
    })),
    [KioskSettings.GET_SETTING_REQUEST]: trainerOrClient(({ business }) => business.kiosk_settings),
    [VaccineVerificationAction.GET_SETTINGS]: trainerOrClient(({ business }) => vaccineSettings(business)),

    [EventLocation.CODE]: trainerOrClient(({ db }) => db.locations.all().map(({ id, name }) => ({ id, name }))),
    [EventCategory.CODE]: trainerOrClient(({ db }) =>
      db.event_categories
        .all()
        .map(({ id, name, is_class, color, color_text }) => ({ id, name, is_class, color, color_text })),
    ),
    [Services.SERVICE_CATEGORY_REQUEST]: trainerOrClient(({ db, body }) =>
      db.service_categories
        .where((category) => category.service === body.service)
        .sort((a, b) => a.order - b.order)
        .map(({ id, name, order }) => ({ id, name: escape(name), order })),
    ),
    [PaymentCategory.CODE]: trainer(({ db }) => db.payment_categories.all().map(({ id, name }) => ({ id, name }))),
    [PaymentType.CODE]: trainerOrClient(({ business }) => paymentTypes(business)),
    client_payments_types: trainerOrClient(({ business }) => paymentTypes(business)),
    [PaymentGateway.CLIENT_PAYMETHODS_REQUEST]: client(({ db, business, user }) => ({
      paymethod_data: payMethodData(db, business, user.id),
    })),

    [NotifyClients.CODE]: trainer(({ business }) => business.settings.notify_clients),
    [Setting.CODE]: trainer(({ business, body }) => ({
      ...namedSettings(business, body.fields),
      ...(isAsked(body.fields, 'stripe_publishable_key') && { stripe_publishable_key: STRIPE_PUBLISHABLE_KEY }),
    })),
    [Setting.CLIENT_CODE]: client(({ business, body }) => namedSettings(business, body.fields)),
  },

  set: {
    /** The older form of the request, which reads the setting through `set`. */
    [NotifyClients.CODE]: trainer(({ business, body, may }) => {
      // Reading is answered before the right is checked, so a trainer without SETTINGS can still
      // see the values but not change them.
      if (body.action === 'get') return { result: business.settings.notify_clients };
      if (!may('SETTINGS')) throw new Refusal(NO_PERMISSION);
      // The whole object is replaced. Both switches are taken from this request, so one that is
      // left out does not keep its former value.
      business.settings.notify_clients = { email: flag(body.email), sms: flag(body.sms) };
      return undefined;
    }),
  },

  upload: {
    [User.SET_CLIENT_AVATAR_REQUEST]: trainerOrClient('CLIENTS', ({ db, body, clientFor }) =>
      newPhoto(db, clientFor(body.client_id), body.photo),
    ),
    [User.SET_TRAINER_AVATAR_REQUEST]: trainer((call) =>
      newPhoto(call.db, staffMember(call, call.body.trainer_id), call.body.photo),
    ),
    [PhotoAction.SET_PRODUCT_PHOTO]: trainer('PRODUCTS', ({ db, body }) =>
      newPhoto(db, productOf(db, body.product_id), body.photo),
    ),
  },

  delete: {
    [User.SET_CLIENT_AVATAR_REQUEST]: trainerOrClient('CLIENTS', ({ db, body, clientFor }) =>
      removePhoto(db, clientFor(body.delete_id)),
    ),
    [User.SET_TRAINER_AVATAR_REQUEST]: trainer((call) => removePhoto(call.db, staffMember(call, call.body.delete_id))),
    [PhotoAction.SET_PRODUCT_PHOTO]: trainer('PRODUCTS', ({ db, body }) =>
      removePhoto(db, productOf(db, body.delete_id)),
    ),
  },
};

/**
 * Puts an uploaded file in the place of the photo that a record has. The record is changed in
 * place, and the answer gives the address of the new file.
 */
async function newPhoto(db: Db, of: { photo: string }, file: unknown) {
  // The upload is stored before the old photo is touched. If storing fails, the error leaves the
  // function here and the record keeps the photo it had.
  const photo = await storeUpload(db, file, 'photos');
  // This has to run before the new address is assigned, because `removePhoto` deletes the file the
  // record points to at that moment and then empties the field.
  removePhoto(db, of);
  of.photo = photo;
  return { photo };
}

function removePhoto(db: Db, of: { photo: string }): void {
  // The address is read from the record, so the file must go before the field is emptied.
  db.files.remove({ address: of.photo });
  of.photo = '';
}

/** The signed-in trainer unless another one is named, which takes the right to manage the staff. */
function staffMember({ db, user, may }: ByTrainer, id: unknown): TrainerRecord {
  // Without an id the request concerns the caller, which is how trainers change their own photo.
  const member = id ? db.trainers.get(id) : user;
  // An unknown trainer and a missing right get the same refusal, so the answer does not reveal
  // whether the id exists. The caller's own record passes without PERMISSIONS.
  if (!member || (member !== user && !may('PERMISSIONS'))) throw new Refusal(NO_PERMISSION);
  return member;
}

function productOf(db: Db, id: unknown): ProductRecord {
  // Products are looked up by id alone; the PRODUCTS right has already been asked for by the
  // handlers that call this.
  const product = db.products.get(id);
  if (!product) throw new Refusal('This product no longer exists');
  return product;
}

/**
 * `fields` comes unchecked from the request, so anything but an array counts as asking for
 * nothing. `Setting.CODE` also uses this for the Stripe key, which is a constant and not among the
 * settings of the business.
 */
const isAsked = (fields: unknown, name: string) => Array.isArray(fields) && fields.includes(name);

/**
 * Gives the settings that are both asked for and on the list. Other names are dropped without an
 * error: asking for `disable_chat` and `notify_clients` returns only `disable_chat`. Trainers and
 * clients share this list, so a name added here becomes readable for both.
 */
function namedSettings({ settings }: BusinessRecord, fields: unknown) {
  const open = [
    'hide_watch_exercise_video',
    'calendar_hide_prices',
    'start_calendar_week_on_sunday',
    'disable_chat',
    'disable_chat_email_notifications',
  ] as const;
  return Object.fromEntries(open.filter((name) => isAsked(fields, name)).map((name) => [name, settings[name]]));
}
