import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

export interface ClientsGroup {
  readonly id: string;
  readonly name: string;
}

/** By their names, the groups and, when asked for, the statuses, which have no `group_id`. */
export type ClientsByGroup = Readonly<
  Record<string, { readonly group_id?: string; readonly clients: readonly ClientsGroup[] }>
>;

/** Each is 0 or 1. */
type GroupsFilter = Readonly<
  Record<'hide_groups_with_statuses' | 'show_inactive_clients_group' | 'show_empty_groups', number>
>;

type GroupChange =
  | { readonly action: 'add'; readonly name: string }
  | { readonly action: 'edit'; readonly id: string; readonly name: string }
  | { readonly action: 'del'; readonly id: string };

/** The groups that clients are sorted into. */
@Service()
export class ClientGroupsService extends ApiService {
  getClientsGroups = () => this.hapiGet<readonly ClientsGroup[]>(Client.CLIENTS_GROUPS);
  getClientsByGroup = (get_params: GroupsFilter) =>
    this.hapiGet<ClientsByGroup | readonly []>(Client.GET_CLIENTS_BY_GROUPS, { get_params });
  editClientsGroup = (change: GroupChange) => this.hapiSet<ApiActionResult>(Client.EDIT_CLIENTS_GROUP, change);
  saveClientGroups = (groups: { readonly client_id: string; readonly groups_ids: readonly string[] }) =>
    this.hapiSet<ApiActionResult>(Client.SAVE_CLIENT_GROUPS, groups);
}
