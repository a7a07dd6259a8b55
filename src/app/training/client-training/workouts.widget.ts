/*
 * Runs the workouts page of the managed client. Tab, sort order and the filter of unscheduled
 * plans are signals here, while the loaded entries live in the child list. Dialogs, preview
 * actions and rest days report changes through `reload`, which marks that list stale. To move a
 * workout within its day, the page looks up its neighbour among the list's entries and names both
 * to the server.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { injectManagedClient } from '#core/data/managed-client';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { AssignedWorkout, WORKOUT_TABS, WorkoutTab } from '#workouts/data/assigned-workouts';
import { ExerciseService } from '#workouts/data/exercise.service';
import { SortOrder } from '#workouts/data/training-days';
import { WorkoutService } from '#workouts/data/workout.service';
import { AssignWorkoutPlanComponent } from '#workouts/widgets/assign-workout-plan.dialog';
import { injectOpenPreview } from '#workouts/widgets/open-preview';
import { WorkoutListComponent } from '#workouts/widgets/workout-list.widget';
import { injectRestDays } from './rest-days';
import { TrainingTab } from './training-tab.widget';
import { injectWorkoutActions } from './workout-actions';

/**
 * `as const` lets one tuple supply both the values to loop over and the type 'up' | 'down', so the
 * two can't drift apart.
 */
const DIRECTIONS = ['up', 'down'] as const;
type Direction = (typeof DIRECTIONS)[number];

/** The managed client's workouts and rest days. */
@Component({
  selector: 'app-clients-workouts',
  imports: [Frame, IonButton, IonIcon, PlainPipe, TrainingTab, WorkoutListComponent],
  templateUrl: './workouts.widget.html',
  styles: `
    button:disabled {
      opacity: 0.3;
    }
  `,
})
export class ClientsWorkoutsComponent {
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly openPreview = injectOpenPreview();
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  /**
   * Undefined until the view has rendered the list, which is why its uses go through `?.`.
   */
  private readonly list = viewChild(WorkoutListComponent);
  /**
   * Looks the list up when called, since it is handed out before the view exists. It has to stay
   * above `actions` and `restDays`: fields initialize in order, and they would otherwise receive
   * undefined.
   */
  private readonly reload = () => this.list()?.markStale();
  /**
   * The first argument renews a plan through the list's entries and falls back to the plan as
   * given when there is no list or no renewed one.
   */
  private readonly actions = injectWorkoutActions(
    async (plan) => (await this.list()?.entries.renew(plan as AssignedWorkout)) ?? plan,
    this.reload,
  );
  protected readonly restDays = injectRestDays(this.reload);
  protected readonly managed = injectManagedClient();

  protected readonly WORKOUT_TABS = WORKOUT_TABS;
  protected readonly DIRECTIONS = DIRECTIONS;
  protected readonly activatedTab = signal<WorkoutTab>('upcoming');
  protected readonly sortOrder = signal<SortOrder>('asc');
  /** The filter of the unscheduled plans. */
  protected readonly isActive = signal(true);
  protected readonly isDone = ({ isCompleted }: AssignedWorkout) => !!isCompleted;
  protected readonly emptyText = computed(() =>
    this.activatedTab() === 'unscheduled'
      ? `No ${this.isActive() ? 'unscheduled' : 'archived'} workout plans.`
      : `No ${this.activatedTab()} workouts.`,
  );

  constructor() {
    // The result is not used, so the page does not wait for the data.
    inject(ExerciseService).preloadStaticData();
  }

  protected onChangeSort(): void {
    this.sortOrder.update((order) => (order === 'asc' ? 'desc' : 'asc'));
  }

  protected async openFilterWorkout(): Promise<void> {
    const mark = (isChosen: boolean) => (isChosen ? 'checkmark-circle-outline' : 'ellipse-outline');
    const key = await this.openMenu('Filter unscheduled workouts', [
      { key: 'active', label: 'Active', icon: mark(this.isActive()) },
      { key: 'archived', label: 'Archived', icon: mark(!this.isActive()) },
    ]);
    // A dismissed menu has no key. Without this return the comparison below would be false and
    // switch the filter to the archive.
    if (!key) return;
    this.isActive.set(key === 'active');
    // Comes after the filter is set, so that the reload already meets the new choice.
    this.reload();
  }

  protected async openAddMenu(): Promise<void> {
    const key = await this.openMenu('Select action', [
      { key: 'workout', label: 'Add Workout Plan', icon: 'add-outline' },
      { key: 'rest', label: 'Add Rest Day', icon: 'add-outline' },
    ]);
    if (key) await (key === 'workout' ? this.openAssignWorkoutModal() : this.restDays.openAddRestDayModal());
  }

  protected async openAssignWorkoutModal(): Promise<void> {
    if (await this.dialogs.open(AssignWorkoutPlanComponent, { client: this.managed.client() })) this.reload();
  }

  protected async openPreviewWorkout(workout: AssignedWorkout): Promise<void> {
    const inputs = { workout, date: workout.assignedDateValue, isClientView: true, client: this.managed.client() };
    // Covers changes that the preview reports when it closes, next to the `reload` that some
    // actions call by themselves.
    if ((await this.openPreview({ ...inputs, actions: this.actions }))?.isUpdate) this.reload();
  }

  /** The workout shown above or below it on the same day. */
  protected neighbourOf(workout: AssignedWorkout, direction: Direction): AssignedWorkout | undefined {
    // Keeps the workouts of the same day and drops rest days. Plans without a day would all fall
    // together here, so for them the active or archived filter has to match as well; dated ones
    // skip that test.
    const ofDay = (this.list()?.entries.items ?? []).filter(
      (entry): entry is AssignedWorkout =>
        !entry.is_rest_day && entry.day === workout.day && (!!entry.day || isTrue(entry.is_active) === this.isActive()),
    );
    // Of three workouts, the middle one at index 1 finds 0 above and 2 below. The first looks at
    // -1 and the last at 3, which both give undefined. `indexOf` compares references, so the
    // workout has to be the very object that the list holds.
    return ofDay[ofDay.indexOf(workout) + (direction === 'up' ? -1 : 1)];
  }

  /** Alone on its day it has no order, and its name gets the room of the arrows. */
  protected readonly isMovable = (workout: AssignedWorkout) =>
    DIRECTIONS.some((direction) => this.neighbourOf(workout, direction));

  protected async goToSort(workout: AssignedWorkout, move_to: Direction): Promise<void> {
    const donor_id = this.neighbourOf(workout, move_to)?.assign_id;
    // At the edge of its day a workout has no neighbour to name, so nothing is sent.
    if (!donor_id) return;
    await this.run({
      send: () => this.workoutService.sortWorkoutAssigned({ goal_id: workout.assign_id, move_to, donor_id }),
      done: null,
    });
    // Runs whatever `run` resolves to, so the list is loaded anew after a refused move too.
    this.reload();
  }
}
