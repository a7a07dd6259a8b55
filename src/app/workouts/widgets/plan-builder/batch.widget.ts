import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { withChanged } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { TextDirective } from '#core/ui/form/text.directive';
import { batchColor } from '../../data/plan-labels';
import { SelectionExerciseByCategoryComponent } from './browse-exercises.dialog';
import { addMember, addSet, entryLabel, moveDown, PlanBatch, PlanEntry } from './plan-form';
import { BuilderSets } from './builder-sets.widget';

/** One card of the builder: an exercise, a superset or a circuit. */
@Component({
  selector: 'app-builder-batch',
  imports: [BuilderSets, IonButton, IonIcon, IonReorder, TextDirective],
  host: { class: 'card', '[style.border-inline-start-color]': 'color()' },
  templateUrl: './batch.widget.html',
  styles: `
    :host {
      display: block;
      border-inline-start: 5px solid;
    }

    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-2);
      padding: 0 var(--space-4) var(--space-2) var(--space-3);
    }

    section + section {
      border-top: 1px solid var(--line);
    }

    .line {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: var(--touch);
    }

    .additions {
      flex-wrap: wrap;

      ion-button {
        --padding-start: var(--space-1);
        --padding-end: var(--space-1);
        margin: 0;
      }
    }

    ion-reorder {
      padding: var(--space-2) var(--space-1);
    }

    b {
      flex: 1;
    }
  `,
})
export class BuilderBatch {
  readonly batch = input.required<PlanBatch>();
  /** No output: while a dialog is open the plan may load again, and leave this component without its batch. */
  readonly put = input.required<(batch: PlanBatch, change: (current: PlanBatch) => PlanBatch) => void>();
  /** From 0. */
  readonly position = input.required<number>();
  readonly hasSiblings = input(false);
  /** A save was tried: missing names are marked. */
  readonly isChecked = input(false);
  readonly remove = output();

  private readonly dialogs = inject(DialogService);
  protected readonly CIRCUIT_HINT =
    'Instructions\nExercise 1 - 10px Push Up\nExercise 2 - 10px Squats\nExercise 3 - 500m Run';
  protected readonly color = computed(() => batchColor(this.position()));
  protected readonly labelOf = entryLabel;

  protected readonly changeToSuperSet = () => this.change(addMember);
  protected readonly onAddExerciseSet = (entry: PlanEntry) => this.patch(entry, addSet(entry));
  protected readonly onUpSuperSet = (index: number) => this.onDownSuperSet(index - 1);
  protected readonly onDownSuperSet = (index: number) => this.change((batch) => moveDown(batch, index));

  protected patch(entry: PlanEntry, changes: Partial<PlanEntry>): void {
    this.change((batch) => ({
      ...batch,
      entries: withChanged(batch.entries, entry, (current) => ({ ...current, ...changes })),
    }));
  }

  /** Deleting the first exercise of a superset deletes the superset. */
  protected onDeleteExercise(index: number): void {
    if (index) this.change((batch) => ({ ...batch, entries: batch.entries.toSpliced(index, 1) }));
    else this.remove.emit();
  }

  protected async openSelectionExercise(entry: PlanEntry): Promise<void> {
    const picked = await this.dialogs.open(SelectionExerciseByCategoryComponent);
    if (picked) this.patch(entry, { name: plainText(picked.exercise.name), exercise_id: picked.exercise.id });
  }

  private change(change: (batch: PlanBatch) => PlanBatch): void {
    this.put()(this.batch(), change);
  }
}
