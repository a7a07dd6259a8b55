import { take } from '../record';

/** A period in which a trainer is available or unavailable. */
export class Timeslot {
  static readonly BLOCKED_TYPE = 'blocked';
  static readonly AVAIL_TYPE = 'avail';

  declare id: string;
  /** "yyyy-MM-dd". */
  declare date: string;
  declare trainer_id: string;
  declare is_blocked: boolean;
  declare wholeday: boolean;
  declare is_recurring: boolean;
  declare frequency: number;
  declare week_day: number;
  declare block_description: string;

  // As the calendar shows it.
  /** Seconds after midnight. */
  declare seconds_from: number;
  declare seconds_to: number;
  declare format_from: string;
  declare format_to: string;
  declare block_avail_color: string;
  declare block_blocked_color: string;
  /** Percent, for either colour. */
  declare block_blocked_opacity: number;

  // As it is edited.
  declare type: typeof Timeslot.BLOCKED_TYPE | typeof Timeslot.AVAIL_TYPE;
  /** The trainer it applies to; `trainer_id` is its creator. */
  declare slot_trainer_id: string;
  /** "HH:mm". */
  declare start_time: string;
  declare end_time: string;
  declare frequency_type: string;
  declare until_date: string;
  declare start_date: string;
  declare end_date: string;

  /** By the key of the weekday. */
  repeat_days: Readonly<Record<string, boolean>> = {};

  constructor(record?: object | null) {
    take<Timeslot>(this, record, {
      block_blocked_opacity: 'int',
      is_blocked: 'flag',
      week_day: 'int',
      wholeday: 'flag',
      is_recurring: 'flag',
      frequency: 'int',
    });
  }
}
