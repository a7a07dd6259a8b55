import { add, Duration } from 'date-fns';
import { fromText, toDay, toTime } from '../rules/dates';

/** The business's wall clock: the computer's, or a time that stands still until it is set again. */
export class Clock {
  private fixed?: Date;

  constructor(start?: string | Date) {
    if (start) this.set(start);
  }

  /** Takes "2026-03-02 09:00", read as local time like every time of the service. */
  set(time: string | Date): void {
    const fixed = typeof time === 'string' ? fromText(time) : new Date(time);
    if (Number.isNaN(fixed.getTime())) throw new Error(`"${String(time)}" is no time`);
    this.fixed = fixed;
  }

  move(by: Duration): void {
    this.set(add(this.now(), by));
  }

  now(): Date {
    return new Date(this.fixed ?? Date.now());
  }

  /** "yyyy-MM-dd", counted from today. */
  day(from = 0): string {
    return toDay(add(this.now(), { days: from }));
  }

  /** "yyyy-MM-dd HH:mm:ss". Such texts compare like the times they stand for. */
  time(from: Duration = {}): string {
    return toTime(add(this.now(), from));
  }
}
