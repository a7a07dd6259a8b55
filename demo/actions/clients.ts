/*
 * Answers the requests on a trainer's clients, from their groups, notes and bookings to their
 * status and removal. Handlers are filed by verb and request code, and a wrapper such as `trainer`
 * or `trainerOrClient` names who may call and with which rights. Most of them turn the id in the
 * body into a record through `clientFor` first, and use the id of that record for every further
 * lookup. Records are changed in place, and a `Refusal` carries the message for the caller. A
 * status change dated ahead is only noted down here, and `catchUp` carries it out when its day has
 * come.
 */
import { Client } from '#core/models/clients/client';
import { anyClient, ByTrainer, done, NO_PERMISSION, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import type { ClientNoteRecord, ClientRecord, ClientStatus } from '../records/people';
import { soonestFirst } from '../rules/calendar/events';
import { clientAnswers, clientAnswersFor, customFields } from '../rules/clients/client-answers';
import { bookingSummary, holdingsSummary, moneySummary, trainingSummary } from '../rules/clients/client-summary';
import { changeClient, inactivate, preferencesFrom, removeClient } from '../rules/clients/clients';
import { eventAnswers } from '../rules/calendar/event-answers';
import { fullName } from '../rules/accounts/people';
import { flag, idsFrom, int, takeTexts, text } from '../rules/texts';
import { assessmentSummary } from '../rules/training/assessments';

/**
 * How many bookings `pageOfBookings` puts on one page.
 */
const PAGE = 20;

/**
 * The order of the keys is the order in which `clientsByGroups` lists the statuses. The `Record`
 * type makes the compiler ask for a title as soon as a status is added.
 */
const STATUS_GROUPS: Readonly<Record<ClientStatus, string>> = {
  active: 'Active clients',
  lead: 'Active leads',
  inactive: 'Inactive',
};

export const clients: Room = {
  get: {
    [Client.GET_CLIENT_INFO_REQUEST]: anyClient(
      trainer((call) => {
        const client = call.db.clients.get(call.body.client_id);
        if (!client) throw new Refusal('This client no longer exists');
        // `clientAnswersFor` works on a list, so the client goes in as a list of one and the only
        // answer is taken out again.
        return clientAnswersFor(call, [client])[0];
      }),
    ),
    [Client.GET_CUSTOM_FIELDS_REQUEST]: trainer(({ db }) => customFields(db.custom_fields.all())),

    [Client.CLIENTS_GROUPS]: trainer(({ db }) => db.client_groups.all().map(({ id, name }) => ({ id, name }))),
    [Client.GET_CLIENTS_BY_GROUPS]: trainer(clientsByGroups),

    [Client.GET_NOTES_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      db.client_notes
        .where({ client_id: clientFor(body.client_id).id, deleted: 0 })
        .sort((a, b) => b.created_date.localeCompare(a.created_date) || Number(b.id) - Number(a.id))
        .map(noteAnswer),
    ),

    [Client.UPCOMING_EVENTS_REQUEST]: trainer('CLIENTS', (call) => pageOfBookings(call, 'upcoming')),
    [Client.PAST_EVENTS_REQUEST]: trainer('CLIENTS', (call) => pageOfBookings(call, 'past')),

    [Client.SUMMARY_REQUEST]: trainerOrClient('CLIENTS', ({ db, clock, business, body, clientFor, isClient, may }) => {
      const { id } = clientFor(body.summary_client_id);
      // Spreading `false` adds no keys, so a trainer without CLIENTS_FINANCE gets an answer in
      // which the money part is absent rather than empty. Clients get that part without the right.
      return {
        ...((isClient || may('CLIENTS_FINANCE')) && moneySummary(db, clock, id)),
        ...holdingsSummary(db, clock, business, id),
        ...bookingSummary(db, clock, id),
        ...trainingSummary(db, clock, id),
        ...assessmentSummary(db, id),
      };
    }),
    [Client.GET_COMMUNICATION_PREFERENCES_REQUEST]: trainerOrClient(
      'CLIENTS',
      ({ body, clientFor }) => clientFor(body.client_id).communication_preferences,
    ),
  },

  set: {
    [Client.API_REQUEST]: trainer('CLIENTS', (call) => {
      const { db, clock, body, clientFor, isRestricted } = call;
      // Without `cid` there is no known client, and `changeClient` receives undefined in its
      // place. The answer then carries the id as `new_id` instead of `old_id`.
      const known = body.cid ? clientFor(body.cid) : undefined;
      // The restriction applies only when a status is sent and differs from the stored one. A form
      // that sends the whole client back with its status unchanged therefore still gets through.
      // The check must run before `changeClient`, because afterwards the old status may be gone.
      const isNewStatus = known && 'status' in body && body.status !== known.status;
      if (isNewStatus && isRestricted('PREVENT_CHANGING_CLIENT_STATUS')) throw new Refusal(NO_PERMISSION);
      const client = changeClient(db, clock, known, body);
      return { new_client: clientAnswers(db, [client])[0], [known ? 'old_id' : 'new_id']: client.id };
    }),

    [Client.CLIENT_STATUS]: trainerOrClient(
      'CLIENTS',
      '!PREVENT_CHANGING_CLIENT_STATUS',
      ({ db, clock, body, clientFor, isClient }) => {
        const client = clientFor(body.client_id);
        const date = text(body.date_former);
        // Days are compared as text, which works as long as they are written year first. A later
        // day is only stored and answered with result 1. Today, a past day or an empty date goes
        // on to `inactivate` at once, and so does any request from a client, whatever date it
        // names.
        if (!isClient && date > clock.day()) {
          client.force_status_former_at = date;
          return { result: 1, date };
        }
        inactivate(db, clock, client);
        return isClient ? undefined : { result: 2, date: '' };
      },
    ),
    [Client.CLIENT_CLEAR_FORCE_DATE]: done(
      trainer('CLIENTS', '!PREVENT_CHANGING_CLIENT_STATUS', ({ body, clientFor }) => {
        // An empty date is enough to call the change off, since `catchUp` passes over clients
        // without one.
        clientFor(body.client_id).force_status_former_at = '';
      }),
    ),

    [Client.SET_EXTEND_FIELDS_REQUEST]: trainer('CLIENTS', ({ body, clientFor }) =>
      takeTexts(clientFor(body.client_id), body, ['goals', 'injuries', 'medical_conditions', 'plan', 'nutrition']),
    ),
    [Client.BILLING_ADDRESS_REQUEST]: trainer('CLIENTS', ({ body, clientFor }) => {
      const client = clientFor(body.cid);
      takeTexts(client, body, ['billing_address', 'billing_city', 'billing_state', 'billing_zip']);
      client.use_billing_address = flag(body.use_billing_address);
    }),
    [Client.SET_COMMUNICATION_PREFERENCES_REQUEST]: trainerOrClient('CLIENTS', ({ body, clientFor }) => {
      const client = clientFor(body.client_id);
      client.communication_preferences = preferencesFrom(body, client.communication_preferences);
    }),

    [Client.EDIT_CLIENTS_GROUP]: trainer('CLIENTS', ({ db, body }) => {
      const name = text(body.name);
      if (body.action !== 'del' && !name) throw new Refusal('Please enter clients group name');
      // `void` drops the value of the expression, so adding and renaming answer with nothing.
      if (body.action === 'add') return void db.client_groups.add({ name });
      const group = db.client_groups.get(body.id);
      if (!group) throw new Refusal('This group no longer exists');
      if (body.action === 'edit') return void (group.name = name);
      // Memberships go before the group, so that no row is left pointing to a group that is gone.
      db.group_members.remove({ group_id: group.id });
      db.client_groups.remove({ id: group.id });
    }),
    [Client.SAVE_CLIENT_GROUPS]: trainer('CLIENTS', ({ db, body, clientFor }) => {
      const { id: client_id } = clientFor(body.client_id);
      // This check has to come before the removal below, or a malformed request would take the
      // client out of every group. An empty list is valid and does just that.
      if (!Array.isArray(body.groups_ids)) throw new Refusal('Please choose the groups');
      db.group_members.remove({ client_id });
      // The list sent replaces the former one completely. Ids without a group yield an empty list
      // in `flatMap` and so drop out silently.
      const groups = idsFrom(body.groups_ids).flatMap((id) => db.client_groups.get(id) ?? []);
      for (const { id: group_id } of groups) db.group_members.add({ group_id, client_id });
    }),

    [Client.NOTE_REQUEST]: trainer('CLIENTS', ({ db, clock, body, clientFor }) => {
      const { id: client_id } = clientFor(body.client_id);
      const note_body = String(body.note_body ?? '');
      if (!note_body) throw new Refusal('Please enter a note');
      // With a `note_id` this is an edit, and `noteOf` refuses a note of another client. Without
      // one a new note is added, dated today.
      const note = body.note_id
        ? noteOf(db, client_id, body.note_id)
        : db.client_notes.add({ client_id, note_body, created_date: clock.day(), deleted: 0 });
      note.note_body = note_body;
      // An empty date keeps what the note has: today for a new note, the earlier date for an
      // edited one.
      note.created_date = text(body.created_date) || note.created_date;
      return { success: 1, new_note: noteAnswer(note) };
    }),
    [Client.UNDO_NOTE_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) => {
      // Deleting a note only sets its mark, so the text is still there to bring back. `noteOf`
      // does not look at the mark and finds deleted notes too.
      noteOf(db, clientFor(body.client_id).id, body.note_id).deleted = 0;
    }),
  },

  delete: {
    [Client.API_REQUEST]: trainer('CLIENTS', ({ db, clock, body, clientFor }) =>
      removeClient(db, clock, clientFor(body.delete_id)),
    ),
    [Client.NOTE_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) => {
      const note = db.client_notes.get(body.delete_id);
      if (!note) throw new Refusal('This note no longer exists');
      // The request names only the note, so the client is reached through it. The result is not
      // needed, but the call stands before the change so that a refusal leaves the note as it was.
      clientFor(note.client_id);
      note.deleted = 1;
    }),
  },

  catchUp: (db, clock) => {
    // An empty date is falsy and never due. Using `<=` rather than equality also picks up days
    // that passed without a run.
    const isDue = ({ force_status_former_at: date }: ClientRecord) => date && date <= clock.day();
    for (const client of db.clients.where(isDue)) inactivate(db, clock, client);
  },
};

