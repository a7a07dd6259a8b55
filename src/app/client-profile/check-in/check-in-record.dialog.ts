import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { OnsiteCheckInRecord } from '#core/models/clients/onsite-check-in-record';
import { LoadedState } from '#core/state/loaded-state';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { UserService } from '#session/data/user.service';

/** Records a visit by hand, or corrects its time. */
@Component({
  selector: 'app-onsite-check-in-record-form-component',
  imports: [Card, Field, Frame, TextDirective],
  template: `
    <app-frame [title]="isEdit() ? 'Edit check-in record' : 'Add check-in record'" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Date" [isWrong]="marks.wrong().has('date')">
          <input id="check-in-record-date" type="datetime-local" step="1" [(text)]="typed" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class OnsiteCheckInRecordFormComponent {
  /** A new one comes with the present time. */
  readonly record = input.required<OnsiteCheckInRecord>();
  /** The list that shows it. */
  readonly records = input.required<LoadedState>();
  readonly dialog = inject(DialogRef);

  private readonly run = injectRun();
  private readonly userService = inject(UserService);

  protected readonly isEdit = computed(() => isSet(this.record().id));
  protected readonly typed = linkedSignal(() => this.record().date.replace(' ', 'T'));
  /** The input leaves out seconds of 0. */
  private readonly edited = computed(() => ({
    ...this.record(),
    date: this.typed()
      .replace('T', ' ')
      .replace(/ \d\d:\d\d$/, '$&:00'),
  }));
  protected readonly marks = injectMarks<OnsiteCheckInRecord>([
    {
      field: 'date',
      isBroken: ({ date }) => {
        const latest = this.isEdit() ? businessNow() : parseDate(this.record().date, DATE_TIME_PATTERN);
        return !(parseDate(date, DATE_TIME_PATTERN) <= latest);
      },
      message: 'Please enter a date and time that is not in the future',
    },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.edited)) return;
    void this.run({
      once: !this.isEdit() && ['check-in', this.record().client_id],
      send: () => this.userService.saveOnsiteCheckInRecord(this.edited()),
      expect: 'present',
      done: this.isEdit() ? 'Check-in record has been changed' : 'Check-in record has been added',
      refused: this.isEdit() ? 'Unable to edit check-in record' : 'Unable to add check-in record',
      stale: [this.records()],
      next: () => this.dialog.close(),
    });
  }
}
