/*
 * Turns a loosely typed answer into a push setting, with ten minutes as the reminder time when
 * push is off or the minutes read as zero or not a number.
 */
import { isTrue } from '../../format/checks';
import { toInt } from '../value-parsers';

export const DEFAULT_REMINDER_MINUTES = 10;

export interface PushSetting {
  allow_push_notify: boolean;
  /** Minutes; null while the field is empty. */
  time_before_event: number | null;
}

export function readPushSetting(answer: Partial<Record<keyof PushSetting, unknown>>): PushSetting {
  const isOn = isTrue(answer.allow_push_notify);
  const minutes = isOn && toInt(answer.time_before_event);
  return { allow_push_notify: isOn, time_before_event: minutes || DEFAULT_REMINDER_MINUTES };
}
