import { inject } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { TrainerService } from '#core/data/trainer.service';
import { Trainer } from '#core/models/account/trainer';
import { EventLocation } from '#core/models/calendar/event-location';
import { onEnter } from '#core/page/on-enter';
import { live } from '#core/state/live';
import { UserService } from '#session/data/user.service';

/** The active trainers and the locations that event rows name, read with the client settings on each visit. */
export function injectRowLists() {
  const eventLocationService = inject(EventLocationService);
  const trainerService = inject(TrainerService);
  const userService = inject(UserService);
  const lists = live({ trainers: [] as readonly Trainer[], locations: [] as readonly EventLocation[] });

  async function load(): Promise<void> {
    const [trainers, locations] = await Promise.all([
      trainerService.getAll(),
      eventLocationService.getAll(),
      userService.getClientSettings(),
    ]);
    Object.assign(lists, { trainers, locations });
  }

  onEnter(() => void load());
  return { lists, load };
}
