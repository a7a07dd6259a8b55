/*
 * Gives a client the summary of everything held: packages, memberships and products, as objects
 * keyed by id. Packages and memberships are selected by `isListed`, turned into answers and then
 * split into a current and a history part by their type. Products have no such split.
 */
import { Event } from '#core/models/calendar/event';
import { client, Room } from '../engine/action';
import { clientMembershipAnswer, clientPackageAnswer, clientProductAnswer } from '../rules/services/holdings';

export const holdings: Room = {
  get: {
    /** What the family shares is listed while it can be used; the history is the client's own. */
    [Event.GET_STORE_SUMMARY_REQUEST]: client(({ db, clock, user }) => {
      // The client's own holdings are listed whatever their type. One shared by a family member
      // needs to be active as well, so it vanishes from this client's summary once cancelled.
      const isListed = (held: { client_id: string; type: string; share_with: readonly string[] }) =>
        held.client_id === user.id || (isActive(held) && held.share_with.includes(user.id));
      const packages = db.client_packages
        .where((held) => isListed(held) && !held.deleted)
        .map((held) => clientPackageAnswer(db, held));
      const memberships = db.client_memberships
        .where(isListed)
        .map((held) => clientMembershipAnswer(db, held, clock.day()));
      // The split reads `type` from the answers, not from the records, so the answer functions
      // must keep that field.
      return {
        packages: byId(packages.filter(isActive)),
        packages_history: byId(packages.filter((held) => !isActive(held))),
        memberships: byId(memberships.filter(isActive)),
        memberships_history: byId(memberships.filter((held) => !isActive(held))),
        products: byId(db.client_products.where({ client_id: user.id }).map((held) => clientProductAnswer(db, held))),
      };
    }),
  },
};

const isActive = ({ type }: { type: string }) => type === 'active';
/**
 * Integer-like ids are enumerated in ascending order by JavaScript, whatever the order of the
 * rows, so a sort before this call would be lost for them.
 */
const byId = <T extends { id: string }>(rows: readonly T[]) => Object.fromEntries(rows.map((row) => [row.id, row]));
