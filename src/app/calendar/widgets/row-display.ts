import { inject } from '@angular/core';
import { injectPrice } from '#core/ui/display/price.pipe';
import { TrainerService } from '#core/data/trainer.service';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { ListState } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { EventLocationService } from '../data/event-location.service';
import { ReferenceLists } from '../data/reference-lists';
import { eventDisplay, shownEvent } from '../row/event-display';

export { shownEvent };

/** What the row of an event would say, for a page that shows it without one, or stays open for longer. */
export function injectRowDisplay() {
  const business = inject(BusinessService);
  const price = injectPrice();
  const state = inject(StateService);
  const storage = inject(StorageService);

  return (event: Event, { trainers, locations }: Omit<ReferenceLists, 'categories'>) => {
    const { clientSettings: settings } = state.globalState;
    return eventDisplay(event, {
      isClient: storage.isClientApp(),
      id: storage.getUser().id,
      hideBookingPrices: business.isBookingPriceHidden(),
      settings,
      price,
      trainers,
      locations,
      categories: [],
      isCalendarEvent: false,
      isClasses: false,
      isHideSessionCost: settings.hide_session_cost,
      numOfClassBookings: 0,
    });
  };
}

/**
 * The event that a client has open, with what its row would say, as the list that it came from has it now: the trainer may
 * have moved or cancelled it, and others have taken its places.
 */
export function injectRenewShown() {
  const displayOf = injectRowDisplay();
  const eventLocationService = inject(EventLocationService);
  const trainerService = inject(TrainerService);

  return async (list: ListState<Event>, opened: Event) => {
    const [event, trainers, locations] = await Promise.all([
      list.renew(opened),
      trainerService.getAll(),
      eventLocationService.getAll(),
    ]);
    return shownEvent(event, displayOf(event, { trainers, locations }));
  };
}
