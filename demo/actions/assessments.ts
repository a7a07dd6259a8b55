/*
 * Lists, reads, saves and deletes the assessments of clients, together with their custom fields
 * and attached files, and lets clients set their own birthday and gender. Most requests are shared
 * by trainers and clients; `checkEditing` then decides whether a client may change figures. A
 * custom field lives in two places: its definition in `assessment_customs`, and its values under
 * the id of the field in the `customs` of assessments. Deleting therefore clears what depends on a
 * record before the record itself.
 */
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import {
  ByClient,
  ByTrainer,
  client,
  done,
  NO_PERMISSION,
  Refusal,
  Room,
  trainer,
  trainerOrClient,
} from '../engine/action';
import type { ClientRecord } from '../records/people';
import { birthdayParts } from '../rules/clients/clients';
import { addDocument, removeDocument } from '../rules/clients/documents';
import { dayFrom } from '../rules/dates';
import { pageOf } from '../rules/payments/statements';
import { flag, idOrNone, text } from '../rules/texts';
import {
  assessmentAnswer,
  assessmentFrom,
  assessmentsOf,
  clientRow,
  measure,
  MEASUREMENTS,
  trainerRow,
  unitsOf,
} from '../rules/training/assessments';

/**
 * Whoever sends a shared request; `isClient` tells the two apart.
 */
type Caller = ByTrainer | ByClient;

/** Turns pounds per square inch into kilograms per square metre. */
const IMPERIAL_BMI = 703;

