import { formatDate } from '#core/format/dates';
import { EventForm } from './event-form';

/** How an event repeats, as the schedule dialog edits it. */
export type Recurrence = Pick<
  EventForm,
  'repeat_type' | 'repeatDays' | 'repeat_on' | 'repeat_end' | 'repeat_unlimited' | 'frequency'
> & {
  /** A saved series gets this schedule. */
  isUpdate: boolean;
};

/** Why the end date can't be taken; empty when it can. A saved series never gets shorter. */
export function endDateProblem(
  { repeat_end, repeat_unlimited }: Pick<Recurrence, 'repeat_end' | 'repeat_unlimited'>,
  savedEnd: string,
  today = formatDate(),
): string {
  if (repeat_unlimited) return '';
  if (!repeat_end) return 'Select a recurring end date';
  if (repeat_end >= (savedEnd || today)) return '';
  if (!savedEnd) return "'Repeat Until' does not allow date in the past";
  const until = formatDate(savedEnd, 'MMM dd, yyyy');
  return `New until date value should not be less than current until date value (${until})`;
}
