import { TestBed } from '@angular/core/testing';
import { Event } from '../models/calendar/event';
import { StateService } from './state.service';

class CalendarTile extends Event {
  get label() {
    return `${this.description}${this.cancelled ? ' (cancelled)' : ''}`;
  }
}

function open() {
  const state = TestBed.inject(StateService);
  const { dashboardState, calendarState, clientsState } = state;
  const { upcoming: ofClient } = clientsState.management.events;
  const events = ['Yoga', 'Run'].map((description, index) => new CalendarTile({ id: String(index + 1), description }));
  dashboardState.upcoming.items = events;
  ofClient.items = events.slice(0, 1);
  calendarState.events.items = events;
  const labels = (list: readonly Event[]) => list.map((event) => (event as CalendarTile).label).join(', ');
  const shown = () => [
    labels(dashboardState.upcoming.items),
    labels(ofClient.items),
    labels(calendarState.events.items),
  ];
  return { state, shown };
}

test('a changed event is changed wherever it stands, and stays what it was', () => {
  const { state, shown } = open();
  const { past } = state.dashboardState;
  const untouched = past.items;
  state.patchEvent('1', { cancelled: true });
  const both = 'Yoga (cancelled), Run';
  expect(shown()).toEqual([both, 'Yoga (cancelled)', both]);
  // A new list would make one that is being loaded ask again.
  expect(past.items).toBe(untouched);
});

test('a removed event is gone from everywhere', () => {
  const { state, shown } = open();
  state.patchEvent('1', null);
  expect(shown()).toEqual(['Run', '', 'Run']);
});
