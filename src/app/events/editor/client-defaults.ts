import { isSameId } from '../../core/data/records-by-id';
import { Client } from '../../core/models/client';
import { Trainer } from '../../core/models/trainer';
import { EventForm } from './event-form';

interface Choice {
  readonly trainers: readonly Pick<Trainer, 'id'>[];
  /** The editor may give the event to any trainer. */
  readonly mayChooseTrainer: boolean;
  readonly ownerId: string | undefined;
}

/** An event for one client goes to the client's own trainer, and a session at the client's own price. */
export function clientDefaults(
  client: Pick<Client, 'trainer_id' | 'default_session_cost'>,
  isClass: boolean,
  { trainers, mayChooseTrainer, ownerId }: Choice,
): Partial<EventForm> {
  const trainer = trainers.find(({ id }) => isSameId(id, client.trainer_id || ownerId));
  return {
    ...(mayChooseTrainer && trainer && { trainer_id: trainer.id }),
    ...(!isClass && client.default_session_cost && { cost: client.default_session_cost }),
  };
}
