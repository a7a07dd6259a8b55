/*
 * Shows, edits and removes the members of a family of client accounts. A family is one main
 * account plus the clients whose `parent_family_account_id` names it, so it is one level deep.
 * `familyOf` finds the whole family from any member, and both changing actions first pass
 * `refuseLockedFamily`.
 */
import { Client } from '#core/models/clients/client';
import { ByClient, ByTrainer, NO_PERMISSION, Refusal, Room, trainerOrClient } from '../engine/action';
import type { Db } from '../records/db';
import type { ClientRecord } from '../records/people';
import { addClient, removeClient } from '../rules/clients/clients';
import { takeTexts, text } from '../rules/texts';

export const families: Room = {
  get: {
    [Client.GET_FAMILY_ACCOUNTS_REQUEST]: trainerOrClient(({ db, body, clientFor }) => {
      // The main account is part of the list, so a length of 1 means a client without family, who
      // gets an empty list.
      const family = familyOf(db, clientFor(body.client_id));
      return family.length > 1 ? family.map(memberAnswer) : [];
    }),
  },

  set: {
    [Client.SET_FAMILY_ACCOUNT_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      const { db, clock, body, clientFor } = call;
      refuseLockedFamily(call);
      // The id sent may also be that of a sub-client: `familyOf` climbs to the main account, so a
      // new member is attached to that one and no second level arises.
      const [parent, ...children] = familyOf(db, clientFor(body.parent_client_id));
      // Checked before `addClient`, or a refusal would leave a nameless account behind.
      if (!text(body.first) || !text(body.last)) throw new Refusal('Please enter first & last name');
      // With an id, the member must be found within this family; any other id gives undefined and
      // is refused below. Without one, a new account takes over email and trainer from the main
      // account.
      const member = body.client_id
        ? [parent, ...children].find(({ id }) => id === text(body.client_id))
        : addClient(db, clock, {
            email: parent.email,
            trainer_id: parent.trainer_id,
            parent_family_account_id: parent.id,
          });
      if (!member) throw new Refusal('This account is not part of the family');
      takeTexts(member, body, ['first', 'last', 'family_member_relationship']);
    }),
  },

  delete: {
    [Client.DELETE_FAMILY_ACCOUNT_REQUEST]: trainerOrClient('CLIENTS', (call) => {
      refuseLockedFamily(call);
      const member = call.clientFor(call.body.delete_id);
      // An account without a parent id is a main account; removing it here would leave its
      // sub-clients pointing at a missing parent.
      if (!member.parent_family_account_id) throw new Refusal('The main account of a family cannot be removed here');
      removeClient(call.db, call.clock, member);
    }),
  },
};

/** The main account first. */
function familyOf(db: Db, client: ClientRecord): [ClientRecord, ...ClientRecord[]] {
  // A client without a parent, or whose parent record is gone, counts as the main account.
  const parent = db.clients.get(client.parent_family_account_id) ?? client;
  return [parent, ...db.clients.where({ parent_family_account_id: parent.id })];
}

/**
 * `main_account` is derived, not stored: 1 without a parent id, otherwise 0.
 */
const memberAnswer = (client: ClientRecord) => ({
  id: client.id,
  first: client.first,
  last: client.last,
  status: client.status,
  photo_filename_webpath: client.photo,
  color: client.color,
  family_member_relationship: client.family_member_relationship,
  main_account: client.parent_family_account_id ? 0 : 1,
  parent_family_account_id: client.parent_family_account_id,
});

/** Clients change their own family unless the business forbids it; a sub-client never does. */
function refuseLockedFamily({ business, user, isClient }: ByTrainer | ByClient): void {
  // Both conditions bind clients only; trainers pass whatever the setting says.
  const { disallow_clients_adding_family_members } = business.client_area_settings;
  if (isClient && (disallow_clients_adding_family_members || user.parent_family_account_id))
    throw new Refusal(NO_PERMISSION);
}
