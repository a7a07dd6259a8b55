import { Event } from '#core/models/calendar/event';
import { EventForm } from './event-form';
import { savedFields } from './event-start';

interface ClientChanges {
  readonly left: readonly string[];
  readonly added: readonly string[];
}

/**
 * Brings the form up to what the service has now. What the trainer changed stays; the rest follows, so that a save does
 * not undo what somebody else did meanwhile. Gives the changes of the client list that the trainer has to look at: who
 * left and is still chosen here, and who was added and is not.
 */
export function resync(event: EventForm, record: Event): ClientChanges {
  // The record may hold a class's packages and memberships empty: the form has them from an answer of their own.
  const {
    clientSelected: booked,
    restrict_booking_opts,
    restrict_booking_package_ids,
    restrict_booking_membership_ids,
    ...fields
  } = savedFields(record);
  const { clientSelected: chosen, clientIdsCore: known } = event;
  const left = chosen.filter((id) => known.includes(id) && !booked.includes(id));
  const added = booked.filter((id) => !known.includes(id) && !chosen.includes(id));

  event.fill(fields);
  event.clientIdsCore = booked;
  event.saved.clientSelected = booked;
  if (left.length || added.length) {
    event.clientSelected = [...chosen.filter((id) => !left.includes(id)), ...added];
    const isTooSmall = event.is_class && !event.classUnlimited && event.class_max_number < event.clientSelected.length;
    if (isTooSmall) event.class_max_number = Math.max(fields.class_max_number, event.clientSelected.length);
  }
  return { left, added };
}
