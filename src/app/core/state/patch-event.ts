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
  const patch = (events: readonly Event[]) => {
    if (!events.some(isMeant)) return events;
    return changes
      ? events.map((event) => (isMeant(event) ? patched(event) : event))
      : events.filter((event) => !isMeant(event));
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
  ]) {
    if (!list.items.some(isMeant)) continue;
    if (changes) list.change(id, patched);
    else list.remove(id);
  }
  const view = lists.calendarState;
  view.events = patch(view.events);
  view.currentEvents = patch(view.currentEvents);
  const days = Object.entries(view.weeKEventsGroupDate).map(([day, events]) => [day, patch(events)] as const);
  view.weeKEventsGroupDate = Object.fromEntries(days.filter(([, events]) => events.length));
}
