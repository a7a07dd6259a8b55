/*
 * Lists the plans of one category with a search, and from there opens, adds, edits, copies and
 * deletes them. The list state is shared: loading fills it, the search text narrows it, and the
 * dialogs get a callback that renews a single plan in it. A tapped plan opens a preview that calls
 * back into this component for its actions and reports on closing whether the list has to be
 * fetched again. The add button is exposed as a signal, because it is drawn by the surrounding
 * page.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Workout } from '#core/models/training/workout';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { Badge } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { injectDownloadWorkout } from '../../data/download-workout';
import { PlanActions, RenewPlan } from '../../data/plan-actions';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../../data/plan-labels';
import { WorkoutService } from '../../data/workout.service';
import { injectOpenPreview } from '../../widgets/open-preview';
import { QzWorkoutPlanCreateModalComponent } from '../../widgets/plan-builder/plan-builder.dialog';
import { AddButton } from './add-button';
import { WorkoutAssignedClientsModalComponent } from './assigned-clients.dialog';

/** The id under which the plans of no category are listed. */
export const NO_CATEGORY = 'others';

/** The plans of one category, with their search and what can be done with them. */
@Component({
  selector: 'app-workout-plans',
  imports: [Badge, Hint, IonButton, IonIcon, List, ListRow, Row, Search],
  template: `
    <app-search class="sticky" [debounce]="500" [(text)]="workouts.searchStr">
      @if (showCatButton()) {
        <ion-button (click)="openCategoriesManage.emit()">Categories</ion-button>
      }
    </app-search>
    <app-list
      [load]="fetchWorkouts"
      [textsOf]="textsOf"
      emptyText="No workouts found"
      emptyImage="assets/img/client_workouts_empty.svg"
    >
      <app-list-row
        *appRow="let workout of workouts"
        [title]="workout.name"
        [isChosen]="workout.assigned_clients?.length ? false : undefined"
        isButton
        (open)="openPreviewWorkout(workout)"
      >
        @if (workout.assigned_clients?.length; as count) {
          <ng-container ngProjectAs="[end]"
            ><button type="button" (click)="openAssignedClients(workout)">
              <app-badge tone="brand">Clients: {{ count }}</app-badge>
            </button>
            <!-- The row's own chevron would be placed before the badge. -->
            <button type="button" tabindex="-1" aria-hidden="true" (click)="openPreviewWorkout(workout)">
              <ion-icon class="chevron" name="chevron-forward-outline" /></button
          ></ng-container>
        }
        @if (!workout.is_qz_workout) {
          <span class="legacy text-soft text-small">
            Legacy plan
            <ion-icon name="information-circle-outline" aria-hidden="true" [appHint]="LEGACY_HINT" />
          </span>
        }
      </app-list-row>
    </app-list>
  `,
  styles: `
    button {
      display: flex;
      flex: none;
      align-items: center;
      min-height: var(--touch);
      padding: 0;
      background: none;
    }

    button + button {
      padding: 0 var(--space-4) 0 var(--space-2);
    }

    .legacy ion-icon {
      margin: calc(-1 * var(--space-1));
      padding: var(--space-1);
      font-size: 16px;
      vertical-align: -2px;
    }
  `,
})
export class WorkoutPlansComponent {
  readonly catId = input('');
  /**
   * The transform lets the bare attribute count as true, as the categories tab writes it.
   */
  readonly showCatButton = input(false, { transform: booleanAttribute });
  readonly openCategoriesManage = output();

