/*
 * Fills the demo's records directly, without requests, with clients of the sample owner. Names are
 * put together from two lists by index, so each run gets the same ones.
 */
import { recordsOf } from '../../demo/records/db';
import { newClient } from '../../demo/records/people';
import type { Demo } from '../../demo/start';

/**
 * With 17 first and 16 last names the pairs come round after 272 clients. Index 17 is Marta
 * Keane-Kowal, one of those that the bench finds by typing "marta k".
 */
const FIRST = 'Marta Mark Maria Mason Amir Zoë Liam Noor Oskar Priya Quinn Rosa Sven Tama Uma Víctor Wen'.split(' ');
const LAST = 'Kowal Keane Abara Brandt Costa Dubois Eriksen Fahey García Hale Ito Jovic Lund Moreau Ng Ortiz'.split(
  ' ',
);

/** Adds clients until the sample business has `count` of them. */
export function fillClients({ db: all }: Demo, count: number): void {
  const owner = all.trainers.find({ email: 'owner@northside.example' })!;
  const db = recordsOf(all, owner.business_id);
  // Starts at the number already there, so a second call with the same count adds nothing.
  for (let index = db.clients.all().length; index < count; index++) {
    db.clients.add({
      ...newClient('2024-01-01 09:00:00'),
      first: FIRST[index % FIRST.length]!,
      last: `${LAST[index % LAST.length]}-${LAST[Math.floor(index / 300) % LAST.length]}`,
      email: `client${index}@northside.example`,
      trainer_id: owner.id,
    });
  }
}
