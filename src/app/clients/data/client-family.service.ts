import { Service } from '@angular/core';
import { Client, FamilyMember } from '#core/models/clients/client';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

export type { FamilyMember };

interface FamilyMemberBody {
  readonly parent_client_id: string;
  /** Missing for a new member. */
  readonly client_id?: string;
  readonly first?: string;
  readonly last?: string;
  readonly family_member_relationship?: string;
}

/** The family accounts of a client. */
@Service()
export class ClientFamilyService extends ApiService {
  getFamilyAccounts = (client_id: string) =>
    this.hapiGet<readonly FamilyMember[]>(Client.GET_FAMILY_ACCOUNTS_REQUEST, { client_id });
  saveFamilyAccount = (member: FamilyMemberBody) =>
    this.hapiSet<ApiActionResult>(Client.SET_FAMILY_ACCOUNT_REQUEST, member);
  deleteFamilyAccount = (id: string) => this.hapiDelete(Client.DELETE_FAMILY_ACCOUNT_REQUEST, id);
}
