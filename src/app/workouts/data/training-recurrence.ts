import { getDate, getISODay } from 'date-fns';
import { toBit } from '#core/format/checks';
import { parseDate } from '#core/format/dates';
import { getRepeatEnd, REPEAT_TYPES } from '#core/models/payments/repeat';

export type TrainingKind = 'workout' | 'nutrition';
export type TrainingRepeatType = (typeof REPEAT_TYPES)[number]['id'];

/** The dates of an assignment, as they are sent. */
export interface RepeatRule {
  readonly workout_start_date?: string;
  readonly nutrition_start_date?: string;
  readonly 'is-recurring'?: 0 | 1;
  readonly repeat_on?: number;
  readonly repeat_unlimited?: 1;
  readonly repeatype?: TrainingRepeatType;
  readonly end_date?: string;
  readonly frequency?: number;
  readonly repeat_days?: readonly string[];
  readonly email_training_assigns: 0 | 1;
}

export interface TrainingRecurrence extends RepeatRule {
  readonly client_ids?: readonly string[];
  readonly client_id?: string;
  readonly workout_id?: string;
  readonly nutrition_id?: string;
  readonly 'workout-sendemail-preview'?: string;
  readonly workout_email_use_body?: 1;
}

const THREE_MONTH_DURATION = '3';
const SIX_MONTH_DURATION = '6';
const NO_END_DATE_DURATION = '0';
const CUSTOM_DURATION = 'custom';

/** When a workout or nutrition plan is assigned: `live(new TrainingRecurrenceForm('workout'))`. */
export class TrainingRecurrenceForm {
  startDate = '';
  repeat: boolean;
  repeat_type: TrainingRepeatType = 'weekly';
  /** The day of a monthly repeat. */
  repeat_on = 1;
  repeat_end_type = CUSTOM_DURATION;
  repeatEnd = '';
  frequency = 1;
  /** "1" is Monday. */
  repeatDays: readonly string[] = [];
  email_training_assigns = false;

  constructor(
    readonly kind: TrainingKind,
    startDate = '',
  ) {
    this.repeat = kind === 'nutrition';
    this.setStartDate(startDate);
  }

  /** A workout without a start date is unscheduled, and has nothing to repeat from. */
  get isUnscheduled(): boolean {
    return this.kind === 'workout' && !this.startDate;
  }

  get isRepeating(): boolean {
    return this.repeat && !this.isUnscheduled;
  }

  get hasWeekdays(): boolean {
    return this.repeat_type === 'weekly' || this.repeat_type === 'fortnightly';
  }

  get isEndless(): boolean {
    return this.repeat_end_type === NO_END_DATE_DURATION;
  }

  get lacksStart(): boolean {
    return this.kind === 'nutrition' && !this.startDate;
  }

  get lacksEnd(): boolean {
    return this.isRepeating && !this.repeatEnd && !this.isEndless;
  }

  get lacksWeekday(): boolean {
    return this.isRepeating && this.hasWeekdays && !this.repeatDays.length;
  }

  setStartDate(day: string): void {
    this.startDate = day;
    if (day) this.repeatDays = [String(getISODay(parseDate(day)))];
    this.setEndType(this.repeat_end_type);
  }

  setRepeatType(type: TrainingRepeatType): void {
    this.repeat_type = type;
    if (type === 'monthly') this.repeat_on = this.startDate ? getDate(parseDate(this.startDate)) : 1;
  }

  setWeekday(day: string, isOn: boolean): void {
    this.repeatDays = [...this.repeatDays.filter((other) => other !== day), ...(isOn ? [day] : [])].sort();
  }

  setEndType(choice: string): void {
    this.repeat_end_type = choice;
    if (choice !== THREE_MONTH_DURATION && choice !== SIX_MONTH_DURATION) return;
    this.repeatEnd = getRepeatEnd(choice, this.startDate ? parseDate(this.startDate) : undefined);
  }

  setUntilDate(day: string): void {
    this.repeatEnd = day;
    this.repeat_end_type = CUSTOM_DURATION;
  }

  toRule(): RepeatRule {
    const email_training_assigns = toBit(this.email_training_assigns);
    if (this.isUnscheduled) return { email_training_assigns };
    return {
      [`${this.kind}_start_date`]: this.startDate,
      'is-recurring': toBit(this.repeat),
      repeat_on: this.repeat && this.repeat_type === 'monthly' ? this.repeat_on : 1,
      ...(this.isEndless && { repeat_unlimited: 1 }),
      ...(this.repeat && {
        repeatype: this.repeat_type,
        end_date: this.repeatEnd,
        frequency: this.frequency,
        repeat_days: this.hasWeekdays ? this.repeatDays : [],
      }),
      email_training_assigns,
    };
  }
}
