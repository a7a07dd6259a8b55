/*
 * Turns a request into a call that knows its caller. `admit` passes actions open to anyone through
 * unchanged; for the others `identify` follows the token to a session and its account, narrows
 * `db` to that business, and attaches either staff or client rights. The ownership check comes
 * last because it relies on those rights, and the body it returns replaces the one sent.
 */
import type { Db } from '../records/db';
import { recordsOf } from '../records/db';
import type { ClientRecord, Permission, TrainerRecord } from '../records/people';
import type { Row } from '../records/table';
import { accountOfSession } from '../rules/accounts/accounts';
import { text } from '../rules/texts';
import { Action, ByClient, ByTrainer, Call, Callers, NO_PERMISSION, Refusal, Right, SessionExpired } from './action';
import { checkOwnership, ownersOf } from './ownership';

/** Finds out who calls, and refuses whoever may not use the action or see the records that the request names. */
export function admit(action: Action, call: Call): Call | ByTrainer | ByClient {
  if (action.callers.anyone) return call;
  const signed = identify(action.callers, call);
  return { ...signed, body: checkOwnership(signed, action) };
}

function identify(callers: Callers, call: Call): ByTrainer | ByClient {
  const session = call.all.sessions.find({ token: call.token, ended: '' });
  const account = session && accountOfSession(call.all, session);
  if (!account) throw new SessionExpired();

  const { business } = account;
  const db = recordsOf(call.all, business.id);
  const signed = { ...call, db, business, session };
  if (account.kind === 'client') {
    if (!callers.client) throw new Refusal(NO_PERMISSION);
    return { ...signed, ...rightsOfClient(db, account.person), isClient: true, user: account.person };
  }
  const trainer = account.person;
  const rights = rightsOfTrainer(db, trainer);
  // Each listed right must be granted, and an empty list admits all staff, since `every` holds for
  // an empty array. Without a list only an action for owners passes, so one meant for clients
  // refuses even the owner.
  const isAllowed = callers.trainer
    ? callers.trainer.every((right) => isGranted(right, rights))
    : callers.owner && trainer.is_owner;
  if (!isAllowed) throw new Refusal(NO_PERMISSION);
  return { ...signed, ...rights, isClient: false, user: trainer };
}

type Rights = Pick<ByTrainer, 'may' | 'isRestricted' | 'clientFor' | 'sees'>;

/**
 * A row without a known owner counts as the business's own and is visible; a shared one needs just
 * one owner who is mine.
 */
const seeing = (db: Db, isMine: (client: ClientRecord) => boolean) => (row: Row) => {
  const owners = ownersOf(db, row).flatMap((id) => db.clients.get(id) ?? []);
  return !owners.length || owners.some(isMine);
};

function rightsOfTrainer(db: Db, trainer: TrainerRecord): Rights {
  const isRestricted = (key: Permission) => !trainer.is_owner && trainer.permissions.includes(key);
  const sees = isRestricted('ACCESS_ASSIGNED_CLIENTS_DATA')
    ? seeing(db, ({ trainer_id }) => trainer_id === trainer.id)
    : () => true;
  return {
    sees,
    may: (right) => !!trainer.is_owner || trainer.permissions.includes(right),
    isRestricted,
    clientFor: (id) => {
      const client = db.clients.get(id);
      if (!client) throw new Refusal('This client no longer exists');
      if (!sees(client)) throw new Refusal(NO_PERMISSION);
      return client;
    },
  };
}

function rightsOfClient(db: Db, user: ClientRecord): Rights {
  // Works downwards only: a parent account sees its family members, but being one gives no sight
  // of the parent.
  const sees = seeing(db, (client) => client === user || client.parent_family_account_id === user.id);
  return {
    sees,
    may: () => false,
    isRestricted: () => false,
    clientFor: (id) => {
      const client = text(id) ? db.clients.get(id) : user;
      if (!client || !sees(client)) throw new Refusal(NO_PERMISSION);
      return client;
    },
  };
}

function isGranted(right: Right, { may, isRestricted }: Rights): boolean {
  if (typeof right !== 'string') return right.some(may);
  // For the owner both forms pass, since `may` is true and `isRestricted` false whatever the key.
  return right.startsWith('!') ? !isRestricted(right.slice(1) as Permission) : may(right as Permission);
}
