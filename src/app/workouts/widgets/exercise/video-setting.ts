import { inject } from '@angular/core';
import { SettingService } from '#core/data/setting.service';

/** Reads whether the business hides "WATCH EXERCISE VIDEO"; undefined when the request failed. */
export function injectIsVideoHidden() {
  const settingService = inject(SettingService);
  return () =>
    settingService.getSetting(['hide_watch_exercise_video']).then(
      (setting) => !!Number(setting.hide_watch_exercise_video),
      () => undefined,
    );
}