  private readonly dialogs = inject(DialogService);
  private readonly downloadWorkout = injectDownloadWorkout();
  private readonly openPreview = injectOpenPreview();
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  /**
   * Turns the "others" of the path into the empty id that the service gets for plans without a
   * category. The default of catId is empty as well, so the tab without categories asks for the
   * same plans as the "Other" folder.
   */
  private readonly categoryId = computed(() => (this.catId() === NO_CATEGORY ? '' : this.catId()));
  protected readonly workouts = listState<Workout>({ pageSize: 0 });
  /**
   * Passed to both the preview and the builder, so that an edited plan can be replaced in this
   * list without a reload. The arrow keeps it tied to this list.
   */
  private readonly renew: RenewPlan = (plan) => this.workouts.renew(plan);
  /**
   * Gives the list the texts of a plan; this is the name alone, so other fields take no part in
   * the search.
   */
  protected readonly textsOf = ({ name }: Workout) => [name];
  protected readonly LEGACY_HINT =
    'We recommend replacing older legacy workout plans with new plans in korvane3. It has much improved functionality and includes a new exercise video library.';

  /**
   * Read by the page around this widget, which draws the button. It is off until the list state is
   * initialised.
   */
  readonly addButton = computed((): AddButton => ({
    label: 'Add workout',
    isOff: !this.workouts.isInit,
    open: () => this.openWorkoutCreateModal(),
  }));

  protected readonly fetchWorkouts: LoadPage<Workout> = async ({ isForced }) => {
    // A forced load starts without a search, so that the fetched plans are not hidden by an old
    // text.
    if (isForced) this.workouts.searchStr = '';
    return rowsOf(await this.workoutService.getWorkoutsInCategory(this.categoryId())).map((plan) => new Workout(plan));
  };

  protected async openPreviewWorkout(workout: Workout): Promise<void> {
    // The preview runs these callbacks while it is open, so edits and copies go through this
    // component and its list. Deleting is not among them; it is reported through the result and
    // handled below.
    const actions: PlanActions = {
      renew: this.renew,
      openEdit: (plan) => this.openWorkoutCreateModal(plan),
      duplicateWorkout: (copy) => this.duplicateWorkout(copy),
      downloadWorkout: this.downloadWorkout,
    };
    const result = await this.openPreview({ workout, actions });
    // Deletes only after the preview has closed, and waits for the request, so that the reload
    // below does not fetch the list before the plan is gone.
    if (result?.isDelete) await this.deleteWorkout(workout);
    // A preview closed without a result, or with neither flag set, leaves the list and its search
    // untouched.
    if (result?.isUpdate || result?.isDelete) this.reload();
  }

  protected openAssignedClients(workout: Workout): void {
    void this.dialogs.open(WorkoutAssignedClientsModalComponent, { workout });
  }

  /**
   * Serves both adding and editing: without a plan the builder gets undefined, as from the add
   * button, and with one it gets the plan to edit.
   */
  private async openWorkoutCreateModal(workout?: Workout): Promise<void> {
    // Hands over the converted category id, so the builder gets an empty id and not "others" for
    // plans without a category.
    const inputs = { workout, renew: this.renew, categoryId: this.categoryId() };
    if (await this.dialogs.open(QzWorkoutPlanCreateModalComponent, inputs)) this.reload();
  }

  /**
   * Clears the search together with marking the list stale, since a new or renamed plan need not
   * match the old text.
   */
  private reload(): void {
    this.workouts.searchStr = '';
    this.workouts.markStale();
  }

  private duplicateWorkout(copy: Workout) {
    // The key under once holds no plan id, so copies of different plans share it.
    return this.run({
      once: ['copy workout'],
      send: () => this.workoutService.duplicateWorkout(copy),
      expect: 'success',
      done: 'Workout duplicated',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      // The reload is left to run here, because the preview that asks for the copy may report no
      // change on closing.
      stale: () => this.reload(),
    });
  }

  /**
   * Has no reload of its own, unlike the copy above, because openPreviewWorkout does it after
   * waiting for this call.
   */
  private deleteWorkout(workout: Workout) {
    return this.run({
      removes: true,
      send: () => this.workoutService.deleteWorkout(workout),
      done: 'Workout removed forever',
      ...SERVER_TEXT_OR_TRY_AGAIN,
    });
  }
}
