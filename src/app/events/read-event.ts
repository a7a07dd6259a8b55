import { inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { injectReadReferenceLists } from '#calendar/data/reference-lists';
import { injectRowDisplay } from '#calendar/widgets/row-display';
import { ToastService } from '#core/feedback/toast.service';
import { orEmpty } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';

/**
 * Reads the event of a trainer's page anew, with what its row would say: the page was opened with those of a list, and
 * keeps that while the names of staff and locations do not load. Nothing for who may not read the event by itself.
 */
export function injectReadEvent() {
  const displayOf = injectRowDisplay();
  const eventService = inject(EventService);
  const readLists = injectReadReferenceLists();
  const toast = inject(ToastService);

  return async (id: string) => {
    const [reply, lists] = await Promise.all([
      eventService.getById(id),
      readLists({ isShowAllDeactive: true }).catch(toast.failure),
    ]);
    const event = dataOf(orEmpty(reply), null);
    return event && { event, display: lists && displayOf(event, lists) };
  };
}
