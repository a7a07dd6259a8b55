/** The credentials and options of a sign-in. */
export interface UserSignIn {
  readonly email: string;
  readonly password: string;
  /** List the session among the accounts remembered on this device. */
  readonly rememberme?: boolean;
  /** Restore it later without the password; only together with `rememberme`. */
  readonly save_password?: boolean;
}
