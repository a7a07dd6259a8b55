import { inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { injectReadReferenceLists } from '#calendar/data/reference-lists';
import { injectRowDisplay } from '#calendar/widgets/row-display';
import { findById } from '#core/base/records-by-id';
import { ToastService } from '#core/feedback/toast.service';
import { orEmpty } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';

/**
 * Reads the event of a trainer's page anew, with what its row would say: the page was opened with those of a list, and
 * keeps that while the names of staff and locations do not load. Who may not read the event by itself reads the list again
 * that led to it.
 */
export function injectReadEvent() {
  const displayOf = injectRowDisplay();
  const eventService = inject(EventService);
  const readLists = injectReadReferenceLists();
  const state = inject(StateService);
  const toast = inject(ToastService);

  function fromList(id: string) {
    const { upcoming, past } = state.dashboardState;
    const { events: ofClient } = state.clientsState.management;
    const list = [ofClient.past, ofClient.upcoming, past, upcoming].find(({ items }) => findById(items, id));
    return list?.renew(findById(list.items, id));
  }

  return async (id: string) => {
    const [reply, lists] = await Promise.all([
      eventService.getById(id),
      readLists({ isShowAllDeactive: true }).catch(toast.failure),
    ]);
    const event = dataOf(orEmpty(reply), null) ?? (await fromList(id));
    return event && { event, display: lists && displayOf(event, lists) };
  };
}
