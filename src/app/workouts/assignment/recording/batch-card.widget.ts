/*
 * Draws the exercises of a batch as one card and reports taps and corrections to its parent. The
 * mode decides what can be done: a plan folds its sets away, a record only shows them, and editing
 * makes the set table writable. Details can be opened for each exercise with an id in a plan, but
 * only for the first one while editing. If a set of completed ids is given, even an empty one,
 * every exercise is marked as completed or missed; without it there are no marks.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { linkify } from '#core/format/links';
import { Exercise } from '#core/models/training/exercise';
import { MarkupPipe } from '#core/ui/display/markup.pipe';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { batchColor } from '../../data/plan-labels';
import { SetTable } from './set-table.widget';
import { Batch, Sets, supersetLetter } from './workout-record';

/** One batch of a second-generation plan, with its values to read or to correct. */
@Component({
  selector: 'app-batch-card',
  imports: [IonIcon, MarkupPipe, NamePipe, PlainPipe, SetTable],
  host: { class: 'card', '[style.border-left-color]': 'batchColor(index())' },
  template: `
    @for (exercise of batch().exercises; track $index) {
      @let sets = exercise.exercise_sets ?? [];
      @let count = sets.length + (sets.length === 1 ? ' set' : ' sets');
      <header>
        <span class="text-soft">{{ labelOf(exercise) }}</span>
        <h3 [innerHTML]="exercise.name | name"></h3>
        @if (exercise.exercise_id && (mode() === 'plan' || (mode() === 'edit' && $first))) {
          <button
            type="button"
            class="icon-button"
            [attr.aria-label]="'Details of ' + (exercise.name | plain)"
            (click)="details.emit(exercise)"
          >
            <ion-icon name="videocam-outline" aria-hidden="true" />
          </button>
        }
        @if (doneIds(); as ids) {
          @let isDone = ids.has('' + exercise.qz_exercise_record_id);
          <span role="img" [attr.aria-label]="isDone ? 'Completed' : 'Missed'">
            <ion-icon
              [name]="isDone ? 'checkmark-circle-outline' : 'close-circle-outline'"
              [color]="isDone ? 'success' : 'danger'"
              aria-hidden="true"
            />
          </span>
        }
      </header>
      @if (exercise.notes) {
        <p class="text-soft" [innerHTML]="(mode() === 'plan' ? linkify(exercise.notes) : exercise.notes) | markup"></p>
      }
      @if (sets.length && mode() === 'plan') {
        <details>
          <summary>{{ count }}</summary>
          <app-set-table [sets]="sets" />
        </details>
      } @else if (sets.length) {
        <p class="text-small">{{ count }}</p>
        <app-set-table
          isPlain
          [isEditable]="mode() === 'edit'"
          [sets]="sets"
          (setsChange)="changed.emit({ exercise, sets: $event })"
        />
      }
    }
    @if (batch().note; as note) {
      <p><b>Notes:</b>&ngsp;<span [innerHTML]="linkify(note) | markup"></span></p>
    }
  `,
  styleUrl: './batch-card.scss',
})
export class BatchCard {
  /**
   * Read only here. Corrected values leave through an output, and the parent has to pass in a
   * changed batch.
   */
  readonly batch = input.required<Batch>();
  /** Its place among the batches, which gives the colour. */
  readonly index = input.required<number>();
  /** `plan` folds the sets away; `record` and `edit` show a history entry's values as they are stored. */
  readonly mode = input<'plan' | 'record' | 'edit'>('plan');
  /** The completed exercises of a recorded workout. */
  readonly doneIds = input<ReadonlySet<string>>();
  readonly details = output<Exercise>();
  /**
   * Carries the exercise along with its sets, because a card can hold several exercises and the
   * sets alone would not tell which one changed.
   */
  readonly changed = output<{ readonly exercise: Exercise; readonly sets: Sets }>();

  /**
   * A template reaches only members of its class, so the imported functions are made available as
   * fields.
   */
  protected readonly batchColor = batchColor;
  protected readonly linkify = linkify;

  /**
   * Batch 3 with the letter a gives "3 .a)". Where the helper finds no letter, the label is just
   * "3".
   */
  protected labelOf(exercise: Exercise): string {
    const letter = supersetLetter(this.batch(), exercise);
    return letter ? `${this.batch().id} .${letter})` : String(this.batch().id);
  }
}
