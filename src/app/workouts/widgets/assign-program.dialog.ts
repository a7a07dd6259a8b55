/*
 * Assigns a training program to one or more clients from a chosen date and day on. The form object
 * collects clients, date and day; the template writes the last two and the client picker the
 * first. On confirming, the marks check the form, the assignment is built from it and sent, and
 * the dialog closes with isUpdate. Opened for a single client, the dialog fills that client in and
 * locks the row.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { live } from '#core/state/live';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks, required } from '#core/ui/form/rules';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../data/plan-labels';
import { ProgramService } from '../data/program.service';

/** Starts a program for one or more clients. */
@Component({
  selector: 'app-assign-new-program-modal',
  imports: [Card, DateControlComponent, Field, Frame, PlainPipe, TapRow],
  template: `
    <app-frame title="Assign New Program" action="Assign Program" (confirm)="assign()">
      <app-card>
        <app-field label="Program Name"><input disabled [value]="program().program_name | plain" /></app-field>
        <app-tap-row
          label="Clients"
          isRequired
          [value]="form.clientIds.length + ' clients selected'"
          [disabled]="!!clientId()"
          [isWrong]="marks.wrong().has('clientIds')"
          (open)="pickClients()"
        />
        <div class="side-by-side">
          <app-field label="Start Date" isRequired [isWrong]="marks.wrong().has('date')"
            ><app-date-control [(model)]="form.date"
          /></app-field>
          <app-field label="Start Day">
            <!-- Only the day is sent, so a choice under a later week goes back to the first. -->
            <select #list (change)="form.day = list.value; list.value = form.day">
              @for (week of weeks(); track week) {
                <option disabled value="">-- Week {{ week }}--</option>
                @for (day of DAYS; track day) {
                  <option [value]="day" [selected]="week === 1 && day === 1">Day {{ day }}</option>
                }
              }
            </select>
          </app-field>
        </div>
      </app-card>
    </app-frame>
  `,
})
export class AssignNewProgramModalComponent implements OnInit {
  readonly program = input.required<WorkoutProgram>();
  /** The only client, where the dialog is opened for one. */
  readonly clientId = input<string>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly pick = injectPickClients();
  private readonly programService = inject(ProgramService);
  private readonly run = injectRun();
  /**
   * The same seven days are listed under each week of the select.
   */
  protected readonly DAYS = [1, 2, 3, 4, 5, 6, 7];
  /**
   * A duration of 4, as number or text, gives weeks 1 to 4. A missing, zero or non-numeric one
   * falls back to a single week, so the select has days to offer in these cases too.
   */
  protected readonly weeks = computed(() =>
    Array.from({ length: Number(this.program().program_duration_weeks) || 1 }, (_, index) => index + 1),
  );
  /**
   * The day stays empty until the select is used, although the select already shows Day 1; assign
   * fills the gap.
   */
  protected readonly form = live({ clientIds: [] as readonly string[], date: '', day: '' });
  /**
   * Clients need a test of their own, because an empty array is truthy. The day is not checked, as
   * it has a default.
   */
  protected readonly marks = injectMarks<typeof this.form>([
    required('clientIds', ({ clientIds }) => !clientIds.length),
    required('date'),
  ]);

  /**
   * Inputs are not yet set in the constructor, so the given client is taken over here.
   */
  ngOnInit(): void {
    const id = this.clientId();
    if (id) this.form.clientIds = [id];
  }

  protected async pickClients(): Promise<void> {
    // A picker closed without an answer keeps the former choice. An empty array is an answer and
    // clears it, since ?? replaces only null and undefined.
    this.form.clientIds = (await this.pick.many(this.form.clientIds)) ?? this.form.clientIds;
  }

  protected async assign(): Promise<void> {
    // Marks the missing fields and stops before anything is built or sent.
    if (!this.marks.check(this.form)) return;
    // An untouched select sends the number 1. A chosen day is sent as the text of its option, such
    // as "3".
    const assignment = {
      program_start_date: this.form.date,
      program_id: this.program().program_id,
      program_assigned_clients: this.form.clientIds,
      program_start_day: this.form.day || 1,
    };
    // The key under once includes the clients, so the same program step for another set of clients
    // has another key.
    await this.run({
      once: ['assign program', this.form.clientIds],
      send: () => this.programService.setAssignClient(assignment),
      done: 'Program has been assigned',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      // Closing is handed to run and not placed after the wait, so that it depends on the outcome
      // of the request.
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
