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
