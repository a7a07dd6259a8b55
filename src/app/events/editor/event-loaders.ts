import { inject } from '@angular/core';
import { EventService } from '../../calendar/data/event.service';
import { findById } from '../../core/data/records-by-id';
import { Client } from '../../core/models/client';
import { Workout } from '../../core/models/workout';
import { rowsOf } from '../../core/state/list-state';
import { EventForm, WaitingListEntry } from './event-form';

/** What belongs to one event and is loaded beside it. */
export function injectEventLoaders() {
  const eventService = inject(EventService);

  return {
    workouts: async ({ id }: EventForm) =>
      rowsOf(await eventService.getWorkout(id)).map((record) => new Workout(record)),

    waitingList: async ({ id }: EventForm, clients: readonly Client[]) =>
      rowsOf(await eventService.getWaitingList(id)).map((entry) => waitingEntry(entry, clients)),

    /** Clients who could not be moved into the class. */
    waitingListFailed: async ({ id }: EventForm, clients: readonly Client[]) =>
      rowsOf(await eventService.getWaitingListFailed(id)).map(({ id: list_id, client_id, client_name }) =>
        waitingEntry({ id: client_id, list_id, name: client_name }, clients),
      ),
  };
}

function waitingEntry(
  entry: Pick<WaitingListEntry, 'id' | 'list_id' | 'name'>,
  clients: readonly Client[],
): WaitingListEntry {
  const { first = '', last = '', photo_filename_webpath: photo = '' } = findById(clients, entry.id) ?? {};
  return { ...entry, first, last, photo };
}
