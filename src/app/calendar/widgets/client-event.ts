/*
 * Builds the display data for one client event from the global state and the given lists, then
 * combines it with the event. Values that belong to a list of classes or a calendar are fixed to
 * neutral ones, such as no categories and zero bookings.
 */
import { inject } from '@angular/core';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { ReferenceLists } from '../data/reference-lists';
import { eventDisplay, shownEvent } from '../row/event-display';

/** A client's event as its row would hand it on, for opening it without a tap on a row. */
export function injectClientEvent() {
  const business = inject(BusinessService);
  const price = injectPrice();
  const state = inject(StateService);

  return (event: Event, { trainers, locations }: Omit<ReferenceLists, 'categories'>) => {
    // Read at each call, so the current user and settings apply.
    const { user, clientSettings: settings } = state.globalState;
    const display = eventDisplay(event, {
      isClient: true,
      id: user.id,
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
    return shownEvent(event, display);
  };
}
