import { computed, inject, signal } from '@angular/core';
import { SettingService } from '#core/data/setting.service';
import { Weekday } from './periods';

/** Reads where the business's weeks begin. It is Monday until then, and when the setting can't be read. */
export function injectWeekStart() {
  const startWeekOnSunday = signal(false);
  const showCalendar = signal(false);
  void inject(SettingService)
    .getSetting(['start_calendar_week_on_sunday'])
    .then((setting) => startWeekOnSunday.set(setting.start_calendar_week_on_sunday))
    .finally(() => showCalendar.set(true));

  return {
    startWeekOnSunday: startWeekOnSunday.asReadonly(),
    weekStart: computed((): Weekday => (startWeekOnSunday() ? 0 : 1)),
    /** Weeks and months wait until the read has ended. */
    showCalendar: showCalendar.asReadonly(),
  };
}
