/** An account as the service lists it. Which members it has depends on the list. */
export interface Account {
  readonly id?: string;
  readonly user_id?: string;
  readonly client_id?: string;
  readonly account_id?: string;
  readonly login_as?: string;
  readonly name?: string | null;
  readonly user_name?: string | null;
  readonly name_pt?: string;
  readonly business_name_pt?: string;
  /** HTML. */
  readonly account_name?: string;
  readonly first?: string;
  readonly last?: string;
  readonly photo_url?: string;
  readonly avatar_color?: string;
  readonly billing_plan?: string;
  readonly status?: string;
}
