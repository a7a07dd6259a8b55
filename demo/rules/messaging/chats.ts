/*
 * Describes the two sides of a chat by id and name; the token is made from the speaker's id alone,
 * and the receiver is optional.
 */
import { signatureOf } from '../../engine/secrets';
import type { ClientRecord, TrainerRecord } from '../../records/people';
import { fullName } from '../accounts/people';

type Person = ClientRecord | TrainerRecord;

const chatUser = (person: Person) => ({ id: person.id, name: fullName(person) });

export const chatIdentity = (me: Person, receiver?: Person) => ({
  appId: 'demo',
  currentUser: chatUser(me),
  receiver: receiver && chatUser(receiver),
  token: signatureOf(me.id),
});
