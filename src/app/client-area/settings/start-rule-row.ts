import { html, nameHtml } from '#core/format/markup';
import {
  generateDaysInTheMonth,
  generateDaysInTheYear,
  MEMBERSHIP_ENFORCE_START_DATE_TYPE as KIND,
  startRuleChoices,
  StartRuleForm,
} from '#core/rules/membership-start';
import { Accessor, SelectOption, SettingRow } from '#core/ui/settings/rows';
import { kit, numberChoices } from './row-kit';
import { SettingsForm } from './settings-form';

const { date, select, toggle } = kit;

const inRule = (field: keyof StartRuleForm): Accessor<SettingsForm, string> => ({
  get: ({ startRule }) => startRule[field],
  set: ({ startRule }, value) => (startRule[field] = value),
});

const titled = (entries: readonly { value: string; title: string }[]) =>
  entries.map(({ value, title }) => ({ id: value, name: nameHtml(title) }));

const forKind = (kind: string) => ({
  when: ({ startRule }: SettingsForm) => startRule.membership_enforce_start_date === kind,
});

function ruleSelect(
  field: keyof StartRuleForm,
  label: string,
  choices: readonly SelectOption<string>[],
  kind?: string,
): SettingRow<SettingsForm> {
  const { get, set } = inRule(field);
  return {
    ...select(field, label, choices, kind ? forKind(kind) : {}),
    get,
    set: (form, value) => set(form, String(value)),
  };
}

/** The day on which the memberships that clients buy start. */
export function startRuleRow(loaded: SettingsForm): SettingRow<SettingsForm> {
  const { membershipEnforceStartDateTypes: kinds, weekDays } = startRuleChoices(
    loaded.membership_enforce_start_date_array,
  );
  const datesForDayOfMonth = numberChoices(generateDaysInTheMonth(), loaded.startRule.membership_enforce_day_of_month);
  const datesForCustomType = numberChoices(
    generateDaysInTheYear(),
    loaded.startRule.membership_enforce_fixed_start_date_custom,
  );
  return toggle(
    { get: ({ startRule }) => startRule.isOn, set: ({ startRule }, isOn) => (startRule.isOn = isOn) },
    html`Restrict/enforce the client membership purchases to use a <b>Membership Start Date</b>`,
    {
      changed: ({ startRule }) => {
        startRule.membership_enforce_start_date = kinds[0]?.value ?? '';
        startRule.membership_enforce_day_of_week = weekDays[0]?.value ?? '';
        startRule.membership_enforce_fixed_start_date_custom = '1';
      },
      whileOn: [
        ruleSelect('membership_enforce_start_date', 'Memberships start on', titled(kinds)),
        ruleSelect('membership_enforce_day_of_week', 'Day of the week', titled(weekDays), KIND.DAY_OF_WEEK),
        ruleSelect('membership_enforce_day_of_month', 'Day of the month', datesForDayOfMonth, KIND.DAY_OF_MONTH),
        date(inRule('membership_enforce_fixed_start_date'), 'Start date', forKind(KIND.SPECIFIC_DATE)),
        ruleSelect(
          'membership_enforce_fixed_start_date_custom',
          'Days after the purchase',
          datesForCustomType,
          KIND.CUSTOM,
        ),
      ],
    },
  );
}
