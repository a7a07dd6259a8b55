/*
 * Draws and saves the schedule shared by workout and nutrition assignments. The caller owns the
 * form object and supplies the first row, the e-mail block and the function that sends. The fields
 * here edit that object in place, and its kind selects the texts and whether the start date is
 * shown as required. Saving checks the form, turns it into a rule, passes the rule to the caller's
 * function and closes the dialog through the shared run helper.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { AppConstants } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ApiReply } from '#core/models/api-reply';
import { Letter } from '#core/format/letter';
import {
  END_DATE_TYPES,
  hasFrequency,
  LONG_WEEKDAYS,
  MONTH_DAYS,
  REPEAT_TYPES,
  WEEKDAYS,
} from '#core/models/payments/repeat';
import { LetterPipe } from '#core/ui/display/letter.pipe';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { OptionTiles } from '#core/ui/form/option-tiles';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { RepeatRule, TrainingRecurrenceForm } from '../data/training-recurrence';

const REQUIRED = 'Please enter all required fields';

/**
 * The screen on which a workout or nutrition plan is assigned. Its content is the first row, which chooses the plan or
 * the clients; what carries `email` stands under the e-mail switch. The dialog closes with `isUpdate` once it is saved.
 */
@Component({
  selector: 'app-assignment-form',
  imports: [Card, Choice, DateControlComponent, Field, Frame, LetterPipe, NumberControlComponent, OptionTiles, Switch],
  host: { class: 'ion-page', '[attr.title]': 'null' },
  template: `
    @let rule = form();
    <app-frame [title]="title()" action="Save" (confirm)="save()">
      <app-card>
        <ng-content />
        <app-field
          label="Start date"
          [isRequired]="rule.kind === 'nutrition'"
          [isWrong]="isStartMarked() && marks.wrong().has('startDate')"
        >
          <app-date-control [model]="rule.startDate" (modelChange)="rule.setStartDate($event)" />
        </app-field>
        <app-switch
          label="Repeat"
          [disabled]="rule.isUnscheduled"
          [checked]="rule.isRepeating"
          (checkedChange)="rule.repeat = $event"
        />
      </app-card>
      @if (rule.isRepeating) {
        <app-card>
          <app-field label="Repeat type">
            <app-choice
              [options]="REPEAT_TYPES"
              [chosen]="rule.repeat_type"
              (chosenChange)="rule.setRepeatType($any($event))"
            />
          </app-field>
          @if (rule.hasWeekdays) {
            <app-option-tiles
              label="Repeat on"
              [isWeek]="hasShortDays()"
              isMany
              [tiles]="weekdays()"
              [chosen]="rule.repeatDays"
              (toggled)="rule.setWeekday($event.id, $event.isOn)"
            />
          } @else if (rule.repeat_type === 'monthly') {
            <app-field label="Repeat on">
              <app-choice
                [options]="MONTH_DAYS"
                [chosen]="'' + rule.repeat_on"
                (chosenChange)="rule.repeat_on = +$event"
              />
            </app-field>
          }
          <div class="side-by-side">
            <app-field [label]="untilLabel()">
              <app-choice
                [options]="END_DATE_TYPES"
                [chosen]="rule.repeat_end_type"
                (chosenChange)="rule.setEndType($event)"
              />
            </app-field>
            <app-field label="Until date" [isWrong]="marks.wrong().has('repeatEnd')">
              <app-date-control
                [disabled]="rule.isEndless"
                [model]="rule.repeatEnd"
                (modelChange)="rule.setUntilDate($event)"
              />
            </app-field>
          </div>
          @if (hasFrequency(rule.repeat_type)) {
            <app-field label="Frequency">
              <app-number-control
                fullWidth
                prefix="Every  "
                [suffix]="(rule.repeat_type | letter: Letter.REMOVE_SUFFIX_LY) + '(s)'"
                [min]="1"
                [max]="999999"
                [model]="rule.frequency"
                (modelChange)="rule.frequency = $event ?? 1"
              />
            </app-field>
          }
        </app-card>
      }
      <app-card><app-switch [label]="TEXTS[rule.kind].email" [(checked)]="rule.email_training_assigns" /></app-card>
      <ng-content select="[email]" />
    </app-frame>
  `,
})
export class AssignmentForm {
  /**
   * A caller may write this as a plain attribute, which would stay on the host element as a
   * browser tooltip; the null binding in host takes it off.
   */
  readonly title = input.required<string>();
  /**
   * Changed in place, not copied. Dates, repeat type, end type and weekdays go through its
   * methods, while the repeat switch, day of month and frequency are assigned directly. An emptied
   * frequency becomes 1.
   */
  readonly form = input.required<TrainingRecurrenceForm>();
  /**
   * Used here only for the key of the request; putting the clients into the request is up to the
   * send function.
   */
  readonly clientIds = input.required<readonly string[]>();
  /** Whether the first row holds a plan or a client. */
  readonly hasChoice = input.required<boolean>();
  /** Adds plan and clients to the rule, and sends it. */
  readonly send = input.required<(rule: RepeatRule) => Promise<ApiReply | undefined>>();
  readonly untilLabel = input('Repeat until');
  /**
   * Switches both the tiles' week layout and the list of days they show.
   */
  readonly hasShortDays = input(false, { transform: booleanAttribute });
  /**
   * When false, the start field shows no mark, but a missing start still stops the saving.
   */
  readonly isStartMarked = input(true);

