import { computed, inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { TrainerService } from '#core/data/trainer.service';
import { Client } from '#core/models/clients/client';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { ToastService } from '#core/feedback/toast.service';
import { keepFresh } from '#core/page/keep-fresh';
import { BusinessService } from '#core/rules/business.service';
import { itemState } from '#core/state/item-state';
import { StorageService } from '#core/storage/storage.service';
import { EventLocationService } from './event-location.service';

export class ReferenceLists {
  /** With the entry for events without a trainer, and the trainers who have left. */
  trainers: readonly Trainer[] = [];
  locations: readonly EventLocation[] = [];
  /** Those of classes and of sessions. */
  categories: readonly EventCategory[] = [];
}

type TrainerOptions = Parameters<TrainerService['getAllWithDefault']>[0];

/** Reads what events refer to. The services cache these lists, so a visit seldom sends a request. */
export function injectReadReferenceLists() {
  const eventCategoryService = inject(EventCategoryService);
  const eventLocationService = inject(EventLocationService);
  const trainerService = inject(TrainerService);

  return async (options: TrainerOptions): Promise<ReferenceLists> => {
    const [trainers, locations, categories] = await Promise.all([
      trainerService.getAllWithDefault(options),
      eventLocationService.getAll(),
      eventCategoryService.getAll(),
    ]);
    return { trainers, locations, categories };
  };
}

/** The same lists for a page of event rows, which is told of a failure but can do without. */
export function injectReferenceLists() {
  const business = inject(BusinessService);
  const clientService = inject(ClientService);
  const readLists = injectReadReferenceLists();
  const storage = inject(StorageService);

  /** There can be thousands of clients: call it only when the user opens a filter. */
  function clients(): Promise<readonly Client[]> {
    const { trainer_id } = storage.getUser();
    const isAssignedView =
      !!trainer_id && business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    return clientService.getAll(isAssignedView, trainer_id);
  }

  return { ...injectFreshNames(new ReferenceLists(), () => readLists({ isShowAllDeactive: true })), clients };
}

/** Keeps lists fresh that rows take names from. Each visit reads the caches, which know best how old they may be. */
export function injectFreshNames<T>(none: T, read: () => Promise<T>) {
  const toast = inject(ToastService);
  const slice = itemState<T>({ setting: none, timeRefresh: 0 });
  const load = () => slice.load(async () => (await read().catch(toast.failure)) ?? slice.setting);
  keepFresh(
    () => slice,
    load,
    () => false,
  );
  return { lists: computed(() => slice.setting), load };
}
