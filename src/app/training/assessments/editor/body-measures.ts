import { roundTo, withoutNoise } from '#core/format/rounding';
import {
  Assessment,
  AssessmentExtendField,
  BODY_FAT_TYPES,
  Measure,
  TOTAL_FIELD,
} from '#core/models/training/assessment';

const POUNDS_PER_STONE = 14;
const INCHES_PER_FOOT = 12;

/** Density = a − b × log10(sum of the folds), by the highest age of each band. */
const DURNIN_BANDS = [
  { upTo: 16, male: [1.1533, 0.0643], female: [1.1369, 0.0598] },
  { upTo: 19, male: [1.162, 0.063], female: [1.1549, 0.0678] },
  { upTo: 29, male: [1.1631, 0.0632], female: [1.1599, 0.0717] },
  { upTo: 39, male: [1.1422, 0.0544], female: [1.1423, 0.0632] },
  { upTo: 49, male: [1.162, 0.07], female: [1.1333, 0.0612] },
  { upTo: Infinity, male: [1.1715, 0.0779], female: [1.1339, 0.0645] },
] as const;

const numberOf = (value: Measure) => parseFloat(String(value)) || 0;
const round = (value: number) => roundTo(value, 2);
const sumOf = (rows: readonly AssessmentExtendField[]) =>
  withoutNoise(rows.reduce((sum, { value }) => sum + numberOf(value), 0));
const withValue = (rows: readonly AssessmentExtendField[], field: string, value: Measure) =>
  rows.map((row) => (row.field === field ? { ...row, value } : row));
/** Siri's conversion of a body density into per cent of fat. */
const fatOf = (density: number) => 495 / density - 450;

/** Sets one girth, and with it the total and the waist-hip ratio. */
export function withGirth(assessment: Assessment, field: string, value: Measure): Assessment {
  const rows = withValue(assessment.girth, field, value);
  const valueOf = (name: string) => numberOf(rows.find((row) => row.field.toLowerCase() === name)?.value);
  return assessment.with({
    girth: withValue(rows, TOTAL_FIELD, sumOf(rows.filter((row) => row.field !== TOTAL_FIELD))),
    ...((field === 'waist' || field === 'hip') && { whr: valueOf('hip') && valueOf('waist') / valueOf('hip') }),
  });
}

/** Sets one skin fold, and with it the total and the average, in which empty rows count. */
export function withFold(assessment: Assessment, field: string, value: Measure): Assessment {
  const folds = withValue(assessment.folds, field, value);
  const total = sumOf(folds);
  return assessment.with({ folds, folds_skin_total: total, folds_skin_average: round(total / folds.length) });
}

/** The server takes bare numbers: pounds and inches where the business is imperial. What is missing is 0. */
export function bmiInput({ weight, mea_weight, height, height_f, height_i, isImperial }: Assessment) {
  return {
    weight: withoutNoise(numberOf(weight) * (mea_weight === 'st' ? POUNDS_PER_STONE : 1)),
    height: isImperial ? numberOf(height_f) * INCHES_PER_FOOT + numberOf(height_i) : numberOf(height),
  };
}

export function getJacksonBodyFat(sum: number, age: number, isMale: boolean): number {
  return fatOf(
    isMale
      ? 1.112 - 0.00043499 * sum + 0.00000055 * sum ** 2 - 0.00028826 * age
      : 1.097 - 0.00046971 * sum + 0.00000056 * sum ** 2 - 0.00012828 * age,
  );
}

export function getDurninBodyFat(sum: number, age: number, isMale: boolean): number {
  const [a, b] = DURNIN_BANDS.find(({ upTo }) => age <= upTo)![isMale ? 'male' : 'female'];
  return fatOf(a - b * Math.log10(sum));
}

export interface BodyFat {
  /** What must be entered first. */
  readonly missing: readonly Pick<AssessmentExtendField, 'field' | 'name'>[];
  readonly fat?: number;
}

/** By the assessment's own method. */
export function bodyFat({ folds, fat_method, clientAge = 0, clientGender }: Assessment): BodyFat {
  const isDurnin = fat_method === BODY_FAT_TYPES.DURNIN_WOMERSLEY;
  const isMale = clientGender === 'Male';
  const sites = isDurnin ? Assessment.BODY_FAT_DURNIN_REQUIRED : Assessment.BODY_FAT_REQUIRE_SKIN_FOLDS;
  const rows = folds.filter(({ field }) => sites.includes(field));
  const missing = [
    ...rows.filter(({ value }) => numberOf(value) <= 0),
    ...(isDurnin && !isMale && clientGender !== 'Female' ? [{ field: 'clientGender', name: 'Gender' }] : []),
  ];
  if (missing.length || !rows.length || (!isDurnin && fat_method !== BODY_FAT_TYPES.JACKSON_POLLOCK))
    return { missing };
  return { missing, fat: round((isDurnin ? getDurninBodyFat : getJacksonBodyFat)(sumOf(rows), clientAge, isMale)) };
}
