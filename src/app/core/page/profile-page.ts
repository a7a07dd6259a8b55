import { Trainer } from '../models/account/trainer';

/**
 * Who may open a page of a client's profile. An open client alone is not enough: other pages set the managed client too,
 * for staff who may not open the client list.
 */
export const PROFILE_PAGE = { needsClient: true, permissions: [Trainer.CLIENTS_PERMISSION] } as const;
