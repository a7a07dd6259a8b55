/*
 * Lets the user tick workouts in a picker and closes the dialog with the picker's result. A tap on
 * a row asks the workout menu first, through decide, and saving is left to whoever opened the
 * dialog.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Workout } from '#core/models/training/workout';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';
import { nameHtml } from '#core/format/markup';
import { injectWorkoutMenu } from './workout-menu';

/** Chooses the workout plans of an event. */
@Component({
  selector: 'app-workout-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Manage workouts"
      emptyText="No Workout found"
      moreText="Loading more workouts..."
      action="Save"
      isMany
      [decide]="decide"
      [countText]="countText"
      [rows]="workouts()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class EventWorkoutSelection {
  readonly workouts = input.required<readonly Workout[]>();
  readonly selectedIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);

  private readonly menu = injectWorkoutMenu();
  /**
   * Resolves with true to assign, false to unassign, and undefined after a preview or a closed
   * menu.
   */
  protected readonly decide = (workout: Workout, isSelected: boolean) => this.menu.open(workout, isSelected);
  protected readonly look = ({ name }: Workout): PickerRow => ({ title: nameHtml(name) });
  /**
   * 0 gives the prompt to choose, 1 gives '1 workout selected' and 2 gives '2 workouts selected'.
   */
  protected readonly countText = (count: number) =>
    count ? `${count} ${count === 1 ? 'workout' : 'workouts'} selected` : 'Choose which workout(s) to assign';
}
