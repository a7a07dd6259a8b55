import { businessNow } from './business-time';
import { isFuture, isLeapYear, parseDate } from './dates';

export const FUTURE_BIRTHDAY_MESSAGE = 'Birthday is not future days';

type Piece = string | number | null;

/** How the server stores a client's birthday. */
export interface BirthdayParts {
  readonly birthday_year?: Piece;
  readonly birthday_month?: Piece;
  readonly birthday_day?: Piece;
}

/**
 * "yyyy-MM-dd", empty without a day and a month. When no year or "0000" is stored, it is in the current year, or in the
 * latest one with a 29 February.
 */
export function joinBirthday({ birthday_year: year, birthday_month: month, birthday_day: day }: BirthdayParts): string {
  if (!Number(month) || !Number(day)) return '';
  const pad = (piece: Piece | undefined, length: number) => String(piece).padStart(length, '0');
  return `${pad(Number(year) ? year : latestYearWith(month, day), 4)}-${pad(month, 2)}-${pad(day, 2)}`;
}

function latestYearWith(month: Piece | undefined, day: Piece | undefined): number {
  let year = businessNow().getFullYear();
  while (Number(month) === 2 && Number(day) === 29 && !isLeapYear(year)) year--;
  return year;
}

/** The request fields of a "yyyy-MM-dd" text. Day and month are absent without one; the year is null unless above 0. */
export function splitBirthday(birthday: string | null | undefined) {
  const [year, birthday_month, birthday_day] = birthday ? birthday.split('-') : [];
  return { birthday_day, birthday_month, birthday_year: year && Number(year) > 0 ? year : null };
}

/**
 * Whether a birthday stored without a year is still without one. `shown` is what `joinBirthday` gave the form: its year
 * only counts when another day was picked, and one that is not in the future.
 */
export function isYearUnknown(stored: BirthdayParts, shown: string, birthday: string): boolean {
  if (!shown || Number(stored.birthday_year) || birthday.slice(0, 4) !== shown.slice(0, 4)) return false;
  return birthday === shown || isFutureBirthday(birthday);
}

/** Today is not in the future. */
export function isFutureBirthday(birthday: string | null | undefined): boolean {
  return isFuture(parseDate(birthday));
}
