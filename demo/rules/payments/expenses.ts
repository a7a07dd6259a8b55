/*
 * Turns repeating expense records into single ones. bookDueExpenses walks each series day by day
 * from where `booked_until` stands, asks isDue about each day and adds a copy for those that
 * match. Days are compared as text, so they must sort in date order.
 */
import {
  differenceInCalendarDays,
  differenceInCalendarISOWeeks,
  differenceInCalendarMonths,
  getDaysInMonth,
} from 'date-fns';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import { ExpenseRecord, SINGLE } from '../../records/expenses';
import { addPeriods, fromText, weekdayOf } from '../dates';

/** A month that is too short has the expense on its last day. */
function isDue({ date, repeat_type, frequency, repeat_on }: ExpenseRecord, day: string): boolean {
  const [start, due, every] = [fromText(date), fromText(day), Number(frequency)];
  // With 31 wanted, April matches on the 30th, since min(31, 30) is 30.
  const isOnDay = (wanted: number) => due.getDate() === Math.min(wanted, getDaysInMonth(due));
  switch (repeat_type) {
    case '7':
      // Weeks are counted from Monday, so a series that starts on a Wednesday and runs every 2
      // weeks can be due on the Monday 12 days later.
      return differenceInCalendarISOWeeks(due, start) % every === 0 && repeat_on.split(',').includes(weekdayOf(day));
    case '30':
      return differenceInCalendarMonths(due, start) % every === 0 && isOnDay(Number(repeat_on));
    case '365':
      return differenceInCalendarMonths(due, start) % (12 * every) === 0 && isOnDay(start.getDate());
    default:
      return differenceInCalendarDays(due, start) % every === 0;
  }
}

export const isUpcoming = ({ repeat_type, repeat_end, booked_until }: ExpenseRecord) =>
  !!repeat_type && (!repeat_end || repeat_end > booked_until);

/** Books what each series has come to since it was last looked at. */
export function bookDueExpenses(db: Db, clock: Clock): void {
  const today = clock.day();
  const next = (day: string) => addPeriods(day, '1', 1);
  for (const series of db.expenses.where(isUpcoming)) {
    const { date, booked_until, repeat_end, trainer_id, category_id, amount, supplier, description } = series;
    const last = repeat_end && repeat_end < today ? repeat_end : today;
    for (let day = booked_until < date ? date : next(booked_until); day <= last; day = next(day)) {
      if (isDue(series, day))
        db.expenses.add({ ...SINGLE, date: day, trainer_id, category_id, amount, supplier, description });
      // Moves on for days without an expense too, so a second run on the same day books nothing
      // twice. Once it reaches `repeat_end`, isUpcoming drops the series.
      series.booked_until = day;
    }
  }
}
