import { addDays, addMonths, addYears, format } from 'date-fns';
import { Refusal } from '../engine/action';

/** Records keep dates and times as texts of the business's wall clock, which compare like the times they stand for. */
export const toDay = (time: Date): string => format(time, 'yyyy-MM-dd');
export const toTime = (time: Date): string => format(time, 'yyyy-MM-dd HH:mm:ss');
/** As people read it: "Tue 3 Mar, 3:00 PM". */
export const inWords = (time: string): string => format(fromText(time), 'EEE d MMM, h:mm a');
export const dayText = (day: string): string => format(fromText(day), 'dd MMM yyyy');
export const dayOf = (time: string): string => time.slice(0, 10);

/** Reads "yyyy-MM-dd", with a time or without; a day alone must not become midnight in London. */
export const fromText = (text: string): Date => new Date(text.length > 10 ? text.replace(' ', 'T') : `${text}T00:00`);

export const addSeconds = (time: string, seconds: number): string =>
  toTime(new Date(fromText(time).getTime() + seconds * 1000));

const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(fromText(text).getTime());
const isClockTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text);

/** The day that a request names, with a time after it or without. */
export function dayFrom(value: unknown): string {
  const day = dayOf(String(value));
  if (!isDay(day) || toDay(fromText(day)) !== day) throw new Refusal('Please choose a date');
  return day;
}

/** A day and "HH:mm" as requests send them; nothing when they make no time. */
export function startOf(day: string, clockTime: string): string | undefined {
  return isDay(day) && isClockTime(clockTime) ? `${day} ${clockTime}:00` : undefined;
}

/** Seconds after midnight, on the clock: a day on which the clocks change counts like every other. */
export function secondsOf(clockTime: string): number {
  const [hours = 0, minutes = 0] = clockTime.split(':').map(Number);
  return hours * 3600 + minutes * 60;
}
export function atSecond(day: string, seconds: number): string {
  const [hours, minutes] = [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60];
  return `${day} ${String(hours).padStart(2, '0')}:${String(minutes).padStart(2, '0')}:00`;
}

/** Monday is 1. */
export const weekdayOf = (day: string): string => String(fromText(day).getDay() || 7);

/** Adds a count of periods, by the period's id; months and years are those of the calendar. */
export function addPeriods(day: string, period: string, count: number): string {
  const from = fromText(day);
  if (period === '30') return toDay(addMonths(from, count));
  if (period === '365') return toDay(addYears(from, count));
  return toDay(addDays(from, Number(period) * count));
}
