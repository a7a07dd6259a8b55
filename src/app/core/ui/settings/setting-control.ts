/*
 * Draws the control that fits one row's kind and emits what the user enters, without touching the
 * record itself. The row's value and its option ids become strings for display, and for a select
 * the chosen string is mapped back to the option's own id before it goes out. The other kinds emit
 * what their control hands over, unchanged. A kind without a case of its own, such as `text` or
 * `time`, gets a plain input, or a text area when `lines` is above 1.
 */
import { Component, computed, input, output } from '@angular/core';
import { Choice } from '../form/choice';
import { DateControlComponent } from '../form/date-control';
import { NumberControlComponent } from '../form/number-control';
import { TextAreaContentHeightDirective } from '../form/text-area-content-height.directive';
import { TextDirective } from '../form/text.directive';
import { RichEditor } from '../rich-text/rich-editor';
import { ShownRow } from './cards';

/** The control inside the field of a row. */
@Component({
  selector: 'app-setting-control',
  imports: [
    Choice,
    DateControlComponent,
    NumberControlComponent,
    RichEditor,
    TextAreaContentHeightDirective,
    TextDirective,
  ],
  template: `
    @let row = shown().row;
    @let isOff = shown().isOff;
    @switch (row.kind) {
      @case ('select') {
        <app-choice [options]="choices()" [chosen]="text()" [disabled]="isOff" (chosenChange)="choose($event)" />
      }
      @case ('number') {
        <app-number-control
          fullWidth
          [model]="text()"
          [placeholder]="row.placeholder ?? '0'"
          [prefix]="row.prefix ?? ''"
          [suffix]="row.unit ?? ''"
          [decimal]="row.decimal"
          [min]="row.min"
          [max]="row.max"
          [disabled]="isOff"
          (modelChange)="changed.emit($event)"
        />
      }
      @case ('date') {
        <app-date-control [model]="text()" [disabled]="isOff" (modelChange)="changed.emit($event)" />
      }
      @case ('rich') {
        <app-rich-editor
          toolbar="simple"
          [text]="text()"
          [placeholder]="row.placeholder ?? 'Enter Text'"
          [disabled]="isOff"
          (textChange)="changed.emit($event)"
        />
      }
      @default {
        @if ((row.lines ?? 1) > 1) {
          <textarea
            appTextAreaContentHeight
            [text]="text()"
            [rows]="row.lines"
            [placeholder]="row.placeholder ?? ''"
            [attr.maxlength]="row.maxLength"
            [disabled]="isOff"
            (textChange)="changed.emit($event)"
          ></textarea>
        } @else {
          @if (row.prefix) {
            <span class="prefix text-soft">{{ row.prefix }}</span>
          }
          <input
            [type]="row.kind === 'time' ? 'time' : (row.type ?? 'text')"
            [text]="text()"
            [placeholder]="row.placeholder ?? ''"
            [attr.maxlength]="row.maxLength"
            [disabled]="isOff"
            (textChange)="changed.emit($event)"
          />
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }

    :host:has(> .prefix) {
      grid-template-columns: auto minmax(0, 1fr);
      gap: var(--space-2);
      align-items: center;
    }
  `,
})
export class SettingControl<T> {
  readonly shown = input.required<ShownRow<T>>();
  /**
   * Untyped because the value's type depends on the row: a select emits an option id, while a text
   * input emits what was typed.
   */
  readonly changed = output<unknown>();

  /**
   * A row without options gives an empty list, so the lookups below need no check for it.
   */
  private readonly options = computed(() => this.shown().row.options ?? []);
  /**
   * Null and undefined become an empty text, while 0 and false are kept as "0" and "false", which
   * a test for truthiness would lose.
   */
  protected readonly text = computed(() => String(this.shown().value ?? ''));
  /**
   * The ids are turned into strings the same way as `text`, so a record value of 3 matches the
   * option with id 3 as "3".
   */
  protected readonly choices = computed(() => this.options().map(({ id, name }) => ({ id: String(id), name })));

  protected choose(chosen: string): void {
    // Compares as strings but emits the original id: choosing "3" gives the number 3 if that is
    // the option's id. Where two ids read the same, the first one wins, and a string that matches
    // no option emits undefined.
    this.changed.emit(this.options().find(({ id }) => String(id) === chosen)?.id);
  }
}
