/*
 * Manages the forms of a business and the settings behind sign-up, the kiosk and the store. The
 * handlers that take a form's id find it through `formOf`, and question lists pass `definitionOf`
 * before they are stored. Reads need no particular right, and clients may fetch the list of forms
 * too, while changes need `SETTINGS`. Saving or reordering forms resolves the whole input before
 * the first write, so a refusal there changes nothing.
 */
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { ClientFormsAction } from '#core/models/forms/client-forms';
import { readJson } from '#core/models/forms/form-question';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import { Body, ByTrainer, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import type { Db } from '../records/db';
import type { FormDefinition, FormRecord } from '../records/forms';
import { saveClientArea } from '../rules/accounts/client-area';
import { SIGN_UP_FIELDS } from '../rules/accounts/sign-up-fields';
import { formAnswer } from '../rules/clients/forms';
import { flag, idsFrom, int, rowsFrom, text } from '../rules/texts';

/**
 * Has to stay in alphabetical order, because a sent list is sorted before it is compared with this
 * one.
 */
const STORE_TYPES = ['memberships', 'packages', 'products'];

/** The business's forms, and the settings of its client area. */
export const clientArea: Room = {
  get: {
    [ClientFormsAction.QUESTIONS_FORMS_LIST]: trainerOrClient((call) =>
      call.db.forms
        .all()
        .sort((a, b) => a.order - b.order)
        .map((form) => ({
          ...formAnswer(form),
          ...(!call.isClient && { count_completed_forms: completedBy(call, form).length }),
        })),
    ),
    [ClientFormsAction.LIST_CLIENTS_COMPLETE_FORM]: trainer((call) =>
      completedBy(call, formOf(call.db, call.body.form_id)).map(({ id, first, last }) => ({ id, first, last })),
    ),
    custom_sign_up_fields: trainer(({ db, business }) => ({
      default_fields: offeredFields(db),
      added_fields: Object.fromEntries(
        business.sign_up_fields.map(({ key, mandatory }) => [key, { value: 1, mandatory }]),
      ),
    })),
    [ClientAreaSettings.SORT_STORE_TYPES]: trainer(({ business }) =>
      Object.fromEntries((business.store_types_order ?? []).map((type, index) => [index + 1, type])),
    ),
  },

  set: {
    [ClientFormsAction.QUESTION_SAVE_FORM]: trainer('SETTINGS', ({ db, body }) => {
      const name = text(body.form_name);
      if (!name) throw new Refusal('Please enter form name!');
      const form = {
        name,
        enable_new_members: flag(body.enable_new_members),
        enable_existing_members: flag(body.enable_existing_members),
        definition: {
          ...definitionOf(body),
          ...(flag(body.need_add_communication_preferences) && { preferences_label: 'Communication Preferences' }),
        },
      };
      // `form` has no `order`, so an edited form keeps its place, while a new one goes last:
      // orders 0 and 3 give 4, and the first form gets 0. An edit replaces the definition as a
      // whole instead of changing the old object, which earlier answers were given.
      if (body.form_id) Object.assign(formOf(db, body.form_id), form);
      else db.forms.add({ ...form, order: Math.max(-1, ...db.forms.all().map(({ order }) => order)) + 1 });
    }),
    [ClientFormsAction.UPDATE_FORM_SETTING]: trainer('SETTINGS', ({ db, body: { id, field, value } }) => {
      // `field` is used as a key on the record, so only these two flags may pass; otherwise a
      // request could overwrite the name or the definition with a flag.
      if (field !== 'enable_new_members' && field !== 'enable_existing_members') throw new Refusal('Unknown setting');
      formOf(db, id)[field] = flag(value);
    }),
    [ClientFormsAction.QUESTION_SET_ORDER_FORM]: trainer('SETTINGS', ({ db, body }) => {
      // Looks up every form before any order changes, so an unknown id cannot leave the list half
      // sorted.
      const places = rowsFrom(body.data).map(({ id, order }) => [formOf(db, id), int(order)] as const);
      for (const [form, order] of places) form.order = order;
    }),
    pt_questions: trainer('SETTINGS', ({ business, body }) => {
      // The default form keeps the wish for communication preferences in the client area settings,
      // as a boolean, whereas a saved form carries it as a label in its definition.
      business.default_form = definitionOf(body);
      business.client_area_settings.need_add_communication_preferences = !!flag(
        body.need_add_communication_preferences,
      );
    }),
    custom_sign_up_fields: trainer('SETTINGS', ({ db, business, body }) => {
      // One list carries both choices: 'custom_field[7]' selects a field and
      // 'custom_field[7]_mandatory' makes it mandatory. Starting from the offered keys drops
      // unknown and repeated entries and fixes the order; a mandatory mark without its field has
      // no effect.
      const sent = idsFrom(body.fields);
      business.sign_up_fields = Object.keys(offeredFields(db))
        .filter((key) => sent.includes(key))
        .map((key) => ({ key, mandatory: flag(sent.includes(`${key}_mandatory`)) }));
    }),
    [ClientAreaSettings.CODE]: trainer('SETTINGS', ({ all, business, body }) => saveClientArea(all, business, body)),
    [ClientAreaSettings.SORT_STORE_TYPES]: trainer('SETTINGS', ({ business, body }) => {
      const types = rowsFrom(body.data)
        .sort((a, b) => int(a.order) - int(b.order))
        .map(({ type }) => text(type));
      // `toSorted` works on a copy, so `types` keeps the chosen order for saving. Products,
      // packages, memberships passes because it sorts to `STORE_TYPES`; a missing, repeated or
      // unknown type makes the joined texts differ.
      if (types.toSorted().join() !== STORE_TYPES.join()) throw new Refusal('Each kind of item needs one place');
      business.store_types_order = types;
    }),
    [KioskSettings.SET_SETTING_REQUEST]: trainer('SETTINGS', ({ business: { kiosk_settings }, body }) => {
      // Goes through the stored settings, not the body, so unknown names are ignored and settings
      // that were not sent keep their value. The type of the stored value picks the conversion: a
      // list becomes ids, a number a flag, the rest text. A new setting therefore needs an initial
      // value of the right type before it can be saved.
      for (const [name, stored] of Object.entries(kiosk_settings)) {
        if (name in body)
          Object.assign(kiosk_settings, {
            [name]: Array.isArray(stored)
              ? idsFrom(body[name])
              : typeof stored === 'number'
                ? flag(body[name])
                : text(body[name]),
          });
      }
    }),
  },

  delete: {
    [ClientFormsAction.QUESTION_FORM]: trainer('SETTINGS', ({ db, body }) =>
      db.forms.remove({ id: formOf(db, body.delete_id).id }),
    ),
  },
};

/**
 * Refuses a missing form, so callers can use the result without a check.
 */
function formOf(db: Db, id: unknown): FormRecord {
  const form = db.forms.get(id);
  if (!form) throw new Refusal('This form no longer exists');
  return form;
}

/**
 * The set counts a client once, however many times the form was answered. `sees` leaves out
 * clients hidden from this trainer, so two trainers may get different counts for one form, but the
 * count and the list of names agree.
 */
function completedBy({ db, sees }: Pick<ByTrainer, 'db' | 'sees'>, { id }: FormRecord) {
  const ids = new Set(db.form_answers.where({ form_id: id }).map(({ client_id }) => client_id));
  return db.clients.where((client) => ids.has(client.id) && sees(client));
}

/**
 * Parses the questions only to make sure they are a list, and keeps the original JSON text, so
 * readers of `questions` must parse it again. The signature label exists only when a signature was
 * asked for.
 */
function definitionOf({ formData, need_add_signature, signature_label }: Body): FormDefinition {
  if (typeof formData !== 'string' || !Array.isArray(readJson(formData)))
    throw new Refusal('The questions cannot be read');
  return { questions: formData, ...(flag(need_add_signature) && { signature_label: text(signature_label) }) };
}

/**
 * Reading and saving the sign-up fields both build their keys here, which keeps them matching. The
 * custom field with id 7 gets the key 'custom_field[7]'.
 */
const offeredFields = (db: Db) => ({
  ...SIGN_UP_FIELDS,
  ...Object.fromEntries(db.custom_fields.all().map(({ id, label }) => [`custom_field[${id}]`, { name: label }])),
});
