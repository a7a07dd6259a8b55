/*
 * Holds one text field in a live form and checks it against a single rule before it lets the
 * dialog close. The confirm event of the frame runs `save()`, the field shows the mark of that
 * rule, and the opener receives the string through the dialog reference.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

/** Asks for the name of a copy, and closes with it as typed. */
@Component({
  selector: 'app-workout-duplicate-modal',
  imports: [Card, Field, Frame, TextDirective],
  template: `
    <app-frame [title]="title()" [action]="action()" (confirm)="save()">
      <app-card>
        <app-field label="Name" isRequired [isWrong]="marks.wrong().has('name')"
          ><input [(text)]="form.name"
        /></app-field>
      </app-card>
    </app-frame>
  `,
})
export class WorkoutDuplicateModalComponent {
  readonly title = input.required<string>();
  readonly action = input('Save');
  /** The validation error for a blank name. */
  readonly missing = input('Enter a workout name');
  readonly dialog = inject<DialogRef<string>>(DialogRef);

  protected readonly form = live({ name: '' });
  protected readonly marks = injectMarks<{ name: string }>(() => [
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: this.missing() },
  ]);

  /**
   * The rule trims, the result does not: "   " is refused and the dialog stays open, while " Leg
   * day " passes and keeps its outer spaces.
   */
  protected save(): void {
    if (this.marks.check(this.form)) this.dialog.close(this.form.name);
  }
}
