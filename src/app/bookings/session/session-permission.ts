import { inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { injectRun } from '#core/feedback/run';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { SessionBookingRequest } from '#core/models/calendar/session-booking-request';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { BookingService } from '../data/booking.service';
import { deriveRecord } from '../data/pay-rules';

/** Asks how the client may pay for a session. Resolves with nothing when the request failed. */
export function injectSessionPermission() {
  const bookingService = inject(BookingService);
  const eventService = inject(EventService);
  const run = injectRun();

  return async (session: SessionBookingRequest, template?: SessionTemplate): Promise<BookingInfo | undefined> => {
    const answer = await run.load(() =>
      eventService.getBookingPermission({
        event_id: 0,
        session_date: session.date,
        session_cost: (template && session.cost) || bookingService.settings.hourly_session_rate,
        service_id: template?.id ?? null,
      }),
    );
    return answer && deriveRecord({ ...answer, restriction: template?.online_booking_restrictions?.restriction });
  };
}
