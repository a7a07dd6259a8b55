import { detectMembershipEnforceStartDate, renderStartDate, startRulePayload } from './membership-start';

const FRIDAY = new Date(2024, 4, 10, 12);
const LIST = {
  nextday: { title: 'Next day' },
  day_of_week: { title: 'Day of week' },
  mon: { title: 'Monday', is_hide: true },
  tue: { title: 'Tuesday', is_hide: true },
};

test.each([
  ['14', { membership_enforce_start_date: 'custom', membership_enforce_fixed_start_date_custom: '14' }],
  ['tue', { membership_enforce_start_date: 'day_of_week', membership_enforce_day_of_week: 'tue' }],
  ['nextday', { membership_enforce_start_date: 'nextday', membership_enforce_day_of_week: 'mon' }],
  ['any_date', { membership_enforce_start_date: 'any_date' }],
])('the rule "%s" is edited, and saved as it was', (rule, shown) => {
  const form = detectMembershipEnforceStartDate({ membership_enforce_start_date: rule }, LIST, FRIDAY);
  expect(form).toMatchObject(shown);
  expect(startRulePayload(form).membership_enforce_start_date).toBe(rule);
});

test.each([
  [null, '', '2024-05-10'],
  ['any_date', '', '2024-05-10'],
  ['nextday', '', '2024-05-11'],
  ['next_business_day', '', '2024-05-13'],
  ['fri', '', '2024-05-10'],
  ['mon', '', '2024-05-13'],
  ['7', '', '2024-05-17'],
  ['day_of_month', '5', '2024-06-05'],
  ['day_of_month', '10', '2024-05-10'],
  ['day_of_month', '40', '2024-05-31'],
  ['specific_date', '2024-05-01', '2024-05-10'],
  ['specific_date', '2024-05-11', '2024-05-11'],
])('bought on Friday 10 May under %s %s, it starts on %s', (rule, detail, start) => {
  const stored = {
    membership_enforce_start_date: rule,
    membership_enforce_day_of_month: detail,
    membership_enforce_fixed_start_date: detail,
  };
  expect(renderStartDate(stored, FRIDAY)).toBe(start);
});
