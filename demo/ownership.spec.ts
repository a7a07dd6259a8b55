/*
 * Checks that records are reachable only for those they belong to and for staff with the right,
 * and that bad input is refused without changing anything. Some tests put a small action into a
 * Service of their own to try the general checks apart from the real actions; the others send
 * requests to the running demo as different people. The demo's clients are arranged so that dana
 * belongs to the trainer mara, which makes her a stranger to jonas and omar but not to tom.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { User } from '#core/models/account/user';
import { Calendar } from '#core/models/calendar/calendar';
import { Event } from '#core/models/calendar/event';
import { Client } from '#core/models/clients/client';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { SharedDocument } from '#core/models/clients/shared-document';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { Action, anyClient, Body, Room, trainerOrClient, when } from './engine/action';
import { Service } from './engine/service';
import { newPasswordPage } from './rules/accounts/passwords';
import { balanceOf } from './rules/payments/money';
import { PASSWORD } from './sample/sign-ins';
import { Demo, startDemo } from './start';
import { Caller, Reply } from './testing/caller';

let demo: Demo;
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00', dist: 'public' });
  demo.db.clients.get(demo.sample.dana.id)!.trainer_id = demo.sample.mara.id;
});
afterEach(() => demo.stop());

const as = (name: string) => new Caller(demo).signIn(`${name}@northside.example`);
const NO_PERMISSION = 'No permission';

/**
 * Runs the action under the name probe in a service that has no other, with the token of a real
 * sign-in. It returns the error text if the request is refused, and otherwise what the action
 * returned, so a test can compare either with one value.
 */
async function ask(name: string, actions: Action | Action[], body: Body) {
  const room: Room = { get: { probe: actions } };
  const { token } = await as(name);
  const answer = await new Service(demo.db, demo.clock, [room]).answer('get', 'probe', { ...body, token }, String);
  const { result, error } = answer as { result?: { probe: unknown }; error?: string };
  return error ?? result?.probe;
}

describe('an action that checks nothing itself', () => {
  // Returns the body it was given, so getting the body back proves that the request passed the
  // checks made before the action ran.
  const echo = trainerOrClient(({ body }) => body);
  const ofDana = () => {
    const client_id = demo.sample.dana.id;
    const membership = demo.db.client_memberships.find({ client_id, upfront_paid: 0 })!;
    return {
      note: demo.db.client_notes.find({ client_id })!.id,
      period: demo.db.periods.find({ of_id: membership.id })!.id,
    };
  };

  // The rows are functions because the ids exist only after the demo has started. They cover the
  // forms an id may take: a number, an item of a list, a part of a text like '1, 7', and a member
  // deep inside other objects.
  it.each<[string, (ids: ReturnType<typeof ofDana>) => Body]>([
    ['a record', ({ note }) => ({ delete_id: Number(note) })],
    ['a record that belongs through its parent', ({ period }) => ({ item_id: period })],
    ['one of a list', ({ note }) => ({ ids: ['1', note] })],
    ['one of a joined list', ({ note }) => ({ note_ids: `1, ${note}` })],
    ['a nested one', ({ note }) => ({ rows: [{ details: { id: note } }] })],
  ])('is refused %s of a stranger', async (_, bodyOf) => {
    const body = bodyOf(ofDana());
    // Jonas is staff without access to dana and omar is another client, so both are refused; dana
    // herself and tom get through with the same body.
    expect(await ask('jonas', echo, body)).toBe(NO_PERMISSION);
    expect(await ask('omar', echo, body)).toBe(NO_PERMISSION);
    expect(await ask('dana', echo, body)).toEqual(body);
    expect(await ask('tom', echo, body)).toEqual(body);
  });

  it('lets a client name its sub-client, and no stranger', async () => {
    const { ana, lia, dana } = demo.sample;
    // The sign-in chooses ana among the clients of her family, and the session then covers lia
    // too.
    const { token } = await new Caller(demo).signIn(ana.email, { family_client_id: ana.id });
    const service = new Service(demo.db, demo.clock, [{ get: { probe: echo } }]);
    const name = (id: string) => service.answer('get', 'probe', { token, client_ids: [ana.id, id] }, String);
    expect(await name(lia.id)).toMatchObject({ result: { probe: { client_ids: [ana.id, lia.id] } } });
    expect(await name(dana.id)).toEqual({ error: NO_PERMISSION });
  });

  it('is opened by anyClient to staff alone, and in the named members alone', async () => {
    const { note } = ofDana();
    // Only note_id is opened. The same note under id is still refused, and so is another client
    // under either name.
    const open = anyClient(echo, 'note_id');
    expect(await ask('jonas', open, { note_id: note })).toEqual({ note_id: note });
    expect(await ask('jonas', open, { id: note })).toBe(NO_PERMISSION);
    expect(await ask('omar', open, { note_id: note })).toBe(NO_PERMISSION);
  });
});

