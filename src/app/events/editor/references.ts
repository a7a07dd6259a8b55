/*
 * Gathers the lists that an event editor offers and narrows the trainers and clients to what the
 * user may work with. injectReferences has to be called in an injection context, but the functions
 * it returns keep the services and can be called at a later time. load asks for five lists at
 * once, while the clients are fetched apart through clientsOf. Who the user is and what is
 * permitted is read again on each call of editor(), so no copy of it is held here.
 */
import { inject } from '@angular/core';
import { EventLocationService } from '../../calendar/data/event-location.service';
import { ClassTmpService, SessionTmpService } from '../../calendar/data/templates.service';
import { ClientService } from '../../core/data/client.service';
import { EventCategoryService } from '../../core/data/event-category.service';
import { findById } from '../../core/data/records-by-id';
import { TrainerService } from '../../core/data/trainer.service';
import { ClassTemplate } from '../../core/models/class-template';
import { Client } from '../../core/models/client';
import { EventCategory } from '../../core/models/event-category';
import { EventLocation } from '../../core/models/event-location';
import { SessionTemplate } from '../../core/models/session-template';
import { isTrainer, Trainer } from '../../core/models/trainer';
import { BusinessService } from '../../core/rules/business.service';
import { StorageService } from '../../core/storage/storage.service';
import { EventForm } from './event-form';
import { Editor, trainersFor } from './event-start';

export interface References {
  readonly trainers: readonly Trainer[];
  readonly categories: readonly EventCategory[];
  readonly locations: readonly EventLocation[];
  readonly classTemplates: readonly ClassTemplate[];
  readonly sessionTemplates: readonly SessionTemplate[];
}

/**
 * Empty lists rather than null, so readers can loop over them before anything has been loaded.
 */
export const NO_REFERENCES: References = {
  ...{ trainers: [], categories: [], locations: [], classTemplates: [], sessionTemplates: [] },
};

/** What an event is made of: the lists to choose from. The services keep copies, so that a visit seldom asks. */
export function injectReferences() {
  const business = inject(BusinessService);
  const categoryService = inject(EventCategoryService);
  const classTmpService = inject(ClassTmpService);
  const clientService = inject(ClientService);
  const locationService = inject(EventLocationService);
  const sessionTmpService = inject(SessionTmpService);
  const storage = inject(StorageService);
  const trainerService = inject(TrainerService);

  const editor = (): Editor => ({
    staffId: storage.getUser().trainer_id,
    mayEditAll: business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION),
    mayEditOwn: business.trainerAllowed(Trainer.CALENDAR_OWN_EDIT_PERMISSION),
  });

  /** There can be thousands. Some staff see the clients of others only where these are booked. */
  function clientsOf({ id, clientSelected }: EventForm): Promise<readonly Client[]> {
    const { staffId } = editor();
    const isOwnOnly = business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    // The narrower request needs three things: a saved event, a user with a trainer id, and the
    // permission that limits them to assigned clients. If one is absent, as the id is for a new
    // event, the whole list is asked for.
    return id && staffId && isOwnOnly ? clientService.getAll(true, staffId, clientSelected) : clientService.getAll();
  }

  async function load(event: EventForm): Promise<References> {
    // The results are taken by position, so the names and the calls must stay in the same order.
    // One failed request rejects the whole load.
    const [trainers, categories, locations, classTemplates, sessionTemplates] = await Promise.all([
      // Who has left may still be the trainer of this event.
      trainerService.getAllWithDefault({ isShowAssignedDeactive: true, trainerId: event.trainer_id }),
      categoryService.getAll(),
      locationService.getAll(),
      classTmpService.getAllWithDefault(),
      sessionTmpService.getAllWithDefault(),
    ]);
    // toSorted makes a new array, which leaves the order of the service's own copy alone. With
    // 'base' sensitivity, 'studio b' and 'Studio B' count as equal and keep the order they came
    // in.
    return {
      ...{ categories, classTemplates, sessionTemplates },
      trainers: trainerChoices(trainers, event),
      locations: locations.toSorted((a, b) => a.name.localeCompare(b.name, undefined, { sensitivity: 'base' })),
    };
  }

  function trainerChoices(trainers: readonly Trainer[], event: EventForm): readonly Trainer[] {
    const staff = trainers.filter(isTrainer);
    // An event that can't be edited gets the staff without the limit by permission.
    if (event.disabled_edition) return staff;
    const allowed = trainersFor(staff, editor());
    // Looks in the unfiltered list, so an entry that isTrainer drops is still found when the event
    // has it. If the user may pick only trainer 3 and the saved event has trainer 5, the choices
    // are 3 and then 5; without this the current trainer would be absent from the list.
    const current = event.id && !findById(allowed, event.trainer_id) && findById(trainers, event.trainer_id);
    return current ? [...allowed, current] : allowed;
  }

  /** Whose availability the user may set. */
  const windowTrainers = async () => trainersFor(await trainerService.getAll(), editor());

  return { editor, load, clientsOf, windowTrainers };
}
