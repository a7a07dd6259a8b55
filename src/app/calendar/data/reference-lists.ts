import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { TrainerService } from '#core/data/trainer.service';
import { Client } from '#core/models/clients/client';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { live } from '#core/state/live';
import { StorageService } from '#core/storage/storage.service';
import { EventLocationService } from './event-location.service';

export class ReferenceLists {
  /** With the entry for events without a trainer, and the trainers who have left. */
  trainers: readonly Trainer[] = [];
  locations: readonly EventLocation[] = [];
  /** Those of classes and of sessions. */
  categories: readonly EventCategory[] = [];
}

/** What the events refer to. The services keep copies, so that a visit seldom asks. */
export function injectReferenceLists() {
  const business = inject(BusinessService);
  const eventCategoryService = inject(EventCategoryService);
  const clientService = inject(ClientService);
  const eventLocationService = inject(EventLocationService);
  const storage = inject(StorageService);
  const trainerService = inject(TrainerService);
  const lists = live(new ReferenceLists());

  let loading: Promise<void> | undefined;
  /** Asked for again while they are under way, they come once. */
  const load = () => (loading ??= read().finally(() => (loading = undefined)));

  async function read(): Promise<void> {
    const [trainers, locations, categories] = await Promise.all([
      trainerService.getAllWithDefault({ isShowAllDeactive: true }),
      eventLocationService.getAll(),
      eventCategoryService.getAll(),
    ]);
    Object.assign(lists, { trainers, locations, categories });
  }

  /** There can be thousands: they are read when somebody wants to choose. */
  function clients(): Promise<readonly Client[]> {
    const { trainer_id } = storage.getUser();
    const isAssignedView =
      !!trainer_id && business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    return clientService.getAll(isAssignedView, trainer_id);
  }

  return { lists, load, clients };
}
