import type { FamilyMember } from '#clients/data/client-family.service';
import type { Client } from '#core/models/clients/client';

/** The list adds the family. */
export type AssignedClient = Client & { readonly familyAccounts?: readonly FamilyMember[] };

/** With a client, and without `isNew`, an editor assigns its template. */
export interface Assigning {
  readonly client?: AssignedClient;
  readonly isNew: boolean;
}