it('answers each form of an action by its own function', async () => {
  const forms = [
    trainerOrClient(() => 'other'),
    when(
      { mode: 'pause' },
      trainerOrClient(() => 'paused'),
    ),
  ];
  expect(await ask('tom', forms, { mode: 'pause' })).toBe('paused');
  expect(await ask('tom', forms, { mode: 'resume' })).toBe('other');
});

it('shows a private session to no other client', async () => {
  const booked = demo.db.event_clients.where({ client_id: demo.sample.dana.id });
  // The first booking of dana's that is not for a class, since classes are open to others.
  const { event_id } = booked.find((booking) => !demo.db.events.get(booking.event_id)!.is_class)!;
  const { envelope } = await (
    await as('gina')
  ).get(Event.GET_RECURRING_BOOKING_PERMISSIONS_REQUEST, { class_id: event_id });
  expect(envelope).toEqual({ error: NO_PERMISSION });
});

it("keeps limited staff from the kiosk records and holdings of others' clients", async () => {
  const { dana, mara } = demo.sample;
  const details = { business_id: dana.business_id, client_id: dana.id, trainer_id: mara.id };
  const record = demo.db.kiosk_records.add({ ...details, date: '2026-03-01 08:00:00', method: 'TRAINER' });
  const jonas = await as('jonas');
  const checkIn = { client_id: dana.id, date: '2026-03-02 09:00:00' };
  // With an id the request changes an existing record, which is refused. The same request without
  // an id adds a check-in and is allowed to this staff member.
  const changed = await jonas.set(KioskSettings.SET_KIOSK_RECORD_REQUEST, { ...checkIn, id: record.id });
  expect([changed.envelope.error, record.date]).toEqual([NO_PERMISSION, '2026-03-01 08:00:00']);
  expect((await jonas.set(KioskSettings.SET_KIOSK_RECORD_REQUEST, checkIn)).member).toMatchObject({ success: 1 });

  const question = { clients_ids: [dana.id], eventtype: 'class', event_date: '2026-03-03' };
  // Holdings of a client out of reach are left out of the answer without an error, while tom finds
  // dana's under her id.
  expect((await jonas.get(Event.GET_SPECIFY_SERVICE_REQUEST, question)).member).toEqual({});
  expect((await (await as('tom')).get(Event.GET_SPECIFY_SERVICE_REQUEST, question)).member).toHaveProperty(dana.id);
});

/**
 * The rows of the table are built before any demo runs, so each one gets the records as an
 * argument and looks up its ids only when it is sent.
 */
type Ask = (caller: Caller, records: Demo['db']) => Promise<Reply>;

it.each<[string, Ask]>([
  [
    'form answers',
    (caller, { form_answers }) => caller.get('client_answers', { client_id: form_answers.all()[0]!.client_id }),
  ],
  ['a form answer to remove', (caller, { form_answers }) => caller.delete('client_answer', form_answers.all()[0]!.id)],
  [
    'stored cards',
    (caller, { payment_methods }) => {
      const { client_id } = payment_methods.find({ gateway: 'stripe' })!;
      return caller.set(PaymentGateway.MANAGE_STRIPE_REQUEST, { action: 'get', client_id });
    },
  ],
  [
    'a card to remove',
    (caller, { payment_methods }) => {
      const { id: card_id, client_id } = payment_methods.find({ gateway: 'stripe' })!;
      return caller.set(PaymentGateway.MANAGE_STRIPE_REQUEST, { action: 'delete', client_id, card_id });
    },
  ],
  [
    'a program to remove',
    (caller, { program_assignments }) => caller.delete(WorkoutProgram.PROGRAM_ASSIGN, program_assignments.all()[0]!.id),
  ],
])('opens %s of a client only to staff with the right', async (_, send) => {
  // The refused caller goes first: some rows remove a record, and it has to be still there when
  // tom sends the same request.
  expect((await send(await as('ines'), demo.db)).envelope.error).toBe(NO_PERMISSION);
  expect((await send(await as('tom'), demo.db)).envelope.error).toBeUndefined();
});

it("opens a direct debit's contract under an id that cannot be guessed", async () => {
  const { client_id } = demo.db.recurring_payments.find({ state: 'running', business_id: demo.sample.northside.id })!;
  demo.sample.northside.payment_gateway = 'debitsuccess';
  const { member } = await (
    await as('tom')
  ).get(PaymentGateway.GET_CLIENT_DEBITSUCCESS_CONTRACT_REQUEST, { client_id });
  const open = (id: string) => fetch(`${demo.url}/demo/pts/clientpaycontracts/getcontractpdf/contract_id/${id}`);
  expect((await open((member as { id: string }[])[0]!.id)).status).toBe(200);
  // The ids of the payments themselves must not open a contract; only the id handed out in the
  // answer does.
  for (const { id } of demo.db.recurring_payments.all()) expect((await open(id)).status).toBe(404);
});