  /**
   * This component closes the surrounding dialog itself, so a caller does not have to react to a
   * successful save.
   */
  private readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);
  private readonly run = injectRun();
  /**
   * The choice of plan or clients is not part of the form, so its mark is filed under kind and its
   * test reads the input. The other tests ask the form itself, which knows whether start, end or
   * weekday is needed at all. Weekdays have a message of their own.
   */
  protected readonly marks = injectMarks<TrainingRecurrenceForm>([
    { field: 'kind', isBroken: () => !this.hasChoice(), message: REQUIRED },
    { field: 'startDate', isBroken: (form) => form.lacksStart, message: REQUIRED },
    { field: 'repeatEnd', isBroken: (form) => form.lacksEnd, message: REQUIRED },
    { field: 'repeatDays', isBroken: (form) => form.lacksWeekday, message: 'Please select at least one day of week' },
  ]);
  /** For the mark of the first row. */
  readonly isChoiceMissing = computed(() => this.marks.wrong().has('kind'));

  /**
   * Templates reach only members of the class, so the imported constants and functions are
   * repeated here.
   */
  protected readonly REPEAT_TYPES = REPEAT_TYPES;
  /**
   * The choice works with text and the rule with a number: the template turns 15 into "15" for the
   * choice and converts the picked text back.
   */
  protected readonly MONTH_DAYS = MONTH_DAYS;
  protected readonly END_DATE_TYPES = END_DATE_TYPES;
  /**
   * The keys must cover each kind of the form, as both the switch label and the closing message
   * are looked up by it.
   */
  protected readonly TEXTS = {
    workout: { email: 'Email client a PDF of the workout exercises', done: 'Workout plan has been assigned' },
    nutrition: { email: 'Email client a PDF of the nutrition plan', done: 'Nutrition plan has been assigned' },
  };
  protected readonly hasFrequency = hasFrequency;
  protected readonly Letter = Letter;
  /**
   * Both lists have to use the same ids, since the chosen days are matched against either and
   * passed to setWeekday.
   */
  protected readonly weekdays = computed(() => (this.hasShortDays() ? WEEKDAYS : LONG_WEEKDAYS));

  protected async save(): Promise<void> {
    const form = this.form();
    // A broken rule stops here with its field marked, before any request.
    if (!this.marks.check(form)) return;
    await this.run({
      once: [`assign ${form.kind}`, this.clientIds()],
      // The first call reads the input and the second runs the function it holds. The rule is
      // built when run calls this, from the form as it is then.
      send: () => this.send()(form.toRule()),
      expect: 'success',
      done: this.TEXTS[form.kind].done,
      refused: AppConstants.CLIENT_ERROR_MESSAGE,
      // Run as a follow-up of the request, so the entered rule stays on screen until then.
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
