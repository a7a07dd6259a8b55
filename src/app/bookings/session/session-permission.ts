import { inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { mapData } from '#core/models/api-reply';
import { BookingService } from '../data/booking.service';
import { deriveRecord } from '../data/pay-rules';

/** Asks how the client may pay for a session. */
export function injectSessionPermission() {
  const bookingService = inject(BookingService);
  const eventService = inject(EventService);

  return async (session: SessionBookingRequest, template?: SessionTemplate) => {
    const reply = await eventService.getBookingPermission({
      event_id: 0,
      session_date: session.date,
      session_cost: (template && session.cost) || bookingService.settings.hourly_session_rate,
      service_id: template?.id ?? null,
    });
    const restriction = template?.online_booking_restrictions?.restriction;
    return mapData(reply, (answer) => deriveRecord({ ...answer, restriction }));
  };
}
