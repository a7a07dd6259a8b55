/*
 * Edits the repeat schedule of an event on a copy, so that closing the dialog without Save leaves
 * the event as it was. ngOnInit fills the copy from the event, the controls write to it, and
 * onSave checks the end date and hands the values back through the dialog's result. For a saved
 * event the controls are locked until the switch sets `isUpdate`. Unticking a weekday that the
 * event already has needs a confirmation, since the later bookings on that day would go.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { businessNow } from '#core/format/business-time';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { live } from '#core/state/live';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Letter } from '#core/format/letter';
import {
  END_DATE_TYPES,
  getRepeatEnd,
  hasFrequency,
  MONTH_DAYS,
  REPEAT_TYPES,
  tickedDays,
  WEEKDAYS,
} from '#core/models/payments/repeat';
import { LetterPipe } from '#core/ui/display/letter.pipe';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { EventForm } from './event-form';
import { isWeekly } from './event-payload';
import { endDateProblem, Recurrence } from './recurrence';
import { OptionTiles } from '#core/ui/form/option-tiles';

/** How an event repeats. For a saved series it first asks whether its schedule is to change at all. */
@Component({
  selector: 'app-event-recurring-modal-component',
  imports: [Card, Choice, DateControlComponent, Field, Frame, LetterPipe, NumberControlComponent, OptionTiles, Switch],
  template: `
    <app-frame title="Recurring schedule" action="Save" (confirm)="onSave()">
      @if (event().id && !isPast()) {
        <app-card>
          <app-switch label="Edit recurring option" [(checked)]="recurring.isUpdate" />
        </app-card>
        @if (recurring.isUpdate && !isWeekly(event().repeat_type)) {
          <p class="notify notify-danger">
            <strong>Warning!</strong> If you edit this recurring {{ event().mode }}, all related future
            {{ event().modes }} in this series will be recreated from scratch using the current options you have set
            here now <strong>({{ warningClients().join(', ') || 'empty clients list' }}).</strong> Do not proceed if you
            need to preserve the current future bookings related to this series.
          </p>
        }
      }
      <app-card>
        <app-field label="Repeat">
          <app-choice
            [options]="REPEAT_TYPES"
            [disabled]="isLocked() || (!!event().id && isWeekly(event().repeat_type))"
            [(chosen)]="recurring.repeat_type"
          />
        </app-field>
        @if (isWeekly(recurring.repeat_type)) {
          <app-option-tiles
            label="Repeat on"
            isWeek
            [tiles]="WEEKDAYS"
            [disabled]="isLocked()"
            [chosen]="tickedDays(recurring.repeatDays)"
            (toggled)="onRepeatDaychange($event.id, $event.isOn)"
          />
        }
        @if (recurring.repeat_type === MONTHLY_TYPE) {
          <app-field label="Repeat on">
            <app-choice [options]="MONTH_DAYS" [disabled]="isLocked()" [(chosen)]="recurring.repeat_on" />
          </app-field>
        }
        @if (hasFrequency(recurring.repeat_type)) {
          <app-field label="Frequency">
            <app-number-control
              prefix="Every"
              [suffix]="(recurring.repeat_type | letter: Letter.REMOVE_SUFFIX_LY) + '(s)'"
              fullWidth
              [min]="1"
              [disabled]="isLocked() || (!!event().id && event().saved.repeat_type === WEEKLY_TYPE)"
              [model]="recurring.frequency"
              (modelChange)="recurring.frequency = $event || 1"
            />
          </app-field>
        }
      </app-card>
      <app-card>
        @if (!isLocked()) {
          <app-field label="End date">
            <app-choice [options]="END_DATE_TYPES" [chosen]="endType()" (chosenChange)="onRepeatUtilChange($event)" />
          </app-field>
        }
        @if (!recurring.repeat_unlimited) {
          <app-field label="Until" [isWrong]="isWrong()">
            <app-date-control
              [disabled]="isLocked() || endType() !== 'custom'"
              [model]="recurring.repeat_end"
              (modelChange)="recurring.repeat_end = $event"
            />
          </app-field>
        }
      </app-card>
    </app-frame>
  `,
})
export class EventRecurringModalComponent implements OnInit {
  /**
   * The id tells a saved event from a new one here, and `saved` supplies the end date and repeat
   * type that limit what may be changed.
   */
  readonly event = input.required<EventForm>();
  /** Names of the clients whose later bookings would be made anew. */
  readonly warningClients = input<readonly string[]>([]);
  /**
   * Hides the switch for a saved event, so its schedule can't be unlocked from this dialog.
   */
  readonly isPast = input(false);
  readonly dialog = inject<DialogRef<Recurrence>>(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly toast = inject(ToastService);
  protected readonly END_DATE_TYPES = END_DATE_TYPES;
  protected readonly MONTH_DAYS = MONTH_DAYS;
  protected readonly REPEAT_TYPES = REPEAT_TYPES;
  protected readonly WEEKDAYS = WEEKDAYS;
  /**
   * The template reaches class members but not imports, so the constants and helper functions it
   * uses are repeated as fields.
   */
  protected readonly MONTHLY_TYPE = RecurringPeriod.MONTHLY_TYPE;
  protected readonly WEEKLY_TYPE = RecurringPeriod.WEEKLY_TYPE;
  protected readonly isWeekly = isWeekly;
  protected readonly tickedDays = tickedDays;

  /** The event itself changes only when this is handed back. */
  protected readonly recurring = live<Recurrence>({
    isUpdate: false,
    repeat_type: '',
    repeatDays: {},
    repeat_on: '',
    repeat_end: '',
    repeat_unlimited: false,
    frequency: 1,
  });
  /**
   * The date control can be edited only while this is 'custom'. Other choices set the date
   * themselves, and '0' means no end.
   */
  protected readonly endType = signal('custom');
  protected readonly isWrong = signal(false);
  /**
   * With id '40' and the switch off this is true; a new event has no id and is open from the
   * start. It follows the switch only as long as reads of `recurring` are tracked.
   */
  protected readonly isLocked = computed(() => !!this.event().id && !this.recurring.isUpdate);
  protected readonly hasFrequency = hasFrequency;
  protected readonly Letter = Letter;

  /**
   * The copying waits until here because a required input can't be read yet while the fields are
   * being set up.
   */
  ngOnInit(): void {
    const { isEditRecurringSchedule: isUpdate, repeat_type, repeatDays, repeat_end, repeat_unlimited } = this.event();
    const isMonthly = repeat_type === RecurringPeriod.MONTHLY_TYPE;
    // A day of the month is kept only from a monthly schedule. A weekly series with repeat_on '2',
    // opened on the 15th, gets '15', which is then the suggestion if the user switches to monthly.
    const repeat_on = (isMonthly && this.event().repeat_on) || String(businessNow().getDate());
    // A missing frequency or 0 becomes 1, the same floor that the number control keeps.
    const frequency = this.event().frequency || 1;
    // Writes into the existing object, since the template and `isLocked` are bound to that one.
    Object.assign(this.recurring, {
      ...{ isUpdate, repeat_type, repeatDays, repeat_on, repeat_end, repeat_unlimited, frequency },
    });
    // Without this an unlimited series would open as 'custom', at odds with its hidden date field.
    if (repeat_unlimited) this.endType.set('0');
  }

  /**
   * The end date is worked out from the choice alone, so a date picked by hand before is
   * overwritten. For '0' the date no longer matters, as endDateProblem accepts an unlimited series
   * before it looks at dates.
   */
  protected onRepeatUtilChange(choice: string): void {
    this.endType.set(choice);
    this.recurring.repeat_unlimited = choice === '0';
    this.recurring.repeat_end = getRepeatEnd(choice);
  }

  /**
   * The tick changes at once and is put back if the user declines, so the tiles show the new state
   * while the question is open.
   */
  protected async onRepeatDaychange(key: string, isTicked: boolean): Promise<void> {
    // Makes a copy, as ngOnInit hands over the event's own `repeatDays`, and a change in place
    // could reach the event before Save.
    const tick = (isOn: boolean) => (this.recurring.repeatDays = { ...this.recurring.repeatDays, [key]: isOn });
    tick(isTicked);
    // Looks at the event's days and not at the edited copy: a day that was ticked just now has no
    // later bookings to lose and can be unticked without a question.
    if (isTicked || !this.event().id || !this.event().repeatDays[key]) return;
    const { modes } = this.event();
    const day = RecurringPeriod.WEEKDAYS_COL_FULL[key];
    const isRemoved = await this.alert.confirm({
      header: 'Deletion confirmation',
      message: html`Are you sure you want to remove all of these future recurring ${day} ${modes}?<br />
        <b>This is not reversible, all booking data for these future ${modes} will be removed immediately.</b>`,
      isLocked: true,
    });
    // Puts the tick back on No and also when the question is closed without an answer.
    if (!isRemoved) tick(true);
  }

  protected onSave(): void {
    // Measured against the stored end, not against an end chosen earlier in the form. With
    // 2024-12-31 stored, 2024-12-30 is refused; with nothing stored, today is the limit.
    const problem = endDateProblem(this.recurring, this.event().saved.repeat_end);
    // Set on success too, so that the mark from an earlier try goes away.
    this.isWrong.set(!!problem);
    // A problem leaves the dialog open with the entries kept. Otherwise a spread copy goes back,
    // so the caller doesn't hold the object that the controls write to.
    if (problem) this.toast.danger(problem);
    else this.dialog.close({ ...this.recurring });
  }
}
