import { periodButtons, periodDuration } from '../data/period-rules';
import {
  changeOpen,
  mayStartSchedule,
  periodWordOf,
  previewPeriods,
  ScheduleForm,
  storedPeriods,
} from './schedule-rules';

const preview = (terms: Partial<ScheduleForm>) =>
  previewPeriods({ ...new ScheduleForm(), startDate: '2096-02-29', termCount: 2, ...terms })?.map(periodDuration);

it.each([
  ['12 weeks', 'week'],
  ['1 three-weeks', 'three-week'],
  ['Fortnightly', 'fortnight'],
  ['Daily', 'day'],
])('reads the period of "%s"', (term, word) => {
  expect(periodWordOf(term)).toBe(word);
});

it('previews by days, or by the calendar for years', () => {
  expect(preview({})).toEqual(['29 February, 2096 - 06 March, 2096', '07 March, 2096 - 13 March, 2096']);
  expect(preview({ termPeriod: '365' })?.[1]).toBe('28 February, 2097 - 27 February, 2098');
  expect(preview({ unlimited: true })).toHaveLength(12);
  expect(preview({ startDate: '2020-01-01' })).toBeUndefined();
});

it('lets the periods of a paused schedule be changed', () => {
  const [period] = storedPeriods({ recurring_payments_list: { 1: { from: 4e9, is_paused_period: 1 } } });
  expect(periodButtons(period!, true)).toEqual(['edit', 'skip']);
});

it.each([
  [{}, 45],
  [{ paid: '0', deleted: 1 }, 45],
  [{ paid: 1 }, undefined],
  [{ pending: 1 }, undefined],
  [{ submited: 1 }, undefined],
  [{ failed: 1 }, undefined],
  [{ completed: 1 }, undefined],
])('a new price of 45 for a period that is %j: %s', (state, price) => {
  const periods = storedPeriods({ recurring_payments_list: { 1: { from: 4e9, ...state } } });
  expect(changeOpen(periods, { previewAmount: 45 })[0]?.previewAmount).toBe(price);
});

it.each<[object, boolean, boolean]>([
  [{ stripe_source_type: 'ach' }, true, true],
  [{ stripe_source_type: 'ach' }, false, false],
  [{ stripe_source_type: 'ach', need_stripe_js_verification: 1 }, true, false],
  [{ stripe_source_type: 'stripe', expired_card: 1 }, true, false],
  [{ is_default: 0, stripe_source_type: 'stripe', expired_card: 1 }, true, true],
])('a schedule on %j with the right %s: %s', (card, mayPay, isAllowed) => {
  const settings = { cards: [{ id: '1', is_default: 1, ...card }] };
  expect(mayStartSchedule(settings, { force_clientpay_type: 'stripe' }, mayPay)).toBe(isAllowed);
});

it('reads `cards` that are no list as no cards', () => {
  expect(mayStartSchedule({ cards: false as never }, { force_clientpay_type: '' }, true)).toBe(false);
});
