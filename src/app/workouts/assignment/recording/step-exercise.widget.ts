/*
 * Shows one exercise as a card: a heading row that can unfold a video and a description, the
 * notes, and an editable table when there are sets. It keeps no state of its own. A tap on the row
 * and each changed set go out as events, and the owner answers with new inputs.
 */
import { Component, computed, input, output } from '@angular/core';
import { linkify } from '#core/format/links';
import { Exercise } from '#core/models/training/exercise';
import { ListRow } from '#core/ui/display/list-row';
import { MarkupPipe } from '#core/ui/display/markup.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { VideoPlayer } from '../../widgets/video-player.widget';
import { SetTable } from './set-table.widget';
import { Sets } from './workout-record';

/** One exercise of the step being recorded: how it is done, and its sets to fill in. */
@Component({
  selector: 'app-step-exercise',
  imports: [ListRow, MarkupPipe, RichHtml, SetTable, VideoPlayer],
  host: { class: 'card' },
  template: `
    <!-- With isChosen false the row has no chevron, as in a circuit. -->
    <app-list-row
      [title]="(letter() && letter() + ') ') + exercise().name"
      [isButton]="hasDetails()"
      [isChosen]="exercise().mode === 'circuit' ? false : undefined"
      [isExpanded]="isOpen()"
      [endIcon]="isOpen() ? 'chevron-up-outline' : 'chevron-down-outline'"
      (open)="toggled.emit()"
    />
    @if (exercise().notes; as notes) {
      <p [innerHTML]="linkify(notes) | markup"></p>
    }
    @if (hasDetails() && isOpen()) {
      <app-video-player [link]="details()?.qz_video_url" />
      @if (description(); as description) {
        <div class="text-soft" [appRichHtml]="description"></div>
      }
    }
    @if (exercise().exercise_sets?.length) {
      <app-set-table isEditable [sets]="exercise().exercise_sets!" (setsChange)="setsChange.emit($event)" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    p,
    div,
    app-set-table {
      margin: var(--space-2) var(--space-4);
    }
  `,
})
export class StepExercise {
  readonly exercise = input.required<Exercise>();
  /** Its record in the library. */
  readonly details = input<Exercise>();
  /**
   * With "A" the heading reads "A) Squat"; an empty letter leaves the prefix off.
   */
  readonly letter = input('');
  /**
   * A tap does not change this input: the owner has to flip it when toggled fires.
   */
  readonly isOpen = input(true);
  readonly toggled = output();
  readonly setsChange = output<Sets>();

  protected readonly linkify = linkify;
  /**
   * The exercise's own description goes before the library's; an empty one falls through to it.
   */
  protected readonly description = computed(() => this.exercise().description || this.details()?.description);
  /**
   * With neither a description nor a video there is nothing to unfold, so the row is not a button.
   */
  protected readonly hasDetails = computed(() => !!(this.description() || this.details()?.qz_video_url));
}
