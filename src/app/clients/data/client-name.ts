import { fullName } from '#core/format/words';
import { Client } from '#core/models/clients/client';

/** The accounts of a family come without `full_name`. */
export const nameOf = (client: Client) => client.full_name || fullName(client);
