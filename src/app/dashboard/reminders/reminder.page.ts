import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { EventService } from '#calendar/data/event.service';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Reminder } from '#core/models/calendar/dashboard';
import { injectDraft } from '#core/feedback/draft';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks, required, Rule } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

const RULES: readonly Rule<Pick<Reminder, 'date' | 'description'>>[] = [
  required('date'),
  required('description'),
  {
    field: 'date',
    isBroken: ({ date }) => date < formatDate(),
    message: 'Reminder date not be smalless than today',
  },
];

const formOf = (reminder?: Reminder) => ({
  ...reminder,
  date: toDay(reminder?.date) || formatDate(),
  description: reminder?.description ?? '',
});

/** Adds a reminder or edits one. */
@Component({
  selector: 'app-reminder',
  imports: [Card, DateControlComponent, Field, Frame, TextDirective],
  template: `
    @let form = draft.record();
    <app-frame
      [title]="reminder?.id ? 'Edit reminder' : 'Add reminder'"
      [back]="onBack"
      action="Save"
      (confirm)="onSave()"
    >
      <app-card>
        <app-field label="Reminder date" isRequired [isWrong]="marks.wrong().has('date')">
          <app-date-control controlId="reminder-form-date" [(model)]="form.date" />
        </app-field>
        <app-field label="Reminder" isRequired [isWrong]="marks.wrong().has('description')">
          <textarea
            id="reminder-form-description"
            rows="8"
            placeholder="Reminder text"
            [(text)]="form.description"
          ></textarea>
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class DashboardReminderPage {
  private readonly eventService = inject(EventService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);

  protected readonly reminder = injectHandOver('/dashboard-reminder').reminder;
  protected readonly draft = injectDraft({
    first: () => formOf(this.reminder),
    load: async () => formOf(await this.state.dashboardState.reminders.renew(this.reminder)),
  });
  protected readonly marks = injectMarks(RULES);

  protected readonly onBack = () => this.navParams.backTo('/tabs/dashboard/reminders');

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      once: !this.reminder?.id && ['reminder'],
      send: (form) => this.eventService.saveReminder(form),
      expect: 'success',
      busy: 'isLoading',
      done: `Reminder has been ${this.reminder?.id ? 'changed' : 'added'}`,
      stale: [this.state.dashboardState.reminders],
      next: this.onBack,
    });
  }
}

export const DashboardReminderPageModule: Routes = [{ path: '', component: DashboardReminderPage }];
