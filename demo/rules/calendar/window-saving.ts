/*
 * Checks and stores the time windows of trainers. `saveWindow` builds a rule from the request with
 * `windowFrom`, has `faultOf` look for mistakes and `conflictsOf` for overlaps, and writes only
 * after that. A change is not made in place: the days concerned are dropped from the old window
 * and a new one is added.
 */
import { format, isValid, parse } from 'date-fns';
import { Body, ByTrainer, NO_PERMISSION } from '../../engine/action';
import type { WindowRecord } from '../../records/calendar';
import type { New } from '../../records/table';
import { hasRight } from './events';
import { flag, idsFrom, int, text } from '../texts';
import { conflictsOf, dropDays, windowOfDay } from './windows';

/**
 * Creates a window, or changes a single day or that day and all later ones. Every answer says `success`: a refusal
 * stands in `result`, and one that names the windows in the way can be overruled.
 */
export function saveWindow(call: ByTrainer) {
  const { db, body, user } = call;
  const answer = (result: { error?: string; cross_bloks?: string } = {}) => ({ success: 1, result });
  const known = windowOfDay(db, body.block_id);
  if (body.block_id && !known) return answer({ error: 'This time window no longer exists' });
  const slot_trainer_id = text(body.slot_trainer_id) || user.id;
  // When a window moves to another trainer, the caller needs the right to edit for both the old
  // and the new one.
  const owners = [slot_trainer_id, known?.window.slot_trainer_id ?? slot_trainer_id];
  if (!db.trainers.get(slot_trainer_id)) return answer({ error: 'Please choose a trainer' });
  if (!owners.every((trainer_id) => hasRight(call, 'edit', { trainer_id }))) return answer({ error: NO_PERMISSION });

  // A changed window keeps the `trainer_id` it had; a new one gets that of the caller.
  const window = { ...windowFrom(body, known?.day), slot_trainer_id, trainer_id: known?.window.trainer_id ?? user.id };
  const error = faultOf(window);
  if (error) return answer({ error });
  // `force_add` skips just the search for overlaps; the faults above still refuse.
  const cross_bloks = flag(body.force_add) ? '' : conflictsOf(db, window, known?.window);
  if (cross_bloks) return answer({ error: 'This time overlaps other time windows', cross_bloks });

  // Dropping comes last, after all the refusals, so a refused change leaves the old window whole.
  if (known) dropDays(db, known.window, known.day, !!flag(body.is_recurring_options));
  db.windows.add(window);
  return answer();
}

type Rule = Omit<New<WindowRecord>, 'slot_trainer_id' | 'trainer_id'>;

/** Without `is_recurring_options` it is a single day, whatever else the request says of a rule. */
function windowFrom(body: Body, knownDay?: string): Rule {
  const wholeday = flag(body.whole_day);
  const repeat = flag(body.is_recurring_options) ? text(body.repeatype_rec) : '';
  const isRange = repeat === 'range';
  // When a known window is changed, its day counts and the sent dates are ignored.
  const first_day = knownDay ?? text(isRange ? body.date_from : body['selected-date-value']).slice(0, 10);
  // A single day ends on the day it starts. A repeat that is not listed here gets no end date from
  // the request.
  const until = { range: body.date_to, '7': body.until_date, '30': body.until_date, '': first_day }[repeat];
  // Any type but `avail` becomes `blocked`, and a frequency below 1 becomes 1.
  return {
    type: body.type === 'avail' ? 'avail' : 'blocked',
    wholeday,
    time_from: wholeday ? '' : clockTime(body.time_from),
    time_to: wholeday ? '' : clockTime(body.time_to),
    block_description: text(body.block_description).slice(0, 500),
    repeat,
    frequency: Math.max(1, int(body.frequency)),
    weekdays: repeat === '7' ? idsFrom(body.RepeatDays) : [],
    first_day,
    last_day: text(until).slice(0, 10),
    except: [],
  };
}

/** "9:00 am" as "09:00". */
export function clockTime(sent: unknown): string {
  const time = parse(text(sent), 'h:mm a', new Date());
  // A time that cannot be read becomes empty, which `faultOf` then reports as a missing time.
  return isValid(time) ? format(time, 'HH:mm') : '';
}

function faultOf({ wholeday, time_from, time_to, repeat, weekdays, first_day, last_day }: Rule): string {
  if (!first_day) return 'Please choose a date';
  if (!wholeday && (!time_from || !time_to)) return 'Please choose a time';
  // Comparing texts works because `clockTime` pads the hours: "09:00" sorts before "14:30". Equal
  // times pass.
  if (!wholeday && time_to < time_from) return 'End time should not be less than start time';
  if (last_day && last_day < first_day) return 'End date should not be less than start date';
  return repeat === '7' && !weekdays.length ? 'Please select Recurring days' : '';
}
