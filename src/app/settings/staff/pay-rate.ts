/*
 * Holds the rules for pay rates that the dialog and the rates card share: the form's type, the
 * proposal for a new rate, and the checks before saving.
 */
import { addDays, format, parseISO } from 'date-fns';
import { DAY_PATTERN } from '#core/format/dates';
import { Trainer, TrainerRate } from '#core/models/account/trainer';
import type { Rule } from '#core/ui/form/rules';

export type RateForm = {
  -readonly [K in keyof TrainerRate]: K extends 'rate' ? TrainerRate[K] | null : TrainerRate[K];
};

/**
 * The order matters: PayRates falls back to the first entry.
 */
export const FREQUENCIES = [
  { id: 'weekly', name: 'Weekly' },
  { id: 'fortnightly', name: 'Fortnightly' },
  { id: 'monthly', name: 'Monthly' },
] as const;

export const rateMode = (mode: string | undefined, currencySign: string) =>
  mode === 'percentage' ? '%' : currencySign;

/** A new rate starts today, and at the earliest on the day after the start of the newest one. */
export function proposeRate(trainer_id: string, rate_type: string, newest: TrainerRate | undefined, today: string) {
  // The rate of '0' fails rateRules, so a proposal can't be saved until someone enters an amount.
  return {
    id: null,
    trainer_id,
    rate_type,
    rate: '0',
    mode: 'number',
    salary_frequency: rate_type === Trainer.SALARY ? 'weekly' : null,
    start_date: today,
    end_date: newest?.end_date ?? '',
    min_start_date: newest ? format(addDays(parseISO(newest.start_date), 1), DAY_PATTERN) : '2010-01-01',
    max_start_date: today,
    title: Trainer.RATE_TYPE[rate_type],
  } as const;
}

/**
 * Days are compared as text, which needs them written year first. Because of the negation, a
 * missing min_start_date counts as possible.
 */
export const isRatePossible = ({ min_start_date }: Pick<TrainerRate, 'min_start_date'>, today: string) =>
  !(min_start_date >= today);

/**
 * Negating the comparison also catches null, which becomes 0, and text that becomes NaN.
 */
export const rateRules = (hasEnd: boolean): readonly Rule<RateForm>[] => [
  { field: 'rate', isBroken: ({ rate }) => !(Number(rate) > 0), message: 'The rate must be greater than 0' },
  { field: 'start_date', isBroken: ({ start_date }) => !start_date, message: 'Please choose a start day' },
  {
    field: 'end_date',
    // Equal days pass, so a rate may last a single day.
    isBroken: ({ start_date, end_date }) => hasEnd && end_date < start_date,
    message: 'The end day must not be before the start day',
  },
];
