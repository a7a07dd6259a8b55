/*
 * Builds the rows for a membership's start date rule: the switch for the business's global rule,
 * the kind of rule, and one more field that depends on the kind. The rows keep no state, as their
 * callbacks read and write the form itself.
 */
import {
  ANY_DATE,
  generateDaysInTheMonth,
  generateDaysInTheYear,
  MEMBERSHIP_ENFORCE_START_DATE_TYPE,
  startRuleChoices,
} from '#core/rules/membership-start';
import { plainOptions } from '#core/ui/form/choice';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { MembershipForm, startRule, StartSettings } from './membership-form';

const { CUSTOM, DAY_OF_MONTH, DAY_OF_WEEK, SPECIFIC_DATE } = MEMBERSHIP_ENFORCE_START_DATE_TYPE;
const { heading, select, slot, toggle } = rowsFor<MembershipForm>();

const entries = (list: readonly { value: string; title: string }[]) =>
  list.map(({ value, title }) => ({ id: value, name: title }));
const off = (form: MembershipForm) => form.isUseGlobalSetting;
/**
 * Returns a predicate for a row's `when`: isKind(CUSTOM) holds only for a form whose start date
 * rule is CUSTOM.
 */
const isKind = (kind: string) => (form: MembershipForm) => form.membership_enforce_start_date === kind;

export function startRuleRows(settings: StartSettings): Rows<MembershipForm> {
  const { membershipEnforceStartDateTypes, weekDays } = startRuleChoices(settings.membership_enforce_start_date_array);
  // "Any date" is taken out here and appended by hand below, so it comes last and only once,
  // whatever the list contains.
  const kinds = entries(membershipEnforceStartDateTypes).filter(({ id }) => id !== ANY_DATE);
  return [
    heading('Membership start date'),
    toggle('isUseGlobalSetting', 'Use global setting', {
      // A rule of the template's own starts as a copy of the business's.
      changed: (form, isOn) => {
        // Switching the global setting on copies the business's rule too, so the form holds the
        // rule that applies. Switching it off copies only if the business has a rule; otherwise
        // the form keeps its values.
        if (isOn || settings.membership_enforce_start_date) Object.assign(form, startRule(settings, settings));
      },
    }),
    select('membership_enforce_start_date', 'Starts on', [...kinds, { id: ANY_DATE, name: 'Any date' }], { off }),
    select('membership_enforce_day_of_week', 'Weekday', entries(weekDays), { off, when: isKind(DAY_OF_WEEK) }),
    select('membership_enforce_day_of_month', 'Day of the month', plainOptions(generateDaysInTheMonth()), {
      off,
      when: isKind(DAY_OF_MONTH),
    }),
    select(
      'membership_enforce_fixed_start_date_custom',
      'Days after the purchase',
      plainOptions(generateDaysInTheYear()),
      { off, when: isKind(CUSTOM) },
    ),
    slot('fixedDate', { when: isKind(SPECIFIC_DATE) }),
  ];
}
