import { inject } from '@angular/core';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { ReferenceLists } from '../data/reference-lists';
import { eventDisplay } from '../row/event-display';

export { shownEvent } from '../row/event-display';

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
