import { Component, computed, DestroyRef, inject, input, model, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { injectRun, MAY_BE_DONE, Step } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { roundMoney, toCents } from '#core/format/money';
import { ApiActionResult } from '#core/models/api-reply';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectCurrency } from '#payments/data/currency';
import { getSubAmountPeriod, Period, periodButtons, periodDuration, savedAmountOf } from '../data/period-rules';
import { RecurringPaymentsService } from '../data/recurring-payments.service';

type Request = ReturnType<Step<ApiActionResult>['send']>;

/** What differs between the periods of a membership and those of a recurring payment. */
export interface PeriodActions {
  /** Without it no amount can be changed. */
  readonly saveAmount?: (period: Period, amount: number) => Request;
  /** Asks, sends and tells. Resolves with what changed in the period, or with nothing. */
  readonly skip: (period: Period) => Promise<Partial<Period> | undefined>;
  /** Is given the restored period. Without it, as in a preview, the row is only unmarked. */
  readonly restore?: (period: Period) => Request;
  /** Hides the buttons of more periods than `periodButtons` does. */
  readonly isLocked?: (period: Period) => boolean;
}

/** The rows of a payment schedule, for an `app-card`. A row changes only once the server has accepted the change. */
@Component({
  selector: 'app-period-rows',
  imports: [IonButton, IonIcon, NumberControlComponent],
  templateUrl: './period-rows.widget.html',
  styles: `
    .period {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      padding: var(--space-2) var(--space-1) var(--space-2) var(--space-4);
      box-shadow: 0 -1px var(--line);
    }

    .texts {
      display: grid;
      flex: 1;
      gap: 2px;
    }

    .is-struck .texts {
      color: var(--ink-soft);
      text-decoration: line-through;
    }

    .buttons {
      flex-basis: 100%;
      padding: var(--space-2) var(--space-3) 0 0;
    }
  `,
})
export class PeriodRows {
  readonly periods = model.required<readonly Period[]>();
  readonly actions = input.required<PeriodActions>();
  /** Whose card a retry charges. */
  readonly clientName = input('');
  readonly viewOnly = input(false);

  private readonly alert = inject(AlertService);
  private readonly lifetime = inject(DestroyRef);
  private readonly requests = inject(RecurringPaymentsService);
  private readonly run = injectRun();

  protected readonly currency = injectCurrency();
  /** The start of the period whose amount field is open. */
  protected readonly editing = signal<Period['from'] | undefined>(undefined);
  protected readonly amountEditing = signal<number | null>(0);
  protected readonly rows = computed(() => {
    const { saveAmount, isLocked } = this.actions();
    return this.periods().map((period) => ({
      period,
      amountStr: this.currency.price(period.previewAmount ?? savedAmountOf(period)) + getSubAmountPeriod(period),
      durationStr: periodDuration(period),
      isFailed: isSet(period.failed) && !period.deleted,
      isStruck: period.deleted || period.skip_credits || period.is_paused_period,
      retriesUntil: isSet(period.failed) && !isSet(period.stop_failed_charges) && period.final_date_of_retry,
      buttons: this.viewOnly() || isLocked?.(period) ? [] : periodButtons(period, !!saveAmount),
    }));
  });

  protected onEdit(period: Period): void {
    this.amountEditing.set(savedAmountOf(period));
    this.editing.set(period.from);
  }

  protected async onSavePeriod(period: Period): Promise<void> {
    const amount = roundMoney(this.amountEditing());
    const isSettled =
      toCents(amount) === toCents(savedAmountOf(period)) ||
      (await this.change(
        period,
        { amount, savedAmount: amount, previewAmount: undefined },
        {
          send: () => this.actions().saveAmount!(period, amount),
          done: 'Amount has been changed successfully',
          refused: 'Unable to change amount of this period',
        },
      ));
    if (isSettled) this.editing.set(undefined);
  }

  protected async onDelete(period: Period): Promise<void> {
    const changes = await this.actions().skip(period);
    if (!changes) return;
    this.patch(period, changes);
  }

  protected async onUndo(period: Period): Promise<void> {
    const { restore } = this.actions();
    const restored = { deleted: false, skip_credits: false };
    if (!restore) return this.patch(period, restored);
    if (period.period_start <= businessNow()) {
      return this.alert.info(
        'Unable to restore this payment as it has already gone past the scheduled payment date.If still required, you can perform a manual payment instead',
        'Confirmation',
      );
    }
    await this.change(period, restored, {
      ask: { header: 'Restore period', message: 'Are you sure you want to restore this payment period?' },
      send: () => restore({ ...period, ...restored }),
      done: 'Period was restored successfully',
      refused: 'Unable to restore this period',
    });
  }

  protected onRetry(period: Period): void {
    const amount = this.currency.price(savedAmountOf(period));
    // prettier-ignore
    const message = html`Are you sure you want to retry a payment using ${this.clientName()}'s Card stored on file for the total amount of ${amount}?`;
    void this.change(
      period,
      { failed: 0, paid: 1, previewAmount: undefined },
      {
        once: ['retry', period.id],
        ask: { header: 'Retry a Card payment', message },
        send: () => this.requests.retryRecurringPeriod(period.id),
        done: ({ success }) => (typeof success === 'string' ? success : null),
        refused: (error) => error || 'Unable to retry this period',
      },
    );
  }

  protected onStop(period: Period): void {
    void this.change(
      period,
      { stop_failed_charges: 1 },
      {
        ask: { header: 'Stop auto retries', message: 'Are you sure you want to stop auto retries for this payment?' },
        send: () => this.requests.stopRetriesPeriod(period.id),
        done: 'Stop auto retires successfully!',
        refused: 'Unable to stop retries this period',
      },
    );
  }

  protected onSkip(period: Period): void {
    void this.change(
      period,
      { deleted: true },
      {
        ask: { header: 'Skip payment period', message: 'Are you sure you want to skip this payment?' },
        send: () => this.requests.skipPaymentPeriod(period.id),
        done: 'Skip payment period successfully!',
        refused: 'Unable to skip payment retry this period',
      },
    );
  }

  private async change(
    period: Period,
    changes: Partial<Period>,
    step: Omit<Step<ApiActionResult>, 'expect'>,
  ): Promise<boolean> {
    const isDone = !!(await this.run({
      lost: MAY_BE_DONE,
      ...step,
      expect: 'success',
      changes: ['money', 'holdings'],
    }));
    if (this.lifetime.destroyed) return false;
    if (isDone) this.patch(period, changes);
    return isDone;
  }

  private patch({ from }: Period, changes: Partial<Period>): void {
    this.periods.update((periods) => periods.map((each) => (each.from === from ? { ...each, ...changes } : each)));
  }
}
