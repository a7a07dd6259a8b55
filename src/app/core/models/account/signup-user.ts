import { take } from '../record';

/** The form of a trainer who registers a business. */
export class SignupUser {
  declare first: string;
  declare last: string;
  declare email: string;
  declare password: string;
  declare password_confirm: string;
  declare business_name?: string;
  declare phone: string;
  /** The name of the client area in its URL. */
  declare webaddr: string;
  declare currency: string;
  declare plan: string;
  country_id = '';
  /** Asked for in Australia only. */
  state: string | null = '';

  constructor(record?: object | null) {
    take(this, record);
  }
}
