import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { DialogRef } from '../../feedback/dialog.service';
import { Text } from '../../format/markup';
import { ToastService } from '../../feedback/toast.service';
import { toDay } from '../../format/day';
import { Card } from '../layout/card';
import { Frame } from '../layout/frame';
import { DateControlComponent } from './date-control';
import { Field } from './field';
import { NamePipe, PlainPipe } from '../display/name.pipe';

/** Asks for one day, and closes with it as "yyyy-MM-dd" once it is saved. A missing day only marks the field. */
@Component({
  selector: 'app-date-dialog',
  imports: [Card, DateControlComponent, Field, Frame, NamePipe, PlainPipe],
  template: `
    <app-frame [title]="title()" [action]="action()" (confirm)="confirm()">
      @if (note()) {
        <p class="notify" [innerHTML]="note() | name"></p>
      }
      <app-card>
        @if (subject(); as subject) {
          <app-field [label]="subject.label"><input disabled [value]="subject.name | plain" /></app-field>
        }
        <app-field [label]="label()" [isWrong]="isWrong()"><app-date-control [(model)]="day" /></app-field>
      </app-card>
    </app-frame>
  `,
})
export class DateDialog {
  readonly title = input.required<string>();
  readonly label = input('Date');
  readonly action = input('Save');
  /** The day to start with. */
  readonly date = input<string | null>();
  readonly note = input<Text>();
  /** What the day is for, in a row above it: "Workout name", "Leg day". */
  readonly subject = input<{ readonly label: string; readonly name: string }>();
  /** Gives the validation error for a day that is not allowed, an empty one included. */
  readonly validate = input<(day: string) => Text | false | undefined>();
  /** Sends the day, usually with `run`. The dialog stays open after a falsy result. */
  readonly save = input<(day: string) => unknown>(() => true);
  readonly dialog = inject<DialogRef<string>>(DialogRef);

  private readonly toast = inject(ToastService);
  protected readonly day = linkedSignal(() => toDay(this.date()));
  protected readonly isWrong = signal(false);

  protected async confirm(): Promise<void> {
    const day = this.day();
    const error = this.validate()?.(day);
    this.isWrong.set(!day || !!error);
    if (error) this.toast.danger(error);
    else if (day && (await this.save()(day))) this.dialog.close(day);
  }
}