describe('passwords', () => {
  const isSignedIn = async (caller: Caller) => !(await caller.get(User.USER_LOGINED_CODE)).envelope.error;

  it('end the other sessions when changed, and all when reset', async () => {
    // Two sessions of one person: the one that changes the password goes on, and the other ends.
    const [phone, tablet] = [await as('dana'), await as('dana')];
    const new_password = { old_password: PASSWORD, new_password: 'another-day', new_password_confirm: 'another-day' };
    await phone.set(User.UPDATE_CLIENT_PERSONAL_SETTINGS_REQUEST, { new_password });
    expect([await isSignedIn(phone), await isSignedIn(tablet)]).toEqual([true, false]);

    const page = newPasswordPage(demo.db, demo.clock, demo.db.logins.find({ person_id: demo.sample.dana.id })!);
    // The page is posted as a plain form without a session, and afterwards even the phone that
    // made the last change is signed out.
    await fetch(`${demo.url}/${page}`, { method: 'POST', body: new URLSearchParams({ password: 'a-third-day' }) });
    expect(await isSignedIn(phone)).toBe(false);
  });

  it('cannot be guessed from inside a session', async () => {
    const owner = await as('owner');
    const check = async (password: string) => (await owner.set(User.CHECK_TRAINER_PASS_REQUEST, { password })).member;
    for (let guess = 0; guess < 5; guess++) await check(`guess-${guess}`);
    // After five wrong guesses the right password is refused as well, so the answer does not
    // reveal that it was right. A minute later it is accepted.
    expect(await check(PASSWORD)).toEqual({ error: expect.stringContaining('Too many attempts') });
    demo.clock.move({ minutes: 1 });
    expect(await check(PASSWORD)).toEqual({ success: 1 });
  });
});

describe('a malformed request', () => {
  // JSON has no Infinity, so it comes as a text. 1e21 is where JavaScript starts to write numbers
  // with an exponent, which no longer reads as a plain amount.
  it.each(['Infinity', -20, 1e21])('stores no cost of %s', async (cost) => {
    const { dana, mara } = demo.sample;
    const owner = await as('owner');
    const before = dana.default_session_cost;
    const client = await owner.set(Client.API_REQUEST, { ...dana, cid: dana.id, default_session_cost: cost });
    // Apart from the error, the stored cost has to be the one from before the request.
    expect([client.envelope.error, dana.default_session_cost]).toEqual([expect.stringContaining('The amount'), before]);
    const session = { date: '2026-03-20', time: '07:00', duration_hours: 1, trainer_id: mara.id, clients: [dana.id] };
    expect((await owner.set(Event.CODE, { ...session, cost })).envelope.error).toContain('The amount');
  });

  it('is refused without a fault or a loss', async () => {
    const owner = await as('owner');
    const member = demo.db.group_members.all()[0]!;
    // The list of groups is missing here. Reading that as an empty list would take the client out
    // of its groups.
    const groups = await owner.set(Client.SAVE_CLIENT_GROUPS, { client_id: member.client_id });
    expect([groups.envelope.error, demo.db.group_members.get(member.id)]).toEqual([expect.any(String), member]);
    const checkIn = await owner.set(Event.SET_CHECKIN_REQUEST, { checkin_clients_data: [null] });
    const frames = await owner.get(Calendar.GET_BLOCKED_FRAMES_REQUEST, { load_month: 'March' });
    for (const { envelope } of [checkIn, frames]) expect(envelope.error).toEqual(expect.any(String));
    // 'constructor' is a name that plain objects inherit, so a bare lookup by extension would find
    // something for it.
    const upload = await owner.upload(SharedDocument.API_REQUEST, { files: new File(['x'], 'a.constructor') });
    expect(upload.envelope.error).toContain('not accepted');
    // A lone percent sign is not a valid escape. With an extension it must name a file and gives
    // 404; without one, anything but a server fault will do.
    expect((await fetch(`${demo.url}/%.js`)).status).toBe(404);
    expect((await fetch(`${demo.url}/%`)).status).not.toBe(500);
    // None of the requests above may have left an entry in the log.
    expect(demo.log).toEqual([]);
  });
});

it('finishes an event with the credit of a member, not with a charge', async () => {
  const { openClass, member } = demo.sample;
  const booking = demo.db.event_clients.find({ event_id: openClass.id, client_id: member.id })!;
  const balance = balanceOf(demo.db, member.id);
  await (await as('owner')).set(Event.FINISH_RECONCILE_REQUEST, { event_id: openClass.id });
  expect(booking).toMatchObject({ is_reconciled: 1, paid_by: 'membership' });
  // The balance is compared with the one from before, so a charge made beside the used credit
  // would show.
  expect(balanceOf(demo.db, member.id)).toBe(balance);
});
