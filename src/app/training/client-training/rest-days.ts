/*
 * Offers two ways into a client's rest days: a date dialog that adds a day or shifts a given one,
 * and a menu of actions for an existing day. The menu's shift entry leads back into the date
 * dialog. The requests go through `run`, which gets `reload` as its `stale` callback. The function
 * injects its services at once, so it has to be called in an injection context.
 */
import { inject } from '@angular/core';
import { AppConstants } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { injectManagedClient } from '#core/data/managed-client';
import { DateDialog } from '#core/ui/form/date.dialog';
import { injectMenu } from '#core/ui/layout/menu';
import { RestDay } from '#workouts/data/assigned-workouts';
import { WorkoutService } from '#workouts/data/workout.service';

const FAILED = { refused: AppConstants.CLIENT_ERROR_MESSAGE, lost: AppConstants.CLIENT_ERROR_MESSAGE };

/** Adds, shifts and removes the managed client's rest days. */
export function injectRestDays(reload: () => void) {
  const dialogs = inject(DialogService);
  const managed = injectManagedClient();
  const openMenu = injectMenu();
  const run = injectRun();
  const workoutService = inject(WorkoutService);

  /** With a rest day, shifts that one. */
  async function openAddRestDayModal(restDay?: RestDay): Promise<void> {
    // The dialog gets this as its `save`, so the request starts from there with the chosen day. An
    // addition carries a `once` key with the client's id; a shift passes false, as it names an
    // existing rest day.
    const save = (day: string) =>
      run({
        once: !restDay && ['rest day', managed.id()],
        send: () =>
          restDay ? workoutService.shiftRestDay(restDay.id, day) : workoutService.addRestDay(managed.id(), day),
        expect: 'success',
        done: `Rest date has been ${restDay ? 'updated' : 'added'}`,
        ...FAILED,
        stale: reload,
      });
    const words = restDay ? { title: 'Shift Rest Day', action: 'Save' } : { title: 'Add Rest Day', action: 'Add' };
    await dialogs.open(DateDialog, { ...words, date: restDay?.assigned_day, save });
  }

  async function openRestDayActionsModal(restDay: RestDay): Promise<void> {
    const removeRestDay = () =>
      run({
        removes: true,
        send: () => workoutService.removeRestDay(restDay.id),
        expect: 'success',
        done: 'Rest day has been removed',
        ...FAILED,
        stale: reload,
      });
    const key = await openMenu(`Rest Day - ${restDay.createdDateText}`, [
      { key: 'shift', label: 'Shift', icon: 'swap-horizontal-outline' },
      { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true, attempt: removeRestDay },
    ]);
    // Only the shift is left to handle here, because removal runs as the `attempt` of its own
    // entry. A dismissed menu matches nothing and ends the function.
    if (key === 'shift') await openAddRestDayModal(restDay);
  }

  return { openAddRestDayModal, openRestDayActionsModal };
}
