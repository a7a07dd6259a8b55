import { take } from '../record';

/** One period for which a membership renews its credits; both days as "yyyy-MM-dd". */
export class MembershipRenewPeriod {
  declare renew_period_from: string;
  declare renew_period_to: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