export const assessments: Room = {
  get: {
    [Assessment.API_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      pageOf(assessmentsOf(db, clientFor(body.assessment_client_id).id), body.page).map(trainerRow),
    ),
    [Assessment.CLIENT_ASSESSMENTS]: client(({ db, body, user }) =>
      pageOf(assessmentsOf(db, user.id), body.page).map((record) => clientRow(db, record)),
    ),
    [Assessment.GET_ONE_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      const id = idOrNone(call.body.assessment_id);
      // No id is not an error: the answer is then built without a record. An id that finds nothing
      // is refused by `assessmentFor`.
      return assessmentAnswer(call, id ? assessmentFor(call, id) : undefined);
    }),
    [Assessment.GET_PREVIOUS_ASSESSMENT_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      // Taking the first entry relies on `assessmentsOf` giving the newest first. A client without
      // assessments gets an empty list.
      const [latest] = assessmentsOf(call.db, call.clientFor(call.body.cid).id);
      return latest ? assessmentAnswer(call, latest) : [];
    }),
    [Assessment.GET_MEASUREMENTS_REQUEST]: trainerOrClient(() => MEASUREMENTS),
    [Assessment.DEFAULT_WEIGHT_MEASUREMENT]: trainerOrClient(({ business }) => unitsOf(business).mea_weight),
    [Assessment.CALCULATE_BMI]: trainerOrClient(({ body, business }) => {
      const [weight, height] = [measure(body.weight), measure(body.height)];
      // Zero is refused along with missing values, since the height is a divisor below.
      if (!weight || !height) throw new Refusal('Please enter the weight and the height');
      // Metric heights are in centimetres: 80 kg at 180 cm gives 80 / 1.8², about 24.69, and is
      // answered as 24.7. In pounds and inches, 176 at 71 gives 703 × 176 / 71², answered as 24.5.
      const bmi = unitsOf(business).mea_imperial ? (IMPERIAL_BMI * weight) / height ** 2 : weight / (height / 100) ** 2;
      return Number(bmi.toFixed(1));
    }),
  },

  set: {
    [Assessment.ASSESSMENT_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      const { db, body, clientFor } = call;
      // This stands before the split into editing and adding, so a client without the setting can
      // do neither.
      checkEditing(call);
      if (idOrNone(body.id)) return void Object.assign(assessmentFor(call, body.id), assessmentFrom(call));
      // `client_id` is written after the spread, so the client found by `clientFor` wins over
      // anything the form might bring under that name.
      return {
        success: 1,
        new_id: db.assessments.add({ ...assessmentFrom(call), client_id: clientFor(body.client_id).id }).id,
      };
    }),
    [Assessment.CUSTOM_FIELD_REQUEST]: trainer('CLIENTS', (call) => {
      const { db, body } = call;
      const fields = { name: text(body.name), measurement: text(body.measurement) };
      // `Object.hasOwn` accepts only the listed measurements. A plain lookup would also accept
      // inherited names such as 'constructor'.
      if (!fields.name || !Object.hasOwn(MEASUREMENTS, fields.measurement))
        throw new Refusal('Please enter a name and a type');
      if (body.id) return void Object.assign(customFor(call, body.id), fields);
      return { success: 1, new_id: db.assessment_customs.add(fields).id };
    }),
    [Assessment.CLIENT_BIRTHDAY]: client(({ body, clock, user }) => {
      const birthday = dayFrom(body.birthday);
      // Today still counts as a birthday; tomorrow is refused.
      if (!birthday || birthday > clock.day()) throw new Refusal('Please enter a valid birthday');
      Object.assign(user, birthdayParts(birthday));
    }),
    [Assessment.CLIENT_GENDER]: client(({ body, user }) => {
      // The cast below checks nothing at run time, so this test is what keeps other values out of
      // the record.
      if (!Client.GENDER_ARRAY.includes(text(body.gender))) throw new Refusal('Please choose a gender');
      user.gender = text(body.gender) as ClientRecord['gender'];
    }),
  },

  delete: {
    [Assessment.ASSESSMENT_REQUEST]: done(
      trainerOrClient('CLIENTS', (call) => {
        checkEditing(call);
        // The id comes from the record that was found, so an unknown one stops here, before any
        // file is touched. The files go first because they refer to the assessment by its id.
        const { id } = assessmentFor(call, call.body.delete_id);
        for (const file of call.db.documents.where({ assessment_id: id })) removeDocument(call, file);
        call.db.assessments.remove({ id });
      }),
    ),
    [Assessment.CUSTOM_FIELD_REQUEST]: done(
      trainer('CLIENTS', (call) => {
        const { id } = customFor(call, call.body.delete_id);
        // Values go before the definition, so no assessment keeps a figure for a field that is
        // gone. Where an assessment has no value for the field, nothing happens.
        for (const { customs } of call.db.assessments.all()) Reflect.deleteProperty(customs, id);
        call.db.assessment_customs.remove({ id });
      }),
    ),
  },

  upload: {
    /** A client may attach files also where it may not edit the figures. */
    [Assessment.UPLOAD_FILE_ASSESSMENT]: trainerOrClient('CLIENTS', (call) => {
      // The client is taken from the assessment and not from the request, so a file cannot end up
      // with a different client than the assessment it is attached to.
      const { id: assessment_id, client_id } = assessmentFor(call, call.body.assessment_id);
      return addDocument(call, call.body.attached_file, {
        kind: 'assessment',
        client_id,
        assessment_id,
        is_shared: flag(call.body.is_shared),
      });
    }),
  },
};

/**
 * Trainers pass in any case; a client needs the setting of the business.
 */
function checkEditing({ isClient, business }: Caller): void {
  if (isClient && !business.client_area_settings.allow_editing_clients_assessments) throw new Refusal(NO_PERMISSION);
}

/**
 * Refuses instead of returning nothing, so callers can go straight on with the record.
 */
function assessmentFor({ db }: Caller, id: unknown) {
  const assessment = db.assessments.get(id);
  if (!assessment) throw new Refusal('This assessment no longer exists');
  return assessment;
}

function customFor({ db }: Caller, id: unknown) {
  const field = db.assessment_customs.get(id);
  if (!field) throw new Refusal('This field no longer exists');
  return field;
}
