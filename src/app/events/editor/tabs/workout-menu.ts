import { Workout } from '#core/models/training/workout';
import { injectMenu } from '#core/ui/layout/menu';
import { injectOpenPreview } from '#workouts/widgets/open-preview';

/** What can be done with a plan of an event, in the event's list and in the picker. */
export function injectWorkoutMenu() {
  const openMenu = injectMenu();
  const openPreview = injectOpenPreview();

  async function preview(workout: Workout): Promise<void> {
    await openPreview({ workout: new Workout(workout), isClientView: true, hideAllActions: true });
  }

  /** Resolves with whether the plan is to be assigned; with nothing when it stays as it is. */
  async function open(workout: Workout, isSelected: boolean): Promise<boolean | undefined> {
    const key = await openMenu(workout.name, [
      { key: 'unassign', label: 'Unassign', icon: 'close-circle-outline', shown: isSelected },
      { key: 'assign', label: 'Assign', icon: 'add-circle-outline', shown: !isSelected },
      { key: 'preview', label: 'Preview', icon: 'eye-outline' },
    ]);
    if (key !== 'preview') return key && key === 'assign';
    await preview(workout);
    return undefined;
  }

  return { open, preview };
}
