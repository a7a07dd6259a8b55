/*
 * Takes the setting from the client's own settings in the client app and from the setting service
 * elsewhere, and reduces it to one boolean.
 */
import { inject } from '@angular/core';
import { SettingService } from '#core/data/setting.service';
import { isNonZero } from '#core/format/checks';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { ClientWorkoutsService } from '../../data/client-workouts.service';

/** Reads whether the business hides "WATCH EXERCISE VIDEO"; undefined when the request failed. */
export function injectIsVideoHidden() {
  const clientWorkouts = inject(ClientWorkoutsService);
  const settingService = inject(SettingService);
  const storage = inject(StorageService);
  // Being async, it also turns an error thrown directly into a rejection, which the second handler
  // below maps to undefined.
  const read = async () =>
    storage.isClientApp()
      ? dataOf(await clientWorkouts.getMyPTSettings())
      : settingService.getSetting(['hide_watch_exercise_video']);
  return () =>
    read().then(
      (setting) => isNonZero(setting.hide_watch_exercise_video),
      () => undefined,
    );
}
