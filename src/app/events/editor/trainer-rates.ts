import { isNonZero } from '#core/format/checks';
import { EventForm } from './event-form';

const PERCENTAGE = 'percentage';
const NUMBER = 'number';

export const RATE_MODES = [
  { id: PERCENTAGE, name: 'Percentage' },
  { id: NUMBER, name: 'Number' },
] as const;

export const CALCULATION_MODES = [
  { id: 'per_event', name: 'per event' },
  { id: 'by_duration', name: 'by_duration(hourly)' },
] as const;

/** What one event can pay its staff in place of their usual rates, with the three fields of each rate. */
export const RATE_KINDS = {
  session: {
    title: 'Trainer rate (override)',
    rate: 'trainer_session_rate',
    mode: 'trainer_session_rate_mode',
    calculation: 'trainer_session_calculation_mode',
  },
  trainer: {
    title: 'Trainer rate (override)',
    rate: 'trainer_class_rate',
    mode: 'trainer_class_rate_mode',
    calculation: 'trainer_class_calculation_mode',
  },
  trainer_assistant: {
    title: 'Assistant Trainer rate (override)',
    rate: 'trainer_assistant_class_rate',
    mode: 'trainer_assistant_class_rate_mode',
    calculation: 'trainer_assistant_class_calculation_mode',
  },
} as const;

type RateKind = (typeof RATE_KINDS)[keyof typeof RATE_KINDS];
export type RateField = RateKind['rate' | 'mode' | 'calculation'];
type Rates = Pick<EventForm, RateField>;

export const ratesOf = (isClass: boolean): readonly RateKind[] =>
  isClass ? [RATE_KINDS.trainer, RATE_KINDS.trainer_assistant] : [RATE_KINDS.session];

/** A rate of 0 is none: the usual one holds. */
export const hasRates = (event: Partial<Rates>, isClass: boolean): boolean =>
  ratesOf(isClass).some(({ rate }) => isNonZero(event[rate]));

export const prefixOf = (mode: string, currencySign: string): string => (mode === NUMBER ? currencySign : '%');

/** Modes to begin with, where there are none yet. */
export function withModes(event: Rates): Partial<Rates> {
  return Object.fromEntries(
    Object.values(RATE_KINDS).flatMap(({ mode, calculation }) => [
      [mode, event[mode] || PERCENTAGE],
      [calculation, event[calculation] || 'per_event'],
    ]),
  );
}
