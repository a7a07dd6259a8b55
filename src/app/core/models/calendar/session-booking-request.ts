/** The session that a client is putting together. */
export class SessionBookingRequest {
  /** "yyyy-MM-dd". */
  date = '';
  /** The chosen slot's start, "hh:mma". */
  time = '';
  /** Minutes. */
  duration = 0;
  trainer_id = '';
  location_id = '';
  session_type_id: string | undefined = undefined;
  /** The template's name. */
  name = '';
  /** The client's comments to the trainer. */
  description = '';

  constructor(record?: Partial<SessionBookingRequest>) {
    Object.assign(this, record);
  }
}
