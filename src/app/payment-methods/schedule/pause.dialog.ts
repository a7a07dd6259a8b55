/*
 * Asks for the range in which a recurring payment is to be paused and sends the request. `load`
 * fetches the possible dates and puts them into `choices`, from which the template draws the range
 * widget. On confirming, `onSave` reads the chosen range back from that widget, not from
 * `choices`. A successful request closes the dialog with true, and the `changes` list names the
 * data that the pause affects.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { fullName } from '#core/format/words';
import { Client } from '#core/models/clients/client';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { DEFAULT_TODAY_VALUE } from '../data/period-rules';
import { RecurringPaymentsService } from '../data/recurring-payments.service';
import { PauseOptions, PauseRange } from '../widgets/pause-range.widget';

/**
 * Turns a map from id to title into a list of options; a missing map gives an empty list.
 * Date-like keys keep the order of the answer, whereas keys that are whole numbers would be sorted
 * first.
 */
const choicesOf = (dates?: Readonly<Record<string, string>>) =>
  Object.entries(dates ?? {}).map(([id, title]) => ({ id, title }));

@Component({
  selector: 'app-clients-pause-recurring-payments-component',
  imports: [Frame, Loaded, PauseRange, PlainPipe],
  template: `
    @let paused = item().pause_info_params?.modal_already_paused;
    <app-frame
      [title]="paused ? 'Change the dates of the paused client service' : 'Pause recurring payment'"
      action="Pause"
      (confirm)="onSave()"
    >
      @if (paused) {
        <p class="notify notify-danger">
          This recurring payment is already set to pause from {{ paused | plain }} but you can over-ride it below
        </p>
      }
      <p class="notify">
        Are you sure you want to pause this recurring payment for <b>{{ name() | plain }}</b>? No payments will be added
        while paused for <b>{{ name() | plain }}</b>.<br />
        You can resume the recurring payment any time starting from the next period/cycle.
      </p>
      <app-loaded [slice]="choices" [load]="load" [placeholders]="1">
        <ng-template><app-pause-range [options]="choices.setting" /></ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class ClientsPauseRecurringPaymentsComponent {
  readonly item = input.required<RecurringPaymentRow>();
  readonly client = input.required<Client>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly requests = inject(RecurringPaymentsService);
  private readonly run = injectRun();
  /**
   * Undefined until the choices have loaded, because the widget is in the template that is drawn
   * after loading.
   */
  private readonly range = viewChild(PauseRange);
  protected readonly name = computed(() => fullName(this.client()));
  protected readonly choices = itemState<PauseOptions>();

  /**
   * An arrow function in a field, since the template hands it over as a value and it still needs
   * `this`.
   */
  protected readonly load = async (): Promise<PauseOptions> => {
    const dates = dataOf(await this.requests.getRecurringPeriods(this.item().id));
    // Today is put in front of the dates from the server, so there is a start to choose even when
    // none come back.
    const pauseFromOptions = [{ id: DEFAULT_TODAY_VALUE, title: 'Today' }, ...choicesOf(dates.periods_dates_from)];
    const pauseToOptions = choicesOf(dates.periods_dates_to);
    // Preselects today and the first end date; with no end dates `pauseTo` is undefined.
    return { pauseFromOptions, pauseToOptions, pauseFrom: DEFAULT_TODAY_VALUE, pauseTo: pauseToOptions[0]?.id };
  };

  protected onSave(): void {
    const range = this.range();
    // Without the widget an empty object stands in, and the request then goes out with no range. A
    // falsy result from `read()` is different: it stops the save.
    const pause = range ? range.read() : {};
    if (!pause) return;
    void this.run({
      send: () => this.requests.pauseRecurringPayment(this.item().id, pause.isSet, pause.from, pause.to),
      expect: 'success',
      done: 'Recurring payment has been paused successfully',
      refused: 'Unable to pause recurring payment',
      changes: ['money', 'holdings'],
      // Passes true so that the opener can tell a finished pause from a dismissed dialog.
      next: () => this.dialog.close(true),
    });
  }
}
