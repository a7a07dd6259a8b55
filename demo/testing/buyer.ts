import { recordsOf } from '../records/db';
import { addClient } from '../rules/clients/clients';
import { addMethod, CARD } from '../sample/payment-methods';
import { startDemo } from '../start';
import { Caller } from './caller';

/** The sample business with its owner signed in, and a new client with a card whom no room's sample touches. */
export async function startWithBuyer() {
  const demo = await startDemo({ now: '2026-03-02 09:00' });
  const db = recordsOf(demo.db, demo.sample.northside.id);
  const owner = await new Caller(demo).signIn('owner@northside.example');
  const client_id = addClient(db, demo.clock, { first: 'Bo', last: 'Buyer', email: 'bo@buyer.example' }).id;
  addMethod(db, client_id, 'Bo Buyer', CARD);
  return { demo, db, owner, client_id };
}
