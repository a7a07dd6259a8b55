/*
 * Keeps plan name, category and exercises in one draft, and sends them as a whole plan through
 * `updateWorkout`. Sorting and adding change only the draft and wait for Save. Editing or removing
 * an exercise passes a change function to the save instead, and that save carries the other draft
 * edits along. Once a save has succeeded the editor closes, also when it was started from the
 * exercise dialog opened here.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { withExchanged } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { injectDraft } from '#core/feedback/draft';
import { ListRow } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { Order } from '#core/ui/lists/order.directive';
import { PlanCategory } from '../../widgets/plan-category.widget';
import { toExercises } from '../../data/exercise-search';
import { RenewPlan } from '../../data/plan-actions';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../../data/plan-labels';
import { WorkoutService } from '../../data/workout.service';
import { ExerciseImage } from '../../widgets/exercise/exercise-image.widget';
import { ExerciseDetailsModalComponent } from '../../widgets/exercise/legacy-exercise.dialog';
import { ChooseExercisesModalComponent } from './choose-exercises.dialog';
import { ExerciseEditModalComponent, REMOVE_EXERCISE } from './exercise-edit.dialog';
import { normalizeExercise } from './set-grid';

/**
 * Maps the draft's exercises to those to be sent; it must return a new list and leave the given
 * one alone.
 */
type ExerciseChange = (exercises: readonly Exercise[]) => readonly Exercise[];

/**
 * `plan` travels with the fields, so that a save goes to the plan that was loaded, which may not
 * be the one passed in.
 */
const formOf = (plan: Workout, exercises: readonly Exercise[]) => ({
  plan,
  name: plainText(plan.name),
  service_category_id: plan.service_category_id ?? '',
  exercises,
});

/** Edits a first-generation plan. A change of one exercise saves the whole plan, and closes the editor. */
@Component({
  selector: 'app-workout-edit-modal',
  imports: [
    Card,
    ExerciseImage,
    Field,
    Frame,
    IonButton,
    IonIcon,
    IonReorder,
    IonReorderGroup,
    ListRow,
    Order,
    PlanCategory,
    TextDirective,
  ],
  template: `
    @let form = draft.record();
    <app-frame title="Edit Workout" action="Save" addLabel="Add exercises" (add)="addExercises()" (confirm)="onSave()">
      <ion-button
        end
        aria-label="Sort"
        [color]="reorderDisabled() ? undefined : 'primary'"
        (click)="reorderDisabled.set(!reorderDisabled())"
      >
        <ion-icon slot="icon-only" name="swap-vertical-outline" aria-hidden="true" />
      </ion-button>
      <app-card>
        <app-field label="Workout name"><input [(text)]="form.name" /></app-field>
        <app-plan-category [(chosen)]="form.service_category_id" />
      </app-card>
      <ion-reorder-group class="card" [disabled]="reorderDisabled()" [(appOrder)]="form.exercises">
        @for (exercise of form.exercises; track exercise; let index = $index) {
          <app-list-row
            [title]="exercise.name"
            isButton
            [isChosen]="reorderDisabled() ? undefined : false"
            (open)="openActions(exercise, index)"
          >
            <app-exercise-image start [exercise]="exercise" />
            <ion-reorder end />
          </app-list-row>
        }
      </ion-reorder-group>
    </app-frame>
  `,
})
export class WorkoutEditModalComponent {
  /** With its exercises. */
  readonly workout = input.required<Workout>();
  readonly renew = input<RenewPlan>();
  readonly dialog = inject(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly workoutService = inject(WorkoutService);

  /**
   * `first` builds a form at once from the input, and `load` builds one from the server's
   * exercises.
   */
  protected readonly draft = injectDraft({
    first: () => formOf(this.workout(), this.workout().exercises),
    load: async () => {
      // Renewing has to come first, because the exercises are fetched by the id of the plan it
      // returns. Without `renew`, or when it returns nothing, the given plan is used.
      const plan = (await this.renew()?.(this.workout())) ?? this.workout();
      return formOf(
        plan,
        (await this.workoutService.getExercisesByWorkoutId(plan.id).then(toExercises)).map(normalizeExercise),
      );
    },
  });
  protected readonly reorderDisabled = signal(true);

  /**
   * Called without a change, it saves the draft as it stands. If the save gives nothing, the
   * editor stays open.
   */
  protected async onSave(change?: ExerciseChange): Promise<void> {
    if (await this.updateWorkout(change)) this.dialog.close();
  }

  protected async openActions(exercise: Exercise, place: number): Promise<void> {
    // Prepares a change for the exercise at this place: a list of one replaces it, an empty list
    // drops it.
    const exchange =
      (by: readonly Exercise[]): ExerciseChange =>
      (exercises) =>
        withExchanged(exercises, exercise, place, () => by);
    const action = await this.openMenu(exercise.name, [
      { key: 'view', label: 'View', icon: 'eye-outline' },
      ...EDIT_OR_REMOVE,
    ]);
    if (action === 'view') await this.dialogs.open(ExerciseDetailsModalComponent, { exercise });
    if (action === 'edit') {
      // Null from the exercise dialog means removal and so becomes an empty list. The outcome of
      // the save is returned, because that dialog closes only on success.
      const saveWorkout = (changed: Exercise | null) => this.updateWorkout(exchange(changed ? [changed] : []));
      // A result means that the whole plan has already been saved, name and category included, so
      // nothing is left to save here.
      if (await this.dialogs.open(ExerciseEditModalComponent, { exercise, saveWorkout })) this.dialog.close();
    }
    if (action === 'remove' && (await this.alert.confirm(REMOVE_EXERCISE))) await this.onSave(exchange([]));
  }

  /**
   * A cancelled choice changes nothing. Otherwise exercises deleted in the chooser are taken out
   * of the draft, as main exercises and as sub-exercises, before the chosen ones are added at the
   * end.
   */
  protected async addExercises(): Promise<void> {
    const chosen = await this.dialogs.open(ChooseExercisesModalComponent);
    if (!chosen) return;
    // The deleted ids are text, so the exercise's id is turned into text before it is compared.
    const stays = ({ id }: Exercise) => !chosen.deletedCustomExerciseIds.includes(String(id));
    const form = this.draft.record();
    const kept = form.exercises
      .filter(stays)
      .map((exercise) => exercise.with({ sub_exercises: exercise.sub_exercises?.filter(stays) ?? [] }));
    form.exercises = [...kept, ...chosen.exercises];
  }

  /** The change is made to the exercises as they are by the save, and only there: refused, it leaves no trace here. */
  private updateWorkout(change: ExerciseChange = (exercises) => exercises) {
    return this.draft.save({
      // What remains in `form` after taking out plan and exercises is the name and category; they
      // are laid over the loaded plan, whose other fields go back unchanged.
      send: ({ plan, exercises, ...form }) =>
        this.workoutService.updateWorkout(plan.with({ ...form, exercises: change(exercises) }), false),
      expect: 'success',
      done: 'Workout saved',
      ...SERVER_TEXT_OR_TRY_AGAIN,
    });
  }
}
