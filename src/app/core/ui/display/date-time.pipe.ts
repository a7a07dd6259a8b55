import { inject, Pipe, PipeTransform } from '@angular/core';
import { isValid } from 'date-fns';
import { StateService } from '../../state/state.service';
import { DAY_PATTERN, formatDate, parseDate } from '../../format/dates';

export const DateTime = {
  FULL_DATE_PIPE: 'dd MMMM, EEEE',
  HOUR_MIN_12H: 'h:mm aa',
  START_TIME_DETAILS: 'hh:mm aa',
  SHORT_DAY_MONTH: 'dd MMM',
  EVENT_DATE: 'EEEE, dd MMMM yyyy',
  /** The business's own date format. */
  TRAINER_FORMAT: 'trainer',
  ONSITE_CHECK_IN_FORMAT: 'MMM dd, yyyy EEE - h:mm a',
} as const;

export type DateTimeKind = (typeof DateTime)[keyof typeof DateTime];

const NO_DATE = '____, __ ____ ____';

/** Not pure: the business's date format arrives with the sign-in, after the first screens are rendered. */
@Pipe({ name: 'dateTime', pure: false })
export class DateTimePipe implements PipeTransform {
  private readonly state = inject(StateService);

  transform(
    value: Date | string | null | undefined,
    kind: DateTimeKind,
    inputPattern = DAY_PATTERN,
    extra = '',
  ): string {
    const isDay = kind === DateTime.EVENT_DATE || kind === DateTime.TRAINER_FORMAT;
    const date = parseDate(value, isDay ? DAY_PATTERN : inputPattern);
    // One malformed date from the server must not break the whole screen.
    if (!isValid(date)) return isDay ? NO_DATE : '';
    const text = formatDate(date, kind === DateTime.TRAINER_FORMAT ? this.trainerPattern() : kind);
    if (kind !== DateTime.START_TIME_DETAILS) return text;
    return `${text}${extra && ` | ${extra}`} | ${formatDate(date, DateTime.FULL_DATE_PIPE)}`;
  }

  private trainerPattern(): string {
    return (this.state.globalState.dateFormat || DAY_PATTERN).replace('YYYY', 'yyyy').replace('DD', 'dd');
  }
}
