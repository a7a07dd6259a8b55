import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { OnsiteCheckInRecord } from '#core/models/clients/onsite-check-in-record';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { UserService } from '#session/data/user.service';

const formOf = (record: OnsiteCheckInRecord) => ({ ...record, typed: record.date?.replace(' ', 'T') ?? '' });

type Form = ReturnType<typeof formOf>;

/** The input leaves out seconds of 0. */
const dateOf = ({ typed }: Pick<Form, 'typed'>) => typed.replace('T', ' ').replace(/ \d\d:\d\d$/, '$&:00');

/** Records a visit by hand, or corrects its time. */
@Component({
  selector: 'app-onsite-check-in-record-form-component',
  imports: [Card, Field, Frame, TextDirective],
  template: `
    @let form = draft.record();
    <app-frame [title]="isEdit() ? 'Edit check-in record' : 'Add check-in record'" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Date" [isWrong]="marks.wrong().has('typed')">
          <input id="check-in-record-date" type="datetime-local" step="1" [(text)]="form.typed" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class OnsiteCheckInRecordFormComponent {
  /** Without an id it is a new one, of the present time. */
  readonly record = input.required<OnsiteCheckInRecord>();
  /** The list that shows it. */
  readonly records = input.required<ListState<OnsiteCheckInRecord>>();
  readonly dialog = inject(DialogRef);

  private readonly userService = inject(UserService);

  protected readonly isEdit = computed(() => isSet(this.record().id));
  protected readonly draft = injectDraft({
    first: () => formOf(this.record()),
    load: async () => formOf(this.isEdit() ? await this.records().renew(this.record()) : this.record()),
  });
  protected readonly marks = injectMarks<Form>([
    {
      field: 'typed',
      isBroken: (form) => !(parseDate(dateOf(form), DATE_TIME_PATTERN) <= businessNow()),
      message: 'Please enter a date and time that is not in the future',
    },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      once: !this.isEdit() && ['check-in', this.record().client_id],
      send: ({ typed, ...record }) => this.userService.saveOnsiteCheckInRecord({ ...record, date: dateOf({ typed }) }),
      expect: 'present',
      done: this.isEdit() ? 'Check-in record has been changed' : 'Check-in record has been added',
      refused: this.isEdit() ? 'Unable to edit check-in record' : 'Unable to add check-in record',
      stale: [this.records()],
      next: () => this.dialog.close(),
    });
  }
}
