/*
 * Sends the requests that list, create, change, pause and resume recurring payments, and those
 * that act on their single periods. Listed records are converted to rows on arrival, so callers
 * don't see the raw HTML texts. Actions on a schedule or a period mostly share one request each,
 * told apart by a `mode`. The plain methods return the server's reply for the caller to handle,
 * while `onResume` and `onRemovePause` run the whole step, from question to message.
 */
import { Service } from '@angular/core';
import { RecurringPayment, RecurringPaymentRecord } from '#core/models/payments/recurring-payment';
import { toRecurringPaymentRow } from './recurring-payment-row';
import { Question } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** Between which days a schedule can be paused: texts of dates by the keys that a pause sends. */
export interface PauseChoices {
  readonly periods_dates_from?: Readonly<Record<string, string>>;
  readonly periods_dates_to?: Readonly<Record<string, string>>;
}

/**
 * The two ids are sent only when `set_pause_dates` is true; otherwise any ids passed in are
 * dropped.
 */
interface PauseDates {
  readonly set_pause_dates?: boolean;
  readonly pause_from_id?: string;
  readonly pause_to_id?: string;
}

type Identified = { readonly id: string };

/**
 * The `limit` of a list request. The caller supplies the `offset` and so decides which part of the
 * list it gets.
 */
const PAGE = 20;

/** A client's recurring payments and their periods. */
@Service()
export class RecurringPaymentsService extends ApiService {
  /**
   * Wraps a request with its question, messages and refresh; `resume` is its one user here.
   */
  private readonly run = injectRun();

  /** The signed-in client's own when no client is named. */
  getRecurringPayments = (cid: string | undefined, offset: number) =>
    this.hapiRead(
      Client.RECURRING_PAYMENTS_REQUEST,
      { offset, limit: PAGE, ...(cid && { cid }) },
      (rows: readonly RecurringPaymentRecord[]) => rows.map(toRecurringPaymentRow),
    );

  /**
   * Creates a schedule by a request of its own, not through `manageRecurring`, since it has no id
   * to act on yet.
   */
  addRecurringPayment = (payment: RecurringPayment) =>
    this.hapiSet<ApiActionResult>(Client.RECURRING_PAYMENT_REQUEST, payment);
  deleteRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_DELETE_RECURRING);
  cancelRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_CANCEL_RECURRING);
  /**
   * Sends the request without asking; `onResume` and `onRemovePause` put a question before it.
   */
  resumeRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_RESUME_RECURRING);
  /** From and to are keys of `getRecurringPeriods`; without dates it pauses until it is resumed. */
  pauseRecurringPayment = (id: string, set_pause_dates?: boolean, pause_from_id?: string, pause_to_id?: string) =>
    this.manageRecurring(id, Client.MANAGE_PAUSE_RECURRING, {
      set_pause_dates,
      ...(set_pause_dates && { pause_from_id, pause_to_id }),
    });
  /**
   * Changes the price of the schedule as a whole; `savePaymentPeriodAmount` changes that of one
   * period.
   */
  saveRecurringPaymentAmount = (id: string, payment_amount: number) =>
    this.hapiSet<ApiActionResult>(Client.RECURRING_PAYMENT_AMOUNT_REQUEST, { id, payment_amount });
  saveRecurringPaymentCategory = (id: string, payment_category_id: string) =>
    this.hapiSet<ApiActionResult>(Client.RECURRING_PAYMENT_CATEGORY_REQUEST, { id, payment_category_id });

  /**
   * Fetches the choices for a pause. The keys of its two records are what `pauseRecurringPayment`
   * takes as from and to.
   */
  getRecurringPeriods = (rec_payment_id: string) =>
    this.hapiGet<PauseChoices>(Client.PAYMENT_PERIODS_DATES_REQUEST, { rec_payment_id });
  /**
   * The `id` is that of a period, not of the schedule, as in the two methods below.
   */
  savePaymentPeriodAmount = (id: string, new_price: number) =>
    this.managePeriod(id, Client.MANAGE_SAVE_PAYMENT_PERIOD, { new_price });
  deletePaymentPeriod = (id: string) => this.managePeriod(id, Client.MANAGE_DELETE_PAYMENT_PERIOD);
  resumePaymentPeriod = (id: string) => this.managePeriod(id, Client.MANAGE_RESUME_PAYMENT_PERIOD);
  /** Its `success`, like its `error`, is a text to show. */
  retryRecurringPeriod = (item_id: string) => this.hapiSet<ApiActionResult>(Client.RETRY_CHARGE_REQUEST, { item_id });
  /**
   * Stopping and skipping have their own requests and name the period `period_id`, unlike those
   * that go through `managePeriod`.
   */
  stopRetriesPeriod = (period_id: string) => this.hapiSet<ApiActionResult>(Client.STOP_AUTO_RETRIES, { period_id });
  skipPaymentPeriod = (period_id: string) => this.hapiSet<ApiActionResult>(Client.SKIP_PAYMENT_PERIOD, { period_id });

  /** Asks first. */
  onResume = ({ id }: Identified, { first, last }: Client) =>
    this.resume(id, {
      header: 'Resume recurring payment',
      message: html`Are you sure you want to resume this recurring payment for ${first} ${last}? <br />
        Starting from next period the recurring payment will continue as per normal.`,
    });
  /** Removing a pause is the same request as resuming. */
  onRemovePause = ({ id }: Identified) =>
    this.resume(id, {
      header: 'Remove Pause Settings',
      message: 'Are you sure you want to remove pause settings for this recurring payment?',
    });

  /**
   * Resolves with true only when the step succeeded. A reply with an error gives false, after its
   * text has been shown, so a caller can simply leave its list as it is.
   */
  private async resume(id: string, ask: Question): Promise<boolean> {
    return !!(await this.run({
      ask,
      // A function, so that nothing is sent before the question has been answered.
      send: () => this.resumeRecurringPayment(id),
      expect: 'success',
      done: 'Recurring payment has been resumed successfully',
      changes: ['money', 'holdings'],
    }));
  }

  /**
   * `details` is spread last and adds fields only for a pause; for the other modes it is
   * undefined, which spreads to nothing.
   */
  private manageRecurring(id: string, mode: string, details?: PauseDates) {
    return this.hapiSet<ApiActionResult>(Client.MANAGE_RECURRING_PAYMENT_REQUEST, { id, mode, ...details });
  }

  /**
   * The counterpart of `manageRecurring` for one period; `new_price` goes along only when an
   * amount is saved.
   */
  private managePeriod(id: string, mode: string, details?: { readonly new_price: number }) {
    return this.hapiSet<ApiActionResult>(Client.RECURRING_PAYMENT_LIST_REQUEST, { id, mode, ...details });
  }
}
