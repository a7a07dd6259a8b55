import { Event } from '../models/calendar/event';
import { CalendarState } from './slices/calendar';
import { ClientsState } from './slices/clients';
import { DashboardState } from './slices/dashboard';

interface EventLists {
  readonly dashboardState: DashboardState;
  readonly clientsState: ClientsState;
  readonly calendarState: CalendarState;
}

/** An event is held in several lists: this updates it in all of them, or removes it when `changes` is null. */
export function patchEvent(lists: EventLists, id: string, changes: Partial<Event> | null): void {
  const isMeant = (event: Event) => String(event.id) === id;
  const patched = (event: Event) => {
    const Model = event.constructor as new (record: object) => Event;
    return Object.assign(new Model(event), changes);
  };

  const { upcoming, past, booking, availableClasses } = lists.dashboardState;
  const { events: ofClient } = lists.clientsState.management;
  for (const list of [
    upcoming,
    past,
    booking,
    availableClasses,
    availableClasses.calendar,
    ofClient.upcoming,
    ofClient.past,
    lists.calendarState.events,
  ]) {
    if (!list.items.some(isMeant)) continue;
    if (changes) list.change(id, patched);
    else list.remove(id);
  }
}
