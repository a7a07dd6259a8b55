import { Assessment } from '#core/models/training/assessment';
import { bmiInput, bodyFat, withFold, withGirth } from './body-measures';

const rows = (values: Record<string, number | null>, prefix = '') =>
  Object.entries(values).map(([field, value]) => ({ field: prefix + field, value }));
// The seven sites add up to 100 mm, the four to 40 mm.
const FOLDS = {
  abdominal: 20,
  tricep: 10,
  chest: 15,
  midaxillary: 15,
  subscapular: 10,
  suprailiac: 10,
  thigh: 20,
  bicep: 10,
};
const [JACKSON, DURNIN] = ['jackson_pollock', 'durnin_womersley'];

it.each([
  [JACKSON, 'Male', 30, 14.63],
  [JACKSON, 'Female', 30, 20.63],
  [JACKSON, 'Not known', undefined, 18.91],
  [DURNIN, 'Male', 25, 16.17],
  [DURNIN, 'Female', 25, 23.67],
  [DURNIN, 'Male', 19, 16.51],
  [DURNIN, 'Male', 50, 22.92],
  [DURNIN, 'Male', 30, 19.17],
  [DURNIN, 'Male', 49, 21.49],
  [DURNIN, 'Female', 16, 25.46],
  [DURNIN, 'Female', 17, 23.1],
  [DURNIN, 'Female', 39, 25.48],
  [DURNIN, 'Female', 40, 28.14],
  [DURNIN, 'Female', 50, 30.32],
  [DURNIN, 'Male', undefined, 21.3],
  ['guess', 'Male', 30, undefined],
])('%s, %s, aged %s: %s %% body fat', (fat_method, clientGender, clientAge, fat) => {
  expect(bodyFat(new Assessment({ folds: rows(FOLDS, 'folds_'), fat_method, clientGender, clientAge })).fat).toBe(fat);
});

it.each([
  [JACKSON, ['Chest']],
  [DURNIN, ['Bicep', 'Gender']],
])('%s names what it misses', (fat_method, names) => {
  const folds = rows({ ...FOLDS, chest: 0, bicep: null }, 'folds_');
  const { missing, fat } = bodyFat(new Assessment({ folds, fat_method, clientGender: 'Not known' }));
  expect([missing.map(({ name }) => name.trim()), fat]).toEqual([names, undefined]);
});

it('keeps the girth total and the waist-hip ratio in step', () => {
  const start = new Assessment({ whr: 1, girth: rows({ neck: 0.1, waist: 80, hip: null, total: 7 }) });
  const changed = withGirth(start, 'hip', 100);
  expect([changed.whr, changed.girth.at(-1)?.value]).toEqual([0.8, 180.1]);
  expect(withGirth(changed, 'hip', null).whr).toBe(0);
  expect(withGirth(start, 'neck', 30).whr).toBe(1);
});

it('averages the skin folds over all rows', () => {
  const start = new Assessment({ folds: rows({ a: 10, b: null, c: null, d: null, e: null }) });
  expect(withFold(start, 'b', 20)).toMatchObject({ folds_skin_total: 30, folds_skin_average: 6 });
});

it('rounds an average that ends on a half up', () => {
  expect(withFold(new Assessment({ folds: rows(FOLDS) }), 'bicep', 28.2).folds_skin_average).toBe(16.03);
});

it.each([
  [{ weight: '70', height: 175, mea_imperial: '0' }, 70, 175],
  [{ weight: 180, height: 9, height_f: 5, mea_imperial: '1' }, 180, 60],
  [{ weight: 12.5, mea_weight: 'st', height_f: 5, height_i: 10, mea_imperial: true }, 175, 70],
])('asks for the BMI of %j', (record, weight, height) => {
  expect(bmiInput(new Assessment(record))).toEqual({ weight, height });
});
