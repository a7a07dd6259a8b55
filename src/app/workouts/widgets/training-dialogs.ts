import { inject } from '@angular/core';
import { AppConstants } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { DateDialog } from '#core/ui/form/date.dialog';
import { TrainingKind } from '../data/training-recurrence';
import { WorkoutService } from '../data/workout.service';
import { WorkoutDuplicateModalComponent } from './duplicate.dialog';
import { FutureTooDialog } from './future-too.dialog';

interface Shifted {
  readonly kind: TrainingKind;
  /** The assignment's id, sent as it came. */
  readonly id: string | number | undefined;
  readonly name: string;
  readonly date: string | undefined;
  /** Of the row that shows the name. */
  readonly label: string;
}

/** The small dialogs that assigned workouts and nutrition plans share: `readonly ask = injectTrainingDialogs()`. */
export function injectTrainingDialogs() {
  const dialogs = inject(DialogService);
  const run = injectRun();
  const workoutService = inject(WorkoutService);
  const duplicateTitle = ({ name }: Workout) => `Duplicate Workout-${name}`;

  return {
    /** Moves an assignment to another day. Resolves with whether it moved. */
    async shift({ kind, id, name, date, label }: Shifted): Promise<boolean> {
      const item = kind === 'workout' ? ({ is_workout_item: true } as const) : ({ is_nutrition_item: true } as const);
      const save = (shift_date: string) =>
        shift_date === toDay(date) ||
        run({
          send: () => workoutService.shiftTrainingItem({ ...item, recurring_item_id: id, shift_date }),
          expect: 'success',
          done: 'Moved to new day',
          refused: AppConstants.CLIENT_ERROR_MESSAGE,
          lost: AppConstants.CLIENT_ERROR_MESSAGE,
        });
      const inputs = { title: 'Shift assigned date', label: 'Assigned date', subject: { label, name }, date, save };
      const day = await dialogs.open(DateDialog, inputs);
      return !!day && day !== toDay(date);
    },

    /** Resolves with a copy under a new name, or on a new day. Nothing is sent. */
    async duplicate(workout: Workout, isCalendarDuplicate = false): Promise<Workout | undefined> {
      const title = duplicateTitle(workout);
      if (!isCalendarDuplicate) {
        const name = await dialogs.open(WorkoutDuplicateModalComponent, { title });
        return name ? workout.with({ name }) : undefined;
      }
      const validate = (day: string) => !day && 'Enter a workout start date';
      const assigned_date = await dialogs.open(DateDialog, { title, label: 'Start date', validate });
      return assigned_date ? workout.with({ assigned_date }) : undefined;
    },

    /** Resolves with nothing unless confirmed; `isRecurring` says that the later ones of the series are meant too. */
    confirm: (
      change: 'remove' | 'update',
      kind: TrainingKind,
      client: Pick<Client, 'first' | 'last'>,
      isSeries: boolean,
    ) => dialogs.open(FutureTooDialog, { change, kind, client, isSeries }, { shape: 'popup', isLocked: true }),
  };
}
