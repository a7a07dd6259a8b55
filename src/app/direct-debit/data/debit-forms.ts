/*
 * Holds the values of three debit forms, the rules that must pass before each is saved, and the
 * functions that turn a form into a request body. The body functions check nothing themselves, so
 * a form has to pass its rules first. Dates are kept as text, and the two DebitSuccess bodies send
 * them both as they are and written out for the picker.
 */
import { isCorrectDateRange, isFuture, parseDate } from '#core/format/dates';
import { formatDay } from '#core/format/day';
import { roundMoney } from '#core/format/money';
import { Rule } from '#core/ui/form/rules';

export interface ScheduleForm {
  startDate: string;
  amount: number | null;
  frequency: string;
  /** Of the schedule before the new one. */
  endDate: string;
}

export interface SuspensionForm {
  /**
   * Not sent: `suspensionBody` looks at `paymentCycles` alone.
   */
  indefinite: boolean;
  paymentCycles: boolean;
  startDate: string;
  cycles: number | null;
  fee: number | null;
  frequency: string;
}

/** The switches stay undefined until they are touched, and so are left out of the request. */
export interface PaysmartSuspensionForm {
  isUnlimited: boolean | undefined;
  startDate: string;
  endDate: string;
  hasFee: boolean | undefined;
  fee: number | null;
  frequency: string;
}

const PICKER_DATE = 'dd MMMM yyyy';

/**
 * Null counts as 0, so an empty number field is not positive.
 */
const isPositive = (value: number | null) => (value ?? 0) > 0;

/**
 * Shared by all three rule lists. `as const` keeps `field` the literal 'startDate', which the key
 * type of a rule needs.
 */
const STARTS_LATER = {
  field: 'startDate',
  // The empty text is tested first, so `parseDate` is not called without a date.
  isBroken: ({ startDate }: { readonly startDate: string }) => !startDate || !isFuture(parseDate(startDate)),
  message: 'Start date must be in the future',
} as const;

export const SCHEDULE_RULES: readonly Rule<ScheduleForm>[] = [
  STARTS_LATER,
  { field: 'amount', isBroken: ({ amount }) => !isPositive(amount), message: 'Amount must be above 0' },
  {
    field: 'endDate',
    // An empty end date passes. One without a start date is broken, as there is nothing to compare
    // it with.
    isBroken: ({ startDate, endDate }) => !!endDate && !(startDate && isCorrectDateRange(startDate, endDate)),
    message: 'End date should not be less than start date',
  },
];

export const SUSPENSION_RULES: readonly Rule<SuspensionForm>[] = [
  STARTS_LATER,
  {
    field: 'cycles',
    // The count matters only while the switch is on, so a null behind a hidden field does not
    // block the save.
    isBroken: ({ paymentCycles, cycles }) => paymentCycles && !isPositive(cycles),
    message: 'Number of Payment Cycles must be above  0',
  },
];

export const PAYSMART_SUSPENSION_RULES: readonly Rule<PaysmartSuspensionForm>[] = [
  STARTS_LATER,
  {
    field: 'endDate',
    // An untouched switch is undefined and counts as not unlimited, so the end date is required
    // then too.
    isBroken: ({ isUnlimited, endDate }) => !isUnlimited && !endDate,
    message: 'Please enter supension end date',
  },
  {
    field: 'endDate',
    // The dates are compared as text, which matches calendar order for year-first, zero-padded
    // dates: '2030-03-01' is below '2030-03-15'. Equal dates pass, and an empty end date is left
    // to the rule above.
    isBroken: ({ isUnlimited, startDate, endDate }) => !isUnlimited && !!endDate && endDate < startDate,
    message: 'End date must be greater than start date',
  },
];

/**
 * `amount &&` passes null and 0 on untouched and rounds the rest, so 49.5 is sent as 49.5.
 */
export const scheduleBody = (client_id: string, { startDate, endDate, amount, frequency }: ScheduleForm) => ({
  client_id,
  MinimumEffectiveDatePicker: formatDay(startDate, PICKER_DATE),
  MinimumEffectiveDate: startDate,
  PreviousScheduleEndDatePicker: formatDay(endDate, PICKER_DATE) || null,
  // The server expects the new schedule's start here.
  PreviousScheduleEndDate: startDate,
  Installment: amount && roundMoney(amount),
  PaymentFrequency: frequency,
});

/** Without a cycle mode the suspension is indefinite. */
export const suspensionBody = (client_id: string, form: SuspensionForm) => ({
  client_id,
  EffectiveDate: formatDay(form.startDate, PICKER_DATE),
  effective_date: form.startDate,
  susp_fee: roundMoney(form.fee),
  SuspensionFeeFrequency: form.frequency,
  ...(form.paymentCycles && { ds_suspension_cycle_mode: 1, NumberOfPaymentCycles: form.cycles }),
});

/**
 * An empty end date becomes undefined, like an untouched switch. The fee is sent whatever `hasFee`
 * says, and a null fee goes out as 0.
 */
export const paysmartSuspensionBody = (client_id: string, form: PaysmartSuspensionForm) => ({
  client_id,
  is_unlimited_suspension: form.isUnlimited,
  suspension_start_date: form.startDate,
  suspension_end_date: form.endDate || undefined,
  show_suspension_fee: form.hasFee,
  suspension_fee: roundMoney(form.fee),
  suspension_fee_frequency: form.frequency,
});
