import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { isSameId } from '#core/data/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { Exercise } from '#core/models/training/exercise';
import { Workout } from '#core/models/training/workout';
import { ListRow } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { Order } from '#core/ui/lists/order.directive';
import { PlanCategory } from '../../widgets/plan-category.widget';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../../data/plan-labels';
import { legacyPlanBody } from '../../data/plan-requests';
import { WorkoutService } from '../../data/workout.service';
import { ExerciseImage } from '../../widgets/exercise/exercise-image.widget';
import { ExerciseDetailsModalComponent } from '../../widgets/exercise/legacy-exercise.dialog';
import { ChooseExercisesModalComponent } from './choose-exercises.dialog';
import { ExerciseEditModalComponent, REMOVE_EXERCISE } from './exercise-edit.dialog';

const contentOf = (plan: Workout) => JSON.stringify(legacyPlanBody(plan, false));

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
    <app-frame
      title="Edit Workout"
      action="Save"
      addLabel="Add exercises"
      [back]="onBack"
      (add)="addExercises()"
      (confirm)="onSave()"
    >
      <ion-button
        end
        aria-label="Sort"
        [color]="reorderDisabled() ? undefined : 'primary'"
        (click)="reorderDisabled.set(!reorderDisabled())"
      >
        <ion-icon slot="icon-only" name="swap-vertical-outline" aria-hidden="true" />
      </ion-button>
      <app-card>
        <app-field label="Workout name"><input [(text)]="name" /></app-field>
        <app-plan-category [(chosen)]="categoryId" />
      </app-card>
      <ion-reorder-group class="card" [disabled]="reorderDisabled()" [(appOrder)]="exercises">
        @for (exercise of exercises(); track exercise; let index = $index) {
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
  readonly workout = input.required<Workout>();
  readonly dialog =
    inject<DialogRef<{ readonly workoutEdited: Workout; readonly hasDeletedCustomExercise: boolean }>>(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);

  protected readonly name = linkedSignal(() => plainText(this.workout().name));
  protected readonly categoryId = linkedSignal(() => this.workout().service_category_id ?? '');
  /** One exercise may stand in a plan twice, so rows go by position. */
  protected readonly exercises = linkedSignal<readonly Exercise[]>(() =>
    (this.workout().exercises ?? []).map((record) => new Exercise(record)),
  );
  protected readonly reorderDisabled = signal(true);
  private readonly hasDeletedCustomExercise = signal(false);

  private readonly saved = linkedSignal(() => this.workout().with({ name: plainText(this.workout().name) }));
  private readonly mayLeave = injectMayLeave(
    () => contentOf(this.planWith(this.exercises())) !== contentOf(this.saved()),
  );

  protected readonly onBack = async () => (await this.mayLeave()) && this.onDismiss();
  private readonly onDismiss = () =>
    this.dialog.close({
      workoutEdited: this.planWith(this.exercises()),
      hasDeletedCustomExercise: this.hasDeletedCustomExercise(),
    });

  protected async onSave(exercises = this.exercises()): Promise<void> {
    if (await this.updateWorkout(exercises)) this.onDismiss();
  }

  protected async openActions(exercise: Exercise, index: number): Promise<void> {
    const action = await this.openMenu(exercise.name, [
      { key: 'view', label: 'View', icon: 'eye-outline' },
      ...EDIT_OR_REMOVE,
    ]);
    if (action === 'view') await this.onView(exercise);
    if (action === 'edit') await this.onEdit(exercise, index);
    if (action === 'remove' && (await this.alert.confirm(REMOVE_EXERCISE))) {
      await this.onSave(this.exercises().toSpliced(index, 1));
    }
  }

  protected async addExercises(): Promise<void> {
    const chosen = await this.dialogs.open(ChooseExercisesModalComponent);
    if (!chosen) return;
    const stays = ({ id }: Exercise) => !chosen.deletedCustomExerciseIds.includes(String(id));
    const kept = this.exercises()
      .filter(stays)
      .map((exercise) => exercise.with({ sub_exercises: exercise.sub_exercises?.filter(stays) ?? [] }));
    this.exercises.set([...kept, ...chosen.exercises]);
    if (chosen.deletedCustomExerciseIds.length) this.hasDeletedCustomExercise.set(true);
  }

  private async onView(exercise: Exercise): Promise<void> {
    const result = await this.dialogs.open(ExerciseDetailsModalComponent, { exercise });
    if (!result) return;
    // Not the whole record: another row of the same exercise has sets of its own.
    const { id, details, video_link } = result.exerciseChanged;
    this.exercises.update((all) => all.map((one) => (isSameId(one.id, id) ? one.with({ details, video_link }) : one)));
  }

  private async onEdit(exercise: Exercise, index: number): Promise<void> {
    const saveWorkout = (changed: Exercise | null) =>
      this.updateWorkout(changed ? this.exercises().with(index, changed) : this.exercises().toSpliced(index, 1));
    if (await this.dialogs.open(ExerciseEditModalComponent, { exercise, saveWorkout })) this.onDismiss();
  }

  private updateWorkout(exercises: readonly Exercise[]) {
    return this.run({
      send: () => this.workoutService.updateWorkout(this.planWith(exercises), false),
      expect: 'success',
      done: 'Workout saved',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      then: () => {
        this.exercises.set(exercises);
        this.saved.set(this.planWith(exercises));
      },
    });
  }

  private planWith(exercises: readonly Exercise[]): Workout {
    return this.workout().with({ name: this.name(), service_category_id: this.categoryId(), exercises });
  }
}
