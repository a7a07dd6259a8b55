/*
 * Fetches trainers, locations and client settings side by side and hands the first two on as one
 * object.
 */
import { inject } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { injectFreshNames } from '#calendar/data/reference-lists';
import { TrainerService } from '#core/data/trainer.service';
import { Trainer } from '#core/models/account/trainer';
import { EventLocation } from '#core/models/calendar/event-location';
import { UserService } from '#session/data/user.service';

interface RowLists {
  readonly trainers: readonly Trainer[];
  readonly locations: readonly EventLocation[];
}

/** The active trainers and the locations that event rows name, read with the client settings on each visit. */
export function injectRowLists() {
  // `inject` works only in an injection context, so callers must run this function from a field
  // initialiser or a constructor.
  const eventLocationService = inject(EventLocationService);
  const trainerService = inject(TrainerService);
  const userService = inject(UserService);

  return injectFreshNames<RowLists>({ trainers: [], locations: [] }, async () => {
    // The settings reply is awaited but not kept. If one of the three calls fails, neither list is
    // returned.
    const [trainers, locations] = await Promise.all([
      trainerService.getAll(),
      eventLocationService.getAll(),
      userService.getClientSettings(),
    ]);
    return { trainers, locations };
  });
}
