/*
 * Renders one question by its type and writes what is entered straight into the record. `answer`
 * picks the record that the whole template works on, and `entry` turns its `userData` into the
 * text that the fields, the date control and the row count use. Choices go another way: radio
 * buttons and the drop-down list set `answers`, and checkboxes set `selected` on their option.
 * Nothing is emitted, so the owner reads the answer from the object it passed in. Number fields
 * are the exception in how they are refreshed: they get their text when the record changes and
 * when they are left, not while they are typed in.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, untracked } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { FormQuestion } from '../../models/forms/form-question';
import { openQuestion } from '../../rules/questions';
import { DateControlComponent } from './date-control';
import { readNumber } from './number-rules';
import { OnlyNumberDirective } from './only-number.directive';
import { Hint } from '../display/hint.directive';
import { NamePipe } from '../display/name.pipe';
import { RichHtml } from '../display/rich-html.directive';

/**
 * A fixed estimate, not a measurement of the field: `rows` uses it to guess where a long line
 * wraps.
 */
const LETTERS_IN_A_LINE = 36;
/**
 * A longer text scrolls inside its field, since the styles don't let the user resize it.
 */
const MAX_LINES = 12;

/**
 * Shared by all questions on the page and never reset, so that no two of them get the same name.
 */
let count = 0;

/**
 * One question of a client form. To take an answer it needs a record made by `openQuestion`, and writes into it:
 * `<question [question]="question" [isDisabled]="false" />`. Otherwise it shows the answer that any record holds.
 */
@Component({
  selector: 'question',
  imports: [DateControlComponent, Hint, IonIcon, NamePipe, NgTemplateOutlet, OnlyNumberDirective, RichHtml],
  host: { '[attr.data-type]': 'answer().type' },
  template: `
    <ng-template #title>
      <span class="title label">
        <span [appRichHtml]="answer().label"></span>
        @if (answer().required) {
          <i class="required" aria-hidden="true">&nbsp;*</i>
        }
      </span>
    </ng-template>

    <fieldset [disabled]="isDisabled()">
      @switch (answer().type) {
        @case ('checkbox')
        @case ('checkbox-group')
        @case ('radio-group') {
          @if (answer().type !== 'checkbox') {
            <legend><ng-container *ngTemplateOutlet="title" /></legend>
          }
          @for (option of answer().values; track $index) {
            <label class="option">
              @if (answer().type === 'radio-group') {
                <input
                  type="radio"
                  [name]="name"
                  [checked]="option.value === answer().answers"
                  (change)="answer().answers = option.value"
                />
              } @else {
                <input #box type="checkbox" [checked]="option.selected" (change)="option.selected = box.checked" />
              }
              @if (answer().type === 'checkbox') {
                <ng-container *ngTemplateOutlet="title" />
              } @else {
                <span [appRichHtml]="option.label"></span>
              }
            </label>
          }
        }
        @default {
          <label>
            <ng-container *ngTemplateOutlet="title" />
            @switch (answer().type) {
              @case ('text')
              @case ('textarea') {
                <textarea
                  #text
                  class="control"
                  [rows]="rows()"
                  [attr.aria-required]="!!answer().required"
                  [placeholder]="answer().placeholder ?? ''"
                  [value]="entry()"
                  (input)="answer().userData = text.value"
                ></textarea>
              }
              @case ('number') {
                <input
                  #number
                  class="control"
                  appOnlyNumber
                  allowInputDecimal
                  allowComma
                  allowMinus
                  [attr.aria-required]="!!answer().required"
                  inputmode="decimal"
                  [placeholder]="answer().placeholder ?? ''"
                  [value]="given()"
                  (input)="answer().userData = readNumber(number.value)"
                  (blur)="number.value = entry()"
                />
              }
              @case ('date') {
                <app-date-control
                  [controlId]="'question-date-' + index()"
                  [disabled]="isDisabled()"
                  [model]="entry()"
                  (modelChange)="answer().userData = $event"
                />
              }
              @case ('select') {
                <select
                  #choice
                  class="control"
                  [attr.aria-required]="!!answer().required"
                  (change)="answer().answers = choice.value"
                >
                  <option value="" disabled [hidden]="!prompt()" [selected]="!answer().answers">{{ prompt() }}</option>
                  @for (option of answer().values; track $index) {
                    <option
                      [value]="option.value"
                      [selected]="option.value === answer().answers"
                      [innerHTML]="option.label | name"
                    ></option>
                  }
                </select>
              }
            }
          </label>
        }
      }
    </fieldset>
    @if (answer().description || answer().helpText; as hint) {
      <button type="button" aria-label="About this question" [appHint]="hint">
        <ion-icon name="information-circle-outline" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }

    fieldset {
      min-width: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }

    legend {
      width: 100%;
      padding: 0;
    }

    label {
      display: grid;
      gap: var(--space-1);
    }

    .title {
      overflow-wrap: anywhere;
    }

    /* Beside a tick, and as a paragraph, it is running text. */
    .option .title,
    :host([data-type='paragraph']) .title {
      font-size: inherit;
      font-weight: 400;
    }

    .option .title,
    :host([data-type='header']) .title {
      color: inherit;
    }

    :host:has(button) .title {
      padding-right: 32px;
    }

    textarea {
      resize: none;
    }

    .option {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
    }

    :host([data-type='header']) .title {
      font-size: var(--text-l);
      font-weight: 600;
    }

    button {
      position: absolute;
      top: -12px;
      right: -12px;
      display: grid;
      place-items: center;
      width: var(--touch);
      height: var(--touch);
      padding: 0;
      color: var(--ink-soft);
      font-size: 20px;
      background: none;
    }
  `,
})
export class QuestionComponent {
  /**
   * While answers are taken, the template assigns to the properties of this object. The computed
   * values below notice that only if the record signals its changes, which a plain object doesn't
   * do.
   */
  readonly question = input.required<FormQuestion>();
  /**
   * Read-only by default: a form that takes answers has to pass false.
   */
  readonly isDisabled = input(true);
  /** Its place in the form. */
  readonly index = input<number>();

