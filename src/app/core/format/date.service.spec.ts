/*
 * Checks date arithmetic, parsing and display against a clock fixed on a Sunday afternoon. One
 * table puts questions to the date service and compares the answers; another gives the date pipe a
 * kind and a value and compares the text. The rewriting of a time gets its own clock, on a day
 * when the hour is missing.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '../state/state.service';
import { DateService } from './date.service';
import { DATE_TIME_PATTERN, reformat, TIME_PATTERN } from './dates';
import { DateTime, DateTimeKind, DateTimePipe } from '../ui/display/date-time.pipe';

const date = new DateService();
/**
 * Writes local time down to the second, so a row also shows whether the time of day was kept or
 * cleared.
 */
const written = (value: Date) => date.format(DATE_TIME_PATTERN, value);
const day = (text: string) => date.parse(text);

// Month 0 is January. A Sunday tells the two kinds of week apart: by default it closes the week
// begun on 1 January, while with 0 it opens a new one.
beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 0, 7, 15, 5, 30) }));
afterEach(() => vi.useRealTimers());

/** What is asked on Sunday, 7 January 2024, at 15:05:30. */
const cases: [string, () => unknown, unknown][] = [
  ['a day', () => written(day('2024-01-07')), '2024-01-07 00:00:00'],
  ['a time', () => written(date.parse('09:30', TIME_PATTERN)), '2024-01-07 09:30:00'],
  ['more than its pattern', () => day('2024-01-07 10:00:00').getTime(), NaN],
  ['a date written in another way', () => date.format('dd MMM', '2024-01-07'), '07 Jan'],
  ['today', () => date.format(), '2024-01-07'],

  ['the next day', () => written(date.addDays(day('2024-01-07'), 0)), '2024-01-08 00:00:00'],
  ['three months on', () => written(date.addMonths(undefined, 3)), '2024-04-07 15:05:30'],
  ['one month on for a count of 0', () => written(date.addMonths(undefined, 0)), '2024-02-07 15:05:30'],

  ['never loaded', () => date.isExpriedTime(0, 300_000), true],
  ['just loaded', () => date.isExpriedTime(date.now(), 300_000), false],
  ['today is not past', () => date.isPast(day('2024-01-07')), false],
  ['yesterday is', () => date.isPast(day('2024-01-06')), true],
  ['now is after yesterday', () => date.isAfter(day('2024-01-06')), true],
  ['yesterday is before now', () => date.isBefore(day('2024-01-06')), true],

  ['a Sunday ends a week', () => written(date.startOfWeek(day('2024-01-07'))), '2024-01-01 00:00:00'],
  ['or begins one', () => written(date.startOfWeek(day('2024-01-07'), 0)), '2024-01-07 00:00:00'],
  ['the end of a week', () => written(date.endOfWeek(day('2024-01-07'))), '2024-01-07 23:59:59'],
  ['one week', () => date.isSameWeek(day('2024-01-07'), day('2024-01-08')), false],
  ['one week from Sunday', () => date.isSameWeek(day('2024-01-07'), day('2024-01-08'), 0), true],

  ['the day before a birthday', () => date.getAge(day('2000-01-08')), 23],
  ['a birthday', () => date.getAge(day('2000-01-07')), 24],
  ['an equal range', () => date.isCorrectTimeRange('10:00', '10:00'), true],
  ['a wrong range', () => date.isCorrectTimeRange('10:00', '09:59'), false],
  ['half a range', () => date.isCorrectDateRange('2024-01-07', ''), false],
  ['within', () => date.isWithinRange(day('2024-01-07'), day('2024-01-07'), day('2024-01-08')), true],
];
// The questions are functions because the table is built before `beforeEach` sets the clock; asked
// there, they would see the real time. `toBe` compares as Object.is does, so the NaN row can
// match.
test.each(cases)('%s', (_, ask, answer) => expect(ask()).toBe(answer));

test('an interval that ends before it starts is a fault', () => {
  expect(() => date.isWithinRange(day('2024-01-07'), day('2024-01-08'), day('2024-01-07'))).toThrow('Invalid interval');
});

test('a time is rewritten on the day on which the clocks skip it', () => {
  // Month 9 is October. In Sydney the clocks jump from 02:00 to 03:00 on this day, so 02:30 does
  // not exist and a time placed on today would come out an hour late.
  vi.setSystemTime(new Date(2026, 9, 4, 12));
  expect(reformat('02:30am', 'hh:mma', TIME_PATTERN)).toBe('02:30');
});

const at = new Date(2024, 0, 7, 15, 5);
/**
 * A missing date gives a row of blanks for some kinds, while the all-zero date gives an empty text
 * for the short one.
 */
const shown: [DateTimeKind, Date | string | null, string][] = [
  [DateTime.FULL_DATE_PIPE, at, '07 January, Sunday'],
  [DateTime.HOUR_MIN_12H, at, '3:05 PM'],
  [DateTime.START_TIME_DETAILS, at, '03:05 PM | Room 2 | 07 January, Sunday'],
  [DateTime.SHORT_DAY_MONTH, at, '07 Jan'],
  [DateTime.EVENT_DATE, '2024-01-07', 'Sunday, 07 January 2024'],
  [DateTime.EVENT_DATE, null, '____, __ ____ ____'],
  [DateTime.TRAINER_FORMAT, at, '07/01/2024'],
  [DateTime.TRAINER_FORMAT, '', '____, __ ____ ____'],
  [DateTime.ONSITE_CHECK_IN_FORMAT, at, 'Jan 07, 2024 Sun - 3:05 PM'],
  [DateTime.SHORT_DAY_MONTH, '0000-00-00', ''],
];
test.each(shown)('the kind "%s" of %s', (kind, value, text) => {
  // Set before the pipe is created, so the format is there whether it is read at creation or on
  // each call.
  TestBed.inject(StateService).globalState.dateFormat = 'DD/MM/YYYY';
  // Creating the pipe by hand needs an injection context for any `inject` call in it.
  const pipe = TestBed.runInInjectionContext(() => new DateTimePipe());
  // Every row passes "Room 2", but only the start time details may show it.
  expect(pipe.transform(value, kind, undefined, 'Room 2')).toBe(text);
});
