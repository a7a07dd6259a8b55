/*
 * Checks how service records become editor forms and how those forms become request bodies, for
 * templates, memberships and packages. Small builders supply a valid base record, and a case
 * overrides just the fields it is about. The expectations pin down prices after a code, the rules
 * that refuse a form and the fields that must be left out of a request. Dates that are checked
 * against today are computed from the current business time, so the cases do not go stale.
 */
import { addDays } from 'date-fns';
import { businessNow } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { PromoCode } from '#core/models/services/promo-code';
import { ServiceMembership } from '#core/models/services/service-membership';
import { ServicePackage } from '#core/models/services/service-package';
import {
  assignmentBody,
  membershipBody,
  membershipForm,
  START_DATE_RULES,
  StartSettings,
  totalPayment,
} from './membership/membership-form';
import { previewPeriods } from './membership/period-preview';
import {
  ASSIGNMENT_RULES,
  dropRuledOut,
  getAssignClientParams,
  getCostRecurring,
  PackageForm,
  packageForm,
} from './package/package-form';
import { costSpecial, serviceForm, templateBody } from './service-form';

/**
 * Placeholders for no category and no trainer: the cases below expect the first to become an empty
 * category and the second to be left out of the request.
 */
const OPENING = { categoryId: 'otherId', trainerId: 'NULL' };
/**
 * Negative counts go back in time, so inDays(-2) is the day before yesterday.
 */
const inDays = (count: number) => formatDate(addDays(businessNow(), count));
/**
 * The chosen id and the listed code share the id '9', so the form points at a code it holds.
 */
const withCode = (type: string, discount: number) => ({
  assignDiscountId: '9',
  assignDiscountCodes: [new PromoCode({ id: '9', type, discount })],
});
/**
 * The base costs 100 a period. Its count of 3 periods is read out of the text in duration_f,
 * markup included, as no term_count is given.
 */
const membership = (record: object = {}, settings?: StartSettings) =>
  membershipForm(
    new ServiceMembership({
      id: '1',
      payment_amount: '100',
      duration_f: '<b>3</b> months',
      term_period: '30',
      ...record,
    }),
    OPENING,
    settings,
  );
/**
 * The changes are laid over the finished form, so they skip the conversion that packageForm does
 * and must already have the form's types.
 */
const pack = (changes: Partial<PackageForm> = {}): PackageForm => ({
  ...packageForm(new ServicePackage({ id: '2', name: 'Ten', total_cost: '100', count_sessions: 10 }), OPENING),
  ...changes,
});

describe('a template', () => {
  // A new template takes over a real category from where it was opened. One with an id keeps its
  // own, here empty, even when opened from category 5.
  it.each([
    [{}, 'otherId', ''],
    [{}, '5', '5'],
    [{ id: '1' }, '5', ''],
  ])('%o opened from the category %s starts in "%s"', (template, categoryId, expected) => {
    expect(serviceForm(template, { ...OPENING, categoryId }).service_category_id).toBe(expected);
  });

  // Disabled code 8 is dropped in each case. Switching discounts off sends null, an empty list
  // stays a list, and the limit falls to 0 in both cases as well as when the limit's own switch is
  // off.
  it.each([
    [{}, [{ id: '9', is_enabled: '1' }], 2],
    [{ allowDiscount: false }, null, 0],
    [{ discounts_ids: [] }, [], 0],
    [{ allowLimitDisccountPerClient: false }, [{ id: '9', is_enabled: '1' }], 0],
  ])('sends its codes and their limit: %o', (changes, discounts_ids, allow_limit_discount) => {
    const stored = [
      { id: '9', is_enabled: '1' },
      { id: '8', is_enabled: '0' },
    ];
    const codes = { allowDiscount: true, discounts_ids: stored, allowLimitDisccountPerClient: true };
    const form = serviceForm({ ...codes, allow_limit_discount: 2, ...changes }, OPENING);
    expect(templateBody(form)).toMatchObject({ discounts_ids, allow_limit_discount });
  });
});

describe('a membership', () => {
  // An amount larger than the price stops at 0. In the last case 19.99 less 15% is 16.9915,
  // rounded to 16.99, and three periods of that make 50.97.
  it.each([
    [{}, 100, 300],
    [withCode('percent', 25), 75, 225],
    [withCode('amount', 10), 90, 270],
    [withCode('amount', 150), 0, 0],
    [{ ...withCode('percent', 15), price: 19.99 }, 16.99, 50.97],
  ])('costs for each period and in all, case %#', (changes, each, total) => {
    const form = { ...membership(), ...changes };
    expect([costSpecial(form), totalPayment(form)]).toEqual([each, total]);
  });

  // The stored minimum of 3 stays on the form while rollover is off; just the bodies leave it out,
  // so switching rollover on brings it back.
  it('has a minimum term only when it rolls over', () => {
    const form = membership({ minimal_term: '3', count_sessions: '-1' });
    expect(membershipBody(form)).toMatchObject({ minimal_term: null, count_sessions: -1, payment_period: '30' });
    expect(assignmentBody(form, '7', []).custom_fields).not.toHaveProperty('minimal_term');
    form.unlimited_membership = true;
    expect(membershipBody(form)).toMatchObject({ minimal_term: 3, unlimited_membership: 1, term_count: 3 });
    expect(assignmentBody(form, '7', []).custom_fields).toMatchObject({ minimal_term: 3, unlimited_membership: 1 });
  });

  // An empty rule means that the template follows the business's, so nothing is sent for it.
  it.each(['14', 'mon', 'any_date', ''])('keeps the start rule "%s", with or without the settings', (rule) => {
    const stored = { membership_enforce_start_date: rule };
    // Monday is marked as hidden here, yet a stored 'mon' must come back unchanged.
    const settings = { membership_enforce_start_date_array: { mon: { title: 'Monday', is_hide: 1 } } };
    for (const form of [membership(stored), membership(stored, settings)])
      expect(membershipBody(form).membership_enforce_start_date).toBe(rule || undefined);
  });

  // An absent date is refused even without linked payments. A past date is refused only together
  // with them.
  it.each([
    ['', false, true],
    [inDays(-2), false, false],
    [inDays(-2), true, true],
    [inDays(1), true, false],
  ])('checks its start date, case %#', (assignDate, connect_rec_payment, isRefused) => {
    const form = { ...membership(), assignDate, connect_rec_payment };
    expect(START_DATE_RULES.some((rule) => rule.isBroken(form))).toBe(isRefused);
  });

  // Months count from 0, so these are 1 March and 1 April, as text in seconds. The end shown is
  // one day before the second. An answer that is not a record gives no periods.
  it('shows a period up to the day before the next', () => {
    const [from, to] = [2, 3].map((month) => String(new Date(2027, month, 1).getTime() / 1000));
    expect(previewPeriods({ a: { from, to } })).toMatchObject([
      { id: 'a', durationStr: '01 March, 2027 - 31 March, 2027' },
    ]);
    expect(previewPeriods('none')).toEqual([]);
  });
});

