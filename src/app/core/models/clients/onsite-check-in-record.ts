export enum OnsiteCheckInMethod {
  /** The client showed a code at the kiosk. Such a record can't be changed. */
  CLIENT = 'CLIENT',
  TRAINER = 'TRAINER',
}

/** A client's visit. */
export interface OnsiteCheckInRecord {
  /** 0 until it is stored. */
  readonly id: string | 0;
  /** The kiosk sends the scanned code here. */
  readonly client_id: string;
  /** Local time, "yyyy-MM-dd HH:mm:ss". An old record may lack it. */
  readonly date?: string;
  readonly method: OnsiteCheckInMethod;
  /** HTML. */
  readonly method_str?: string;
  readonly trainer_name?: string;
  readonly client_name?: string;
}
