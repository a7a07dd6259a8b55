/*
 * Turns a request into the values of a body assessment, and stored assessments into the answers
 * and rows that trainers and clients see. Nothing here writes to the database: `assessmentFrom`
 * only returns the values for its caller to store. The same field lists drive both reading and
 * answering, so a field added to one of them appears in both. Custom fields follow the table
 * `assessment_customs` and are stored by id. Measurements that are missing count as 0 throughout.
 */
import { format } from 'date-fns';
import type { Body, ByClient, ByTrainer } from '../../engine/action';
import { Refusal } from '../../engine/action';
import { AssessmentRecord, FIGURES, Values } from '../../records/assessments';
import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import { documentAnswer } from '../clients/documents';
import { dayFrom, fromText } from '../dates';
import { newestFirst } from '../payments/statements';
import { text } from '../texts';

type Caller = ByTrainer | ByClient;

/**
 * The order here is the order of the fields in the answers. `total` is a value that is sent and
 * stored like the others, not a sum made here.
 */
const GIRTHS = ['neck', 'chest', 'left_arm', 'right_arm', 'waist', 'hip', 'left_thigh', 'right_thigh', 'total'];
const SITES = ['abdominal', 'bicep', 'tricep', 'chest', 'midaxillary', 'subscapular', 'suprailiac', 'thigh'];
/**
 * Stored folds carry this prefix, and `clientRow` has to add it again to look them up by site.
 */
const FOLDS = SITES.map((site) => `folds_${site}`);

export const MEASUREMENTS = {
  cm: 'Centimetres',
  in: 'Inches',
  kg: 'Kilograms',
  lb: 'Pounds',
  sec: 'Seconds',
  reps: 'Repetitions',
  bpm: 'Beats per minute',
};

/**
 * Whatever is not "imperial" counts as metric.
 */
export const unitsOf = ({ measurement }: BusinessRecord) =>
  measurement === 'imperial'
    ? { mea_weight: 'lb', mea_long: 'in', mea_imperial: true }
    : { mea_weight: 'kg', mea_long: 'cm', mea_imperial: false };

/**
 * `assessmentSummary` relies on the newest being first.
 */
export const assessmentsOf = (db: Db, client_id: string) => newestFirst(db.assessments.where({ client_id }));

/** Without a record, the fields and units of a new one. */
export function assessmentAnswer(call: Caller, record?: AssessmentRecord) {
  const { db, business } = call;
  const entries = (fields: readonly string[], values?: Values) =>
    fields.map((field) => ({ field, value: values?.[field] ?? 0 }));
  // `sort` is the position in the table, from 0. Looping over the table rather than the record
  // gives new custom fields a 0 on old assessments and leaves out fields that are no longer there.
  const customs = db.assessment_customs
    .all()
    .map(
      ({ id, name, measurement }, sort) => [id, { name, measurement, sort, value: record?.customs[id] ?? 0 }] as const,
    );
  // The order of the spreads matters: a record's own `mea_weight` replaces the business's unit, so
  // a weight saved in pounds is still labelled so after the business changes to metric. Without
  // custom fields, `customs` is an empty list instead of an object.
  return {
    ...unitsOf(business),
    ...Object.fromEntries(FIGURES.map((name) => [name, record?.figures[name] ?? 0])),
    ...(record && { id: record.id, client_id: record.client_id, date: record.date, mea_weight: record.mea_weight }),
    fat_method: record?.fat_method ?? '',
    notes: record?.notes ?? '',
    girth: entries(GIRTHS, record?.girth),
    folds: entries(FOLDS, record?.folds),
    customs: customs.length ? Object.fromEntries(customs) : [],
    files: record ? db.documents.where({ assessment_id: record.id }).map((file) => documentAnswer(call, file)) : [],
  };
}

/**
 * A weight of 0 means that none was entered and gives an empty text; 82.5 with "kg" gives "82.5
 * kg".
 */
const weightText = ({ figures, mea_weight }: AssessmentRecord) =>
  figures.weight ? `${figures.weight} ${mea_weight}` : '';
const fatText = ({ figures }: AssessmentRecord) => (figures.fat ? `${figures.fat}%` : '');

export const trainerRow = (record: AssessmentRecord) => ({
  id: record.id,
  date: record.date,
  weight: weightText(record),
  fat: fatText(record),
});

export function clientRow(db: Db, record: AssessmentRecord) {
  // Splits pairs into two lists that match by position, the values under the record's id. The
  // pairs neck 38 and chest undefined give the fields neck and chest with the values 38 and 0.
  const columns = (values: readonly (readonly [string, number | undefined])[]) => ({
    fields: values.map(([name]) => name),
    values: { [record.id]: values.map(([, value]) => value ?? 0) },
  });
  // Fold columns are named by the bare site, while their total and average are read from the
  // stored figures and not worked out from the sites.
  return {
    id: record.id,
    assessment_date: format(fromText(record.date), 'd MMM yyyy'),
    weight: weightText(record),
    body_fat: fatText(record),
    note: record.notes,
    girth_circumference: columns(GIRTHS.map((name) => [name, record.girth[name]])),
    skin_folds: columns([
      ...SITES.map((site) => [site, record.folds[`folds_${site}`]] as const),
      ['total', record.figures.folds_skin_total],
      ['average', record.figures.folds_skin_average],
    ]),
    custom_fields: columns(db.assessment_customs.all().map(({ id, name }) => [name, record.customs[id]])),
  };
}

/**
 * A missing value, null or an empty text becomes 0, and "12.5" becomes 12.5. Texts such as
 * "12abc", infinite values and those below 0 are refused.
 */
export function measure(sent: unknown): number {
  const value = Number(sent ?? 0);
  if (!Number.isFinite(value) || value < 0) throw new Refusal('A measurement must be a positive number');
  return value;
}

/** What a save stores. An empty text is sent as 0. */
export function assessmentFrom({ db, body, business, clock }: Caller) {
  const date = dayFrom(body.date);
  // Today is still accepted; an empty date is refused as well.
  if (!date || date > clock.day()) throw new Refusal('Please enter a date that is not in the future');
  // Keeps only known fields and gives each one a value, 0 if it was not sent, so a save holds the
  // complete set. If a field is sent twice, the first row counts. Anything but a list is read as
  // no rows.
  const valuesOf = (sent: unknown, fields: readonly string[]): Values => {
    const rows = Array.isArray(sent) ? (sent as Body[]) : [];
    return Object.fromEntries(fields.map((field) => [field, measure(rows.find((row) => row.field === field)?.value)]));
  };
  // Looking up an id also works on the empty list that `assessmentAnswer` gives when there are no
  // custom fields.
  const customs = (body.customs || {}) as Record<string, Body | undefined>;
  // The unit is stored with the assessment, with the business's unit as fallback. Notes are
  // trimmed first and then cut to 500 characters.
  return {
    date,
    mea_weight: text(body.weight_measurement || unitsOf(business).mea_weight),
    fat_method: text(body.fat_method || ''),
    notes: text(body.notes || '').slice(0, 500),
    figures: Object.fromEntries(FIGURES.map((name) => [name, measure(body[name])])),
    girth: valuesOf(body.girth, GIRTHS),
    folds: valuesOf(body.folds, FOLDS),
    customs: Object.fromEntries(db.assessment_customs.all().map(({ id }) => [id, measure(customs[id]?.value)])),
  };
}

export function assessmentSummary(db: Db, client_id: string) {
  const own = assessmentsOf(db, client_id);
  // A client without assessments gets the text "-" in place of an object with a date.
  return { assessments_count: own.length, last_assessment: own[0] ? { date: own[0].date } : '-' };
}
