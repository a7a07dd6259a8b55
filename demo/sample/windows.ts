/*
 * Records when trainers can be booked and when they cannot. `addWindow` holds the defaults and
 * lets `details` override them field by field; `addWindows` uses it to give the working hours
 * first and then the blocked times of Mara and Tom.
 */
import type { Clock } from '../engine/clock';
import type { WindowRecord } from '../records/calendar';
import type { Db } from '../records/db';
import type { New } from '../records/table';
import type { SampleStaff } from './staff';

/** When a trainer is there: on weekdays from six to eight, unless the details say otherwise. */
export function addWindow(
  db: Db,
  clock: Clock,
  slot_trainer_id: string,
  details: Partial<New<WindowRecord>> = {},
): void {
  db.windows.add({
    slot_trainer_id,
    trainer_id: slot_trainer_id,
    type: 'avail',
    wholeday: 0,
    time_from: '06:00',
    time_to: '20:00',
    block_description: '',
    repeat: '7',
    frequency: 1,
    weekdays: ['1', '2', '3', '4', '5'],
    first_day: clock.day(-90),
    last_day: clock.day(365),
    except: [],
    ...details,
  });
}

export function addWindows(db: Db, clock: Clock, { mara, tom }: SampleStaff): void {
  // Carl is deactivated, so he gets no hours. Weekends need a window of their own because their
  // hours differ from the weekday defaults.
  for (const { id } of db.trainers.where({ is_deactivated: 0 })) {
    addWindow(db, clock, id);
    addWindow(db, clock, id, { weekdays: ['6', '7'], time_from: '08:00', time_to: '18:00' });
  }

  const blocked = (block_description: string) => ({ type: 'blocked', block_description }) as const;
  // Lunch keeps the default weekdays and the long date range, so it is blocked from Monday to
  // Friday.
  addWindow(db, clock, mara.id, { ...blocked('Lunch'), time_from: '12:30', time_to: '13:30' });
  const away = { wholeday: 1, repeat: '', first_day: clock.day(7), last_day: clock.day(7) } as const;
  addWindow(db, clock, mara.id, { ...blocked('Course'), ...away });
  // Days 30 to 34 make five days, counting both ends.
  const holiday = { wholeday: 1, repeat: 'range', first_day: clock.day(30), last_day: clock.day(34) } as const;
  addWindow(db, clock, tom.id, { ...blocked('On holiday'), ...holiday });
}