  /**
   * A template reaches only the members of its class, so the imported function is made one.
   */
  protected readonly readNumber = readNumber;
  /**
   * Groups the radio buttons of this question, as "question-1", "question-2" and so on. With a
   * shared name, a choice in one question would clear the choice in another.
   */
  protected readonly name = `question-${++count}`;
  /**
   * When enabled it has to be the very object that was passed in, or the answers would not reach
   * the owner. When disabled, a record as it was stored is opened first, so that its `userData`
   * can be shown.
   */
  protected readonly answer = computed(() => (this.isDisabled() ? openQuestion(this.question()) : this.question()));
  /**
   * `??` and not `||`, so that an answer of 0 is shown as "0". A missing answer becomes an empty
   * text.
   */
  protected readonly entry = computed(() => String(this.answer().userData ?? ''));
  /** A number is not written back while it is typed: the caret would jump, and "1.50" end as "501". */
  protected readonly given = computed(() => {
    // Read for its dependency alone: another record has to put its own number into the field.
    this.answer();
    // Reading `entry` untracked keeps a keystroke from changing this value. After typing, the
    // field is brought in line by the blur handler in the template, which reads `entry` directly.
    return untracked(this.entry);
  });
  /**
   * The height of a text field, which grows with its text. It is worked out again after each
   * keystroke, because `entry` follows `userData`.
   */
  protected readonly rows = computed(() => {
    const lines = this.entry().split('\n');
    // The added 1 gives an empty line a row of its own and starts a new row once a line is full:
    // 35 letters need 36 / 36 = 1 row, 36 letters need 2. A line of 80 letters followed by an
    // empty one needs 3 + 1 = 4.
    const needed = lines.reduce((rows, line) => rows + Math.ceil((line.length + 1) / LETTERS_IN_A_LINE), 0);
    // An empty text needs 1 row, which a "textarea" question raises to 3. Twenty rows are cut to
    // 12 for both kinds.
    return Math.min(Math.max(needed, this.answer().type === 'textarea' ? 3 : 1), MAX_LINES);
  });
  /** The first entry of a drop-down list, which can't be chosen. */
  protected readonly prompt = computed(() => {
    // A question without `values` counts as one without options.
    const { placeholder, values = [] } = this.answer();
    // A placeholder wins even when an option is preset; an empty one counts as none. With an empty
    // result the template hides the entry but keeps it selected while there is no answer, so that
    // the list doesn't open on its first real option as if that had been chosen.
    return placeholder || (values.some(({ selected }) => selected) ? 'Select option' : '');
  });
}
