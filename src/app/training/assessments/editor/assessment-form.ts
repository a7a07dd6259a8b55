import { Assessment, AssessmentCustomField, Measure } from '#core/models/training/assessment';

/** `live` follows only fields that exist, and the server may leave out any of these. */
const FIELDS = [
  ...(['date', 'weight', 'mea_weight', 'height', 'height_f', 'height_i', 'bmi', 'fat', 'fat_method', 'notes'] as const),
  ...(['bp', 'bp_denominator', 'whr', 'folds_skin_total', 'folds_skin_average', 'clientAge', 'clientGender'] as const),
];

type ValueField = `customs.${string}`;

/**
 * The value of each custom field stands by itself, since the business may change its fields meanwhile. Girths and skin
 * folds stay together with their sums.
 */
export type AssessmentForm = Assessment & Record<ValueField, Measure>;

const fieldOf = ({ id }: AssessmentCustomField): ValueField => `customs.${id}`;

export function formOf(assessment: Assessment): AssessmentForm {
  return Object.assign(
    new Assessment(),
    Object.fromEntries(FIELDS.map((name) => [name, undefined])),
    assessment,
    { customs: assessment.customs.map((custom) => ({ ...custom, value: undefined })) },
    Object.fromEntries(assessment.customs.map((custom) => [fieldOf(custom), custom.value])),
  );
}

export function assessmentOf(form: AssessmentForm): Assessment {
  const members = Object.entries(form).filter(([name, value]) => value !== undefined && !name.startsWith('customs.'));
  const customs = form.customs.map((custom) => ({ ...custom, value: form[fieldOf(custom)] }));
  return new Assessment().with({ ...Object.fromEntries(members), customs });
}
