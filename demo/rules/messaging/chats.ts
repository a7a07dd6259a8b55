import { createHmac, randomBytes } from 'node:crypto';
import type { ClientRecord, TrainerRecord } from '../../records/people';
import { fullName } from '../accounts/people';

type Person = ClientRecord | TrainerRecord;

/** What a real service shares with its chat provider. */
const SECRET = randomBytes(32);

export const signatureOf = (userId: string): string => createHmac('sha256', SECRET).update(userId).digest('hex');

const chatUser = (person: Person) => ({ id: person.id, name: fullName(person) });

export const chatIdentity = (me: Person, receiver?: Person) => ({
  appId: 'demo',
  currentUser: chatUser(me),
  receiver: receiver && chatUser(receiver),
  token: signatureOf(me.id),
});
