import { hasNoTrainer } from '#clients/data/client-record';
import { isSameId } from '#core/base/records-by-id';
import { Client } from '#core/models/clients/client';
import { Trainer } from '#core/models/account/trainer';
import { EventForm } from './event-form';

interface Choice {
  readonly trainers: readonly Pick<Trainer, 'id'>[];
  /** The editor may give the event to any trainer. */
  readonly mayChooseTrainer: boolean;
  readonly ownerId: string | undefined;
}

/**
 * An event for one client goes to the client's own trainer, and a session at the client's own price. A saved class
 * keeps its trainer.
 */
export function clientDefaults(
  client: Pick<Client, 'trainer_id' | 'default_session_cost'>,
  { id, is_class }: Pick<EventForm, 'id' | 'is_class'>,
  { trainers, mayChooseTrainer, ownerId }: Choice,
): Partial<EventForm> {
  const wanted = hasNoTrainer(client) ? ownerId : client.trainer_id;
  const trainer = trainers.find(({ id: trainerId }) => isSameId(trainerId, wanted));
  return {
    ...(mayChooseTrainer && trainer && !(id && is_class) && { trainer_id: trainer.id }),
    ...(!is_class && client.default_session_cost && { cost: client.default_session_cost }),
  };
}