const noteAnswer = ({ id, created_date, note_body }: ClientNoteRecord) => ({ id, created_date, note_body });

/**
 * A missing note gives undefined, which equals no client id, so it meets the same refusal as a
 * note that belongs to another client.
 */
function noteOf(db: ByTrainer['db'], client_id: string, id: unknown): ClientNoteRecord {
  const note = db.client_notes.get(id);
  if (note?.client_id !== client_id) throw new Refusal('This note no longer exists');
  return note;
}

/** The events nearest to now come first. */
function pageOfBookings(call: ByTrainer, when: 'upcoming' | 'past') {
  const { db, clock, body, clientFor } = call;
  const client_id = clientFor(body.client_id).id;
  const booked = db.event_clients
    .where({ client_id, has_left: 0 })
    .flatMap(({ event_id }) => db.events.get(event_id) ?? []);
  const inOrder = soonestFirst(booked);
  const now = clock.time();
  // An event at exactly `now` counts as upcoming, so the two lists neither overlap nor leave a
  // gap. The past part is reversed because `inOrder` runs from old to new.
  const events =
    when === 'upcoming'
      ? inOrder.filter(({ date }) => date >= now)
      : inOrder.filter(({ date }) => date < now).reverse();
  // Pages count from 1: page 3 starts at 40 and shows entries 40 to 59. Zero and negative pages
  // become the first one.
  const from = (Math.max(1, int(body.page)) - 1) * PAGE;
  return eventAnswers(call, events.slice(from, from + PAGE));
}

