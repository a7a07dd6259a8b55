/*
 * Describes the shape of a client's summary: money, packages, memberships, bookings, workouts,
 * nutrition and assessments. These are types only, so nothing is converted or checked when the
 * data arrives. Almost every field is optional, and readers must handle a missing value as well as
 * null where the type allows it.
 */
import type { Amount } from '../../format/money';

/**
 * Convert before calculating: with the text "12", adding 1 gives "121".
 */
export type Count = string | number | null;
/**
 * Either the date text itself or an object that holds it, so check which one it is before
 * formatting.
 */
export type Dated = string | { readonly date?: string } | null;

/**
 * What packages and memberships have in common.
 */
export interface SummaryHolding {
  readonly id: string;
  readonly sessions?: Count;
  readonly classes?: Count;
  readonly share_with?: readonly string[];
  readonly share_with_account_name?: readonly string[];
}

export interface SummaryPackage extends SummaryHolding {
  readonly package_name?: string;
  /** One amount, or several joined by ";". */
  readonly cost?: string | number;
  readonly expiry_date?: string;
  readonly formatted_expiry_date?: string;
}

export interface SummaryMembership extends SummaryHolding {
  readonly client_membership_name?: string;
  readonly payment?: string;
  readonly date?: string;
  readonly duration?: string;
}

/** A client's account, holdings, bookings and training. Several pages share its slice, so each derives what it shows. */
export interface SummaryReport {
  readonly total_paid?: Amount;
  readonly owing_reconciled?: Amount;
  readonly amountdue?: Amount;
  readonly amountcredit?: Amount;
  readonly last_payment_amount?: Amount;
  /** "-" for none. */
  readonly last_payment_date?: string | null;
  readonly next_payment_amount?: Amount;
  readonly next_payment_date?: string | null;
  readonly total_transactions?: Count;
  readonly packages?: readonly SummaryPackage[];
  readonly memberships?: readonly SummaryMembership[];
  readonly total_booking_sessions?: Count;
  /**
   * The spelling "clases" is part of the key, here and in `upcoming_clases`; correcting it only
   * here would lose the value.
   */
  readonly total_booking_clases?: Count;
  readonly last_booking?: Dated;
  readonly next_booking?: Dated;
  readonly last_booking_under_text?: string;
  readonly next_booking_under_text?: string;
  readonly upcoming_events_count?: Count;
  readonly upcoming_sessions?: Count;
  readonly upcoming_clases?: Count;
  readonly workout_assigns?: Count;
  readonly upcoming_workout?: Count;
  readonly nutrition_assigns?: Count;
  readonly upcoming_nutrition?: Count;
  readonly assessments_count?: Count;
  readonly last_assessment?: Dated;
}
