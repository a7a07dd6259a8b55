/*
 * Lists the workouts of an event and lets the user change them. The list loads itself through
 * load; openWorkout replaces the whole set by way of the selection dialog, and manage previews or
 * removes a single one. Both check the event's lock first, which leaves only the preview. After a
 * new choice the list is marked as stale, while a removal takes out just its row.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { AppConstants } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Workout } from '#core/models/training/workout';
import { Hint } from '#core/ui/display/hint.directive';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { NamePipe } from '#core/ui/display/name.pipe';
import { WorkoutService } from '#workouts/data/workout.service';
import { EventForm } from '../event-form';
import { injectEventLoaders } from '../event-loaders';
import { injectWorkoutMenu } from './workout-menu';
import { EventWorkoutSelection } from './workout-selection.dialog';

/** The workout plans that belong to an event. What changes here is saved at once. */
@Component({
  selector: 'app-event-workout-component',
  imports: [Hint, IonButton, IonIcon, IonItem, IonLabel, List, NamePipe, Row],
  template: `
    <app-list [load]="load" emptyText="No workouts assigned" emptyImage="assets/img/client_workouts_empty.svg">
      <ion-item *appRow="let workout of event().workouts" button [detail]="false" (click)="manage(workout)">
        <ion-label class="ion-text-wrap"><span [innerHTML]="workout.name | name"></span></ion-label>
        @if (!event().prevent_editing_past_reconciled_bookings) {
          <ion-icon slot="end" name="ellipsis-vertical-outline" aria-hidden="true" />
        }
      </ion-item>
      @if (event().prevent_editing_past_reconciled_bookings) {
        <ion-button empty class="off" appHint="No permission to change">Assign workout</ion-button>
      } @else {
        <ion-button empty (click)="openWorkout()">Assign workout</ion-button>
      }
    </app-list>
  `,
  styles: `
    .off {
      opacity: 0.5;
    }
  `,
})
export class EventWorkoutComponent {
  readonly event = input.required<EventForm>();

  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly loaders = injectEventLoaders();
  private readonly menu = injectWorkoutMenu();
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  private readonly workoutService = inject(WorkoutService);
  /**
   * An arrow function, since the template hands it to the list without its object. It reads the
   * event at each load.
   */
  protected readonly load = () => this.loaders.workouts(this.event());

  /** Chooses the whole set anew. The page's add button does this too. */
  async openWorkout(): Promise<void> {
    // Held through all the waiting below, so that the choice is saved to the event it was made
    // for.
    const event = this.event();
    // Repeats the template's check, because the page calls this method without going through the
    // button here.
    if (event.prevent_editing_past_reconciled_bookings) return;
    const workouts = await this.loader.hold(() => this.workoutService.getAll());
    // Only a missing answer counts as a failure. An empty array passes, and the picker then shows
    // its own text for no workouts.
    if (!workouts) return void this.toast.danger(AppConstants.CLIENT_ERROR_MESSAGE);
    // Ticks what the event has now. The dialog returns the full selection, so a workout missing
    // here would be missing from what is saved.
    const selectedIds = event.workouts.items.map(({ id }) => id);
    const choice = await this.dialogs.open(EventWorkoutSelection, { workouts, selectedIds });
    if (!choice) return;
    await this.run({
      // Sends all chosen ids, not the difference: with 1 and 2 assigned and 2 and 3 chosen, it
      // sends 2 and 3.
      send: () => this.workoutService.assign(choice.selectedIds, 'event', { event_ids: [event.id] }),
      expect: 'success',
      done: 'Changes saved successfully',
      stale: [event.workouts],
    });
  }

  /**
   * The list is open to a tap even when the event is locked, but then goes straight to the preview
   * without a menu.
   */
  protected async manage(workout: Workout): Promise<void> {
    const event = this.event();
    if (event.prevent_editing_past_reconciled_bookings) return this.menu.preview(workout);
    // Compares with false and not for a falsy value: false means unassign, while undefined comes
    // from a preview or a closed menu and must not lead to a removal.
    if ((await this.menu.open(workout, true)) !== false) return;
    await this.run({
      removes: true,
      ask: { message: 'Are you sure you want to remove this workout?' },
      send: () => this.workoutService.manage('unassign', workout.id, 'event', { event_id: event.id }),
      expect: 'success',
      done: 'Workout removed',
      // Takes the row out of the loaded list, so no reload is asked for here.
      then: () => event.workouts.remove(workout.id),
    });
  }
}