/** Groups by their names, and after them one entry for each status unless the caller hides these. */
function clientsByGroups({ db, body, sees }: ByTrainer) {
  // Builds the entry for groups and statuses alike, keeping only clients the caller may see.
  // Status entries have no `group_id` key.
  const entry = (clients: readonly ClientRecord[], group_id?: string) => ({
    ...(group_id && { group_id }),
    clients: clients.filter(sees).map((client) => ({ id: client.id, name: fullName(client) })),
  });
  const groups = db.client_groups.all().map(({ id, name }) => {
    const members = db.group_members
      .where({ group_id: id })
      .flatMap(({ client_id }) => db.clients.get(client_id) ?? []);
    return [name, entry(members, id)] as const;
  });
  const statuses = Object.entries(STATUS_GROUPS)
    .filter(
      ([status]) =>
        !flag(body.hide_groups_with_statuses) && (status !== 'inactive' || flag(body.show_inactive_clients_group)),
    )
    .map(([status, title]) => [title, entry(db.clients.where({ status: status as ClientStatus }))] as const);
  // Emptiness is judged after the filter by `sees`, so a group whose members are all hidden from
  // the caller disappears as well, unless empty groups are asked for.
  const shown = [...groups, ...statuses].filter(([, { clients }]) => clients.length || flag(body.show_empty_groups));
  return shown.length ? Object.fromEntries(shown) : [];
}
