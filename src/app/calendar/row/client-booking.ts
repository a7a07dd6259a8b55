import { inject } from '@angular/core';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Event } from '#core/models/calendar/event';
import { StateService } from '#core/state/state.service';
import { UserService } from '#session/data/user.service';
import { whyNotCancelled } from '../data/cancel-rules';
import { EventService } from '../data/event.service';
import { bookingStep, clientEntry } from './client-entry';
import { EventDisplay, shownEvent } from './event-display';
import { injectOpenPage } from './open-page';

const OPTIONS_DIALOG = lazyDialog(() =>
  import('./event-book-class-options.dialog').then((m) => m.EventBookClassOptionsComponent),
);

interface Place {
  readonly isClasses: boolean;
  readonly isSessionRequest: boolean;
}

/** Carries out a client's tap on a row. */
export function injectClientBooking() {
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const open = injectOpenPage();
  const run = injectRun();
  const state = inject(StateService);
  const userService = inject(UserService);

  return async (record: Event, display: EventDisplay, { isClasses, isSessionRequest }: Place): Promise<boolean> => {
    const event = shownEvent(record, display);
    const entry = clientEntry(record, display, isClasses);
    if (!entry) return false;
    if (entry === 'info') return open('/event-info', { event: Object.assign(event, { isSessionRequest }) });

    const permission = await run.load(async () => {
      const reply = await eventService.getBookingPermission({ event_id: record.id });
      // Whether a booking can still be cancelled depends on the latest settings.
      if (display.isBooked) await userService.refreshClientSettings();
      return reply;
    });
    if (!permission) return false;
    const bookingInfo = eventService.preBookingPermission(permission);

    switch (bookingStep(record, display.isBooked, bookingInfo)) {
      case 'cancel':
        return !whyNotCancelled(record, state.globalState.clientSettings) && eventService.onCancelClass(record);
      case 'join':
        return eventService.onJoinWaitingList(bookingInfo, record);
      case 'leave':
        return eventService.onLeaveWaitingList(record.id);
      case 'book':
        return open('/event-class-booking', { event, bookingInfo });
      case 'options': {
        const inputs = { event, bookingInfo };
        const choice = await dialogs.open(OPTIONS_DIALOG, inputs, { shape: 'popup', isLocked: true });
        if (!choice) return false;
        return open(choice === 'one' ? '/event-class-booking' : '/event-classes-booking', inputs);
      }
      default:
        return false;
    }
  };
}
