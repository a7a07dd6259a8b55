import type { FamilyMember } from '#clients/data/client-family.service';
import type { Client } from '#core/models/clients/client';

/** The list adds the family; the client's tabs have added what the client holds. */
export type AssignedClient = Client & {
  readonly familyAccounts?: readonly FamilyMember[];
  readonly assignedMemberships?: readonly { readonly membership_id: string }[];
  readonly assignedPackages?: readonly { readonly package_id: string }[];
};

/** With a client, and without `isNew`, an editor assigns its template. */
export interface Assigning {
  readonly client?: AssignedClient;
  readonly isNew: boolean;
}
