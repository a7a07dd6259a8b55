/*
 * Gives Dana a history of body measurements that improve over a year, with a photo attached to the
 * last. One `progress` value per assessment, running from 0 to about 1, drives weight, girths,
 * folds, fat, pressure and pulse, so the figures move together. Averages, ratios and totals are
 * computed from the rounded values, so they agree with what is stored beside them.
 */
import { storeFile } from '../../engine/files';
import type { Values } from '../../records/assessments';
import type { BaseSample } from '../base';
import { picture } from '../files';

/**
 * In centimetres: the first BMI is 74 / 1.68², rounded to 26.2.
 */
const HEIGHT = 168;
const GIRTHS = {
  neck: 33,
  chest: 94,
  left_arm: 30,
  right_arm: 30.5,
  waist: 80,
  hip: 102,
  left_thigh: 58,
  right_thigh: 58.5,
};
const FOLDS = {
  abdominal: 24,
  bicep: 10,
  tricep: 20,
  chest: 13,
  midaxillary: 15,
  subscapular: 17,
  suprailiac: 19,
  thigh: 27,
};

const round = (value: number, digits = 1) => Number(value.toFixed(digits));
const total = (values: Values) => round(Object.values(values).reduce((sum, value) => sum + value, 0));
/**
 * Scales and rounds each value and puts the prefix before its name, so 'thigh' becomes
 * 'folds_thigh'.
 */
const scaled = (values: Values, factor: number, prefix = ''): Values =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [prefix + name, round(value * factor)]));

/** A year of Dana's progress, every other week. */
export function addAssessmentsSample({ db, clock, clients }: BaseSample) {
  const client_id = clients.dana.id;
  const plank = db.assessment_customs.add({ name: 'Plank hold', measurement: 'sec' });
  const pulse = db.assessment_customs.add({ name: 'Resting heart rate', measurement: 'bpm' });

  const history = Array.from({ length: 25 }, (_, index) => {
    // Not a straight line: some fortnights go the other way.
    const progress = index / 24 + Math.sin(index * 1.7) / 20;
    // Falls from 74 to 67 kg over the 25 assessments.
    const weight = round(74 - 7 * progress);
    const [girth, folds] = [scaled(GIRTHS, 1 - 0.06 * progress), scaled(FOLDS, 1 - 0.25 * progress, 'folds_')];
    // Added oldest first, from 365 days ago to 5 days ago, so that `history.at(-1)` below is the
    // newest and matches the photo's upload day.
    return db.assessments.add({
      client_id,
      date: clock.day(-5 - (24 - index) * 15),
      mea_weight: 'kg',
      fat_method: 'jackson_pollock',
      notes: index % 6 ? '' : 'Measured in the morning, before training.',
      figures: {
        weight,
        height: HEIGHT,
        bmi: round(weight / (HEIGHT / 100) ** 2),
        fat: round(26.5 - 5.2 * progress),
        bp: 124 - Math.round(6 * progress),
        bp_denominator: 80,
        whr: round(girth['waist']! / girth['hip']!, 2),
        folds_skin_total: total(folds),
        folds_skin_average: round(total(folds) / Object.keys(folds).length, 2),
      },
      girth: { ...girth, total: total(girth) },
      folds,
      customs: { [plank.id]: 40 + index * 3, [pulse.id]: 72 - Math.round(9 * progress) },
    });
  });

  const lastAssessment = history.at(-1)!;
  db.documents.add({
    kind: 'assessment',
    client_id,
    assessment_id: lastAssessment.id,
    public_filename: 'Progress photo.png',
    address: storeFile(db, 'progress.png', picture('posture')),
    is_shared: 0,
    rotate: 0,
    uploaded_date: clock.time({ days: -5 }),
  });
  return { lastAssessment };
}
