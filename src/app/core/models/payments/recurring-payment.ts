/** A payment schedule as its editor sends it. */
export interface RecurringPayment {
  readonly client_id: string;
  readonly recurring_data: {
    readonly name: string;
    readonly payment_start_date: string;
    /** 0 when it runs until it is cancelled. */
    readonly payment_term_count: number;
    readonly payment_term_period: string;
    readonly unlimited_payment?: boolean;
    /** The same period as `payment_term_period`. */
    readonly term_period_unlimited: string;
    readonly payment_amount: number | null;
    readonly payment_category_id: string;
  };
  /** Keys of the proposed periods that were taken out. */
  readonly recurring_excluded_timeframes: readonly string[];
}

interface PauseInfo {
  readonly paused_until?: string | false | null;
  readonly will_be_paused?: string | false | null;
  readonly modal_already_paused?: string | false | null;
}

/** A payment schedule as the service lists it. Its texts are HTML, and `name` also holds notes on its state. */
export interface RecurringPaymentRecord {
  readonly id: string;
  readonly name: string | null;
  readonly date: string;
  readonly amount: string;
  readonly term: string;
  readonly category_id: string;
  /** "edit" while it can be changed; empty once it is over. */
  readonly status: string;
  readonly actions?: {
    readonly mode?: string;
    /** The client may look at its periods. */
    readonly is_active?: unknown;
    readonly is_paused?: unknown;
    readonly future_pause?: unknown;
  } | null;
  readonly pause_info_params?: PauseInfo | null;
  /** Keyed by period. */
  readonly recurring_payments_list?: Readonly<Record<string, unknown>>;
}

/** The schedule as the screens show it: plain texts, and what can be done with it now. */
export interface RecurringPaymentRow extends RecurringPaymentRecord {
  readonly name: string;
  readonly isAllowEdit: boolean;
  readonly isAllowDelete: boolean;
  readonly isAllowCancel: boolean;
  /** A pause is set, and can be changed or removed. */
  readonly isAllowPauseOption: boolean;
  readonly isAllowPause: boolean;
  readonly isAllowResume: boolean;
  readonly isPaused: boolean;
  /** The last charge failed. */
  readonly isFailed: boolean;
  /** The same, also for a schedule that is over. */
  readonly hasFailedPayment: boolean;
  /** The name and the amount. */
  readonly nameDisplay: string;
  readonly paymentStatus: string;
  readonly linkedText: string;
  readonly willBePausedText: string;
}
