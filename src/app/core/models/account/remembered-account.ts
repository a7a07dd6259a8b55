import { Flag } from '../record';

/** An account that signed in on this device and asked to be remembered. */
export interface RememberedAccount {
  /** Its name in the server's answer. */
  readonly key: string;
  /** HTML. */
  readonly name: string;
  readonly email: string;
  readonly session_id: string;
  /** Signs in again without the password. */
  readonly save_password: Flag;
  /** Clients only. */
  readonly client_id?: string;
  readonly photo: string;
  readonly avatar_color: string;
}
