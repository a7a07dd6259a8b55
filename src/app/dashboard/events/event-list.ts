import { computed, inject } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { EventService } from '#calendar/data/event.service';
import { injectReferenceLists } from '#calendar/data/reference-lists';
import { injectTrainerFilter } from '#calendar/data/trainer-filter';
import { TrainerService } from '#core/data/trainer.service';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageKeys } from '#core/base/storage-keys';

const TRAINERS_DIALOG = lazyDialog(() =>
  import('#core/ui/pickers/trainer-selection').then((m) => m.TrainerSelectionComponent),
);

const LISTS = {
  upcoming: { request: 'getUpcomingEvent', filterKey: StorageKeys.TRAINER_FILTER_UPCOMING_KEY },
  past: { request: 'getPastEvent', filterKey: StorageKeys.TRAINER_FILTER_PAST_KEY },
} as const;

function injectPages(kind: keyof typeof LISTS) {
  const eventService = inject(EventService);
  const state = inject(StateService);
  const filter = injectTrainerFilter(LISTS[kind].filterKey);
  const slice = computed(() => state.dashboardState[kind]);
  // The first load may come before the page is entered.
  slice().filterIds = filter.read();
  const loadPage: LoadPage<Event> = async ({ page }) =>
    rowsOf(await eventService[LISTS[kind].request](page, slice().filterIds));
  return { filter, slice, loadPage };
}

/** A guard that lets everybody pass: the server answers while the page, and at a start the tab bar, are built. */
export function loadUpcoming(): true {
  const { slice, loadPage } = injectPages('upcoming');
  if (slice().isDue) void slice().load(loadPage);
  return true;
}

/** What the tabs of upcoming and past events share: loading, and the trainer filter. */
export function injectEventList(kind: keyof typeof LISTS) {
  const dialogs = inject(DialogService);
  const caches = [inject(TrainerService), inject(EventLocationService)];
  const references = injectReferenceLists();
  const { filter, slice, loadPage } = injectPages(kind);

  const load: LoadPage<Event> = (mark) => {
    if (mark.isForced) void Promise.all(caches.map((service) => service.refreshStorage())).then(references.load);
    return loadPage(mark);
  };

  async function onFilterClick(): Promise<void> {
    const list = slice();
    const result = await dialogs.open(TRAINERS_DIALOG, {
      trainers: references.lists().trainers.filter(({ is_deactivated }) => !is_deactivated),
      selectedIds: list.filterIds,
      isShowSelectAll: true,
      isManage: true,
    });
    if (!result?.isChanges) return;
    list.filterIds = result.selectedIds;
    filter.write(result.selectedIds);
  }

  const enter = () => (slice().filterIds = filter.read());
  const filterLabel = computed(() => (filter.isAllowed() ? 'Filter by trainer' : ''));
  return { slice, load, enter, references: references.lists, filterLabel, onFilterClick };
}
