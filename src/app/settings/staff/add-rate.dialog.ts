/*
 * Dialog that adds a pay rate or edits an existing one, told apart by whether the given rate has
 * an id. The draft starts from the rate passed in and can load a newer copy through renew. Whether
 * an end day is asked for, and whether a rate can be entered at all, is computed from the draft's
 * slice, while the visible rows follow the record being edited. A successful save closes the
 * dialog with true.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { Trainer, TrainerRate } from '#core/models/account/trainer';
import { injectDraft } from '#core/feedback/draft';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { injectCurrency } from '#payments/data/currency';
import { FREQUENCIES, isRatePossible, RateForm, rateMode, rateRules } from './pay-rate';

const { number, select, slot } = rowsFor<RateForm>();

/**
 * The ids are the values stored in mode, and rateMode compares against 'percentage', so changing
 * an id here means changing it there too.
 */
const MODES = [
  { id: 'number', name: 'Number' },
  { id: 'percentage', name: 'Percentage' },
] as const;

/** Adds a pay rate, or edits one of the history. */
@Component({
  selector: 'app-add-rate',
  imports: [DateControlComponent, Field, Frame, SettingRows, Slot],
  template: `
    @let record = draft.record();
    <app-frame
      [title]="(rate().id ? 'Edit ' : 'Add new ') + word() + ' rate'"
      [action]="isPossible() ? 'Save' : ''"
      (confirm)="onSave()"
    >
      @if (isPossible()) {
        <app-setting-rows [rows]="rows()" [record]="record" [wrong]="marks.wrong()">
          <ng-template appSlot="days">
            <div class="side-by-side">
              <app-field label="Start day" [isWrong]="marks.wrong().has('start_date')">
                <app-date-control
                  [minDate]="record.min_start_date"
                  [maxDate]="record.max_start_date"
                  [(model)]="record.start_date"
                />
              </app-field>
              <app-field label="End day" [isWrong]="marks.wrong().has('end_date')">
                @if (hasEnd()) {
                  <app-date-control
                    [minDate]="record.min_start_date"
                    [maxDate]="record.max_start_date"
                    [(model)]="record.end_date"
                  />
                } @else {
                  <input disabled value="Current" />
                }
              </app-field>
            </div>
          </ng-template>
        </app-setting-rows>
      } @else {
        <p class="notify notify-danger">
          Unable to add a new rate. The current rate starts today. Try changing the start date of the current rate and
          then adding a new rate.
        </p>
      }
    </app-frame>
  `,
})
export class AddRateComponent {
  /** The proposal for a new rate, or an entry of the history. */
  readonly rate = input.required<TrainerRate>();
  /** The same as it is by now. */
  readonly renew = input.required<() => Promise<TrainerRate>>();
  /**
   * Goes into the title: 'hourly' gives "Add new hourly rate", or "Edit hourly rate" for a rate
   * with an id.
   */
  readonly word = input.required<string>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly trainerService = inject(TrainerService);
  private readonly currency = injectCurrency();

  /**
   * The first call reads the input and the second runs the function it holds, so the latest renew
   * is used at load time.
   */
  protected readonly draft = injectDraft<RateForm>({ first: () => this.rate(), load: () => this.renew()() });
  /**
   * Decides between a date control and the fixed "Current" field, and whether rateRules compares
   * the two days.
   */
  protected readonly hasEnd = computed(() => !!this.draft.slice.setting.end_date);
  /**
   * When this is false the template shows a notice in place of the form, and the frame gets an
   * empty action.
   */
  protected readonly isPossible = computed(() => isRatePossible(this.draft.slice.setting, formatDate()));
  /**
   * Passed as a function because the rules depend on hasEnd, which follows the draft.
   */
  protected readonly marks = injectMarks(() => rateRules(this.hasEnd()));
  /**
   * Reading the record here makes the prefix change with the mode: '%' for a percentage, otherwise
   * the currency sign.
   */
  protected readonly rows = computed(() => {
    const { mode, rate_type } = this.draft.record();
    return [
      slot('days'),
      number('rate', 'Rate', { decimal: true, prefix: rateMode(mode, this.currency.sign()) }),
      select('mode', 'Kind of rate', MODES, {
        // Salaries and hourly rates offer no choice between number and percentage.
        when: () => rate_type !== Trainer.SALARY && rate_type !== Trainer.HOURLY_RATE,
      }),
      select('salary_frequency', 'Pay frequency', FREQUENCIES, { when: () => rate_type === Trainer.SALARY }),
    ];
  });

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    const { id, trainer_id } = this.rate();
    const failure = id ? 'Unable to update trainer rate.' : 'Unable to add trainer rate.';
    // The promise is deliberately not awaited, as the outcome is handled by the callbacks. A new
    // rate passes a key made of a label and the trainer's id as once, while an edit passes false.
    void this.draft.save({
      once: !id && ['trainer rate', trainer_id],
      // RateForm allows a null rate for an emptied field, but the service expects a value. The
      // rule on rate has already refused null, so the 0 just satisfies the type.
      send: (form) => this.trainerService.updateTrainerRate({ ...form, rate: form.rate ?? 0 }),
      done: id ? 'Trainer rate updated successfully.' : 'Trainer rate added successfully.',
      // The error passed in wins, and the general message fills in when there is none.
      refused: (error) => error || failure,
      lost: failure,
      next: () => this.dialog.close(true),
    });
  }
}
