import { Flag, take } from '../record';

/** One period for which a membership renews its credits; both days as "yyyy-MM-dd". */
export class MembershipRenewPeriod {
  declare renew_period_from: string;
  declare renew_period_to: string;
  declare is_unlimited?: Flag;
  declare left_credits?: number | string;
  declare available_credits?: number | string;
  /** HTML: the events that used credits. */
  declare used_events_f?: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