describe('assigning a package', () => {
  // Two terms of 14 days from 20 March end on 17 April. The start at 23:00 shows that the time of
  // day does not carry over into the expiry.
  it('expires after its duration, at midnight in UTC', () => {
    const template = new ServicePackage({ id: '2', package_term_count: '2', package_term_period: '14' });
    const form = packageForm(template, OPENING, new Date(2027, 2, 20, 23));
    expect(getAssignClientParams(form, '7').expiry_date_ts).toBe(Date.UTC(2027, 3, 17) / 1000);
  });

  // Today is too early for an expiry date. The renewal count is required only once auto renew is
  // on, as the last two cases show.
  it.each<[Partial<PackageForm>, string | undefined]>([
    [{ allow_expiry_date_ts: true, expiry_date_ts: inDays(0) }, 'expiry_date_ts'],
    [{ allow_expiry_date_ts: true, expiry_date_ts: '' }, 'expiry_date_ts'],
    [{ allow_expiry_date_ts: true, expiry_date_ts: inDays(2) }, undefined],
    [{ collect_reccuring_payment_now_for_package: true }, 'collect_pay_now_for_package_count'],
    [{ collect_reccuring_payment_for_auto_renew_package: true }, undefined],
    [
      { collect_reccuring_payment_for_auto_renew_package: true, auto_renew: true },
      'reccuring_payment_for_package_count',
    ],
  ])('refuses what is incomplete, case %#', (changes, field) => {
    expect(ASSIGNMENT_RULES.find((rule) => rule.isBroken(pack(changes)))?.field).toBe(field);
  });

  // The 100% code brings the price to 0, which rules out both payments, while the unlimited
  // classes rule out renewal. dropRuledOut changes the form in place.
  it('collects nothing once a code has made it free, and does not renew unlimited credits', () => {
    const on = { auto_renew: true, isMakePayment: true, collect_pay_for_auto_renew_package: true };
    const form = pack({ ...on, ...withCode('percent', 100), classUnlimited: true });
    dropRuledOut(form);
    expect(form).toMatchObject({ auto_renew: false, isMakePayment: false, collect_pay_for_auto_renew_package: false });
  });

  // The count of 4 stays on the form throughout; auto renew alone decides whether it is sent.
  it('sends renewal payments only with auto renew, and no trainer for "NULL"', () => {
    const form = pack({
      collect_reccuring_payment_for_auto_renew_package: true,
      reccuring_payment_for_package_count: 4,
    });
    const plain = getAssignClientParams(form, '7');
    expect(plain).not.toHaveProperty('reccuring_payment_for_package_count');
    expect(plain.custom_fields).not.toHaveProperty('assigned_by_trainer_id');
    expect(getAssignClientParams({ ...form, auto_renew: true }, '7')).toMatchObject({
      reccuring_payment_for_package_count: 4,
      reccuring_payment_for_package_period: 'Weekly',
    });
  });

  it.each<[Partial<PackageForm>, object]>([
    [{}, {}],
    [{ collect_pay_now_for_package: true }, { collect_pay_now_for_package: 1 }],
    [{ collect_pay_for_auto_renew_package: true }, {}],
    [{ collect_pay_for_auto_renew_package: true, auto_renew: true }, { collect_pay_for_auto_renew: 1 }],
  ])('collects what is switched on, case %#', (changes, collected) => {
    // The fields set aside here would be in the way: what remains must equal the expected flags,
    // so an unexpected one with a value fails the case.
    const { client_id, package_id, expiry_date_ts, renew, share_with, custom_fields, ...rest } = getAssignClientParams(
      pack(changes),
      '7',
    );
    expect([custom_fields.owing, rest]).toEqual([100, collected]);
  });

  // A quarter of 100 is 25 despite the 25% code; splitting the reduced price would give 18.75.
  it('splits the price before the code', () => {
    expect(getCostRecurring(pack({}), 3)).toBe(33.33);
    expect(getCostRecurring(pack(withCode('percent', 25)), 4)).toBe(25);
  });
});
