/*
 * Checks the demo service from outside, through callers that sign in and send actions as a browser
 * would, and then looks into the demo's own records to see what really changed. The tests cover
 * the shape of answers, the rights of staff and clients, and the means by which a test can steer
 * answers, read requests and move the clock. Each test starts with a fresh demo and a signed-in
 * owner. Fixed numbers, such as four assigned clients or 58 clients in all, come from the sample
 * data and change with it.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Client } from '#core/models/clients/client';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { tablesOf } from './records/db';
import { PASSWORD } from './sample/sign-ins';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
let owner: Caller;
// Tests delete notes, close accounts and move the clock, so each needs a demo of its own. The
// fixed time keeps everything that is dated relative to today the same from run to run.
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00' });
  owner = await new Caller(demo).signIn('owner@northside.example');
});
afterEach(() => demo.stop());

/**
 * One constant for every case, so that a caller cannot tell from the answer why the session is
 * over.
 */
const EXPIRED = { error: 'Login session has expired. Please log in again.', error_code: 403 };

describe('the envelope', () => {
  it('names the member that holds the data', async () => {
    const { envelope } = await owner.get(Client.CLIENTS_GROUPS);
    expect(envelope).toEqual({
      message: Client.CLIENTS_GROUPS,
      result: { [Client.CLIENTS_GROUPS]: expect.any(Array) },
    });
  });

  // The three refusals for an unknown id must hold nothing but the error. The empty note at the
  // end is different: its error stands both at the top and inside the member named after the
  // action.
  it('of a refusal has no result where any result would read as success', async () => {
    const { dana } = demo.sample;
    const refusedGet = await owner.get(Client.GET_NOTES_REQUEST, { client_id: 'none' });
    const refusedDelete = await owner.delete(Client.NOTE_REQUEST, 'none');
    const refusedDone = await owner.set(Client.CLIENT_CLEAR_FORCE_DATE, { client_id: 'none' });
    for (const { envelope } of [refusedGet, refusedDelete, refusedDone])
      expect(envelope).toEqual({ error: expect.any(String) });

    const { envelope } = await owner.set(Client.NOTE_REQUEST, { client_id: dana.id, note_body: '' });
    const error = 'Please enter a note';
    expect(envelope).toEqual({ error, message: Client.NOTE_REQUEST, result: { [Client.NOTE_REQUEST]: { error } } });
  });

  // Here `success` appears twice, at the top of the result and under the action's name, and
  // `toEqual` allows nothing else in it.
  it('of a deletion says success beside the member too', async () => {
    const note = demo.db.client_notes.all()[0]!;
    const { envelope } = await owner.delete(Client.NOTE_REQUEST, Number(note.id));
    expect(envelope.result).toEqual({ success: 1, [Client.NOTE_REQUEST]: { success: 1 } });
  });

  // Eli has to sign in before the owner changes his status, because the point is that a session
  // already open stops working. The first caller in the loop has never signed in at all.
  it('tells an ended session, and a closed or switched-off account, in the same way', async () => {
    const dana = await new Caller(demo).signIn('dana@northside.example');
    await dana.send(User.LOGOUT_REQUEST, { token: dana.token });
    const eli = await new Caller(demo).signIn('eli@northside.example');
    await owner.set(Client.CLIENT_STATUS, { client_id: demo.sample.eli.id, date_former: null });
    for (const caller of [new Caller(demo), dana, eli]) {
      expect((await caller.get(User.USER_LOGINED_CODE)).envelope).toEqual(EXPIRED);
    }
  });

  it('is a bare HTTP error for an unknown action or invalid JSON, and the log names the action', async () => {
    // Every plain object inherits a property called 'constructor', so a careless lookup of the
    // action by name would find something. The log holds exactly one line afterwards, so the
    // broken JSON leaves none.
    expect((await owner.get('constructor')).status).toBe(404);
    expect((await owner.send('/data/get/clients/', '{"token":')).status).toBe(400);
    expect(demo.log).toEqual([expect.stringContaining('get constructor')]);
  });
});

describe('rights', () => {
  // The second column only serves the title of the test. All rows ask about Dana, so the last one
  // shows that a client is refused even for her own record.
  it.each([
    ['ines@northside.example', 'a key that is missing', Client.GET_NOTES_REQUEST],
    ['ines@northside.example', 'a key that clients do without', Client.GET_COMMUNICATION_PREFERENCES_REQUEST],
    ['dana@northside.example', 'a trainer action asked by a client', Client.GET_NOTES_REQUEST],
  ])('refuse %s: %s', async (email, _, action) => {
    const caller = await new Caller(demo).signIn(email);
    const { envelope } = await caller.get(action, { client_id: demo.sample.dana.id });
    expect(envelope).toEqual({ error: 'No permission' });
  });

  // `toBe` compares identity: after the attempted deletion the very same object must still be in
  // the table, not an equal copy.
  it('end at the business, whatever id is sent', async () => {
    const stranger = demo.db.clients.find({ email: 'paid@lakeside.example' })!;
    const { envelope } = await owner.get(Client.GET_CLIENT_INFO_REQUEST, { client_id: stranger.id });
    expect(envelope).not.toHaveProperty('result');
    await owner.delete(Client.API_REQUEST, stranger.id);
    expect(demo.db.clients.get(stranger.id)).toBe(stranger);
  });

  // An email field is what marks a client shown in full. Jonas must get it for his four and no
  // others, and asking for Dana's notes by id must not get round that.
  it('show staff with assigned clients only the names of the others', async () => {
    const jonas = await new Caller(demo).signIn('jonas@northside.example');
    const clients = (await jonas.get(Client.CODE)).member as Record<string, unknown>[];
    expect(clients.filter((client) => 'email' in client)).toHaveLength(4);
    const { envelope } = await jonas.get(Client.GET_NOTES_REQUEST, { client_id: demo.sample.dana.id });
    expect(envelope).toEqual({ error: 'No permission' });
  });

  // All three flags start at 1. The save for Dana must change nothing, the one for Lia sets hers
  // to 0, and Ana's stays, which shows that the id sent is used and not that of the person signed
  // in.
  it('let a client act for itself and its family alone', async () => {
    const { ana, lia, dana } = demo.sample;
    const caller = await new Caller(demo).signIn('family@northside.example', { family_client_id: ana.id });
    const save = (client_id: string) =>
      caller.set(Client.SET_COMMUNICATION_PREFERENCES_REQUEST, { client_id, sms_payment_notifications: 0 });
    await save(dana.id);
    await save(lia.id);
    const flags = [dana, lia, ana].map((client) => client.communication_preferences.sms_payment_notifications);
    expect(flags).toEqual([1, 0, 1]);
  });

  it('tell clients little about the staff', async () => {
    const dana = await new Caller(demo).signIn('dana@northside.example');
    const [first] = (await dana.get(Trainer.CODE)).member as object[];
    // `toMatchObject` ignores extra fields but compares arrays in full, so IS_TRAINER must be the
    // only permission shown, although Mara holds them all.
    expect(first).toMatchObject({ first_name: 'Mara', permissions: ['IS_TRAINER'] });
    expect(first).not.toHaveProperty('email');
  });
});

describe('a test', () => {
  it('steers any action', async () => {
    const ask = () => owner.get(Client.CODE);
    // With `times: 1` the rule is used up by the first request, and the second gets the real list.
    // The later rules have no limit, yet each gives way to the next one set for the same action.
    demo.on(Client.CODE, { fail: 503, times: 1 });
    expect((await ask()).status).toBe(503);
    expect((await ask()).member).toHaveLength(58);
    demo.on(Client.CODE, { refuse: 'Not today' });
    expect((await ask()).envelope).toEqual({ error: 'Not today' });
    demo.on(Client.CODE, { expire: true });
    expect((await ask()).envelope).toEqual(EXPIRED);
    demo.on(Client.CODE, { delay: 60 });
    const start = performance.now();
    await ask();
    // Asks for 55 and not the full 60 milliseconds, as timers and the clock that measures them may
    // differ slightly.
    expect(performance.now() - start).toBeGreaterThan(55);
  });

  // `lose` lets the work happen and drops only the answer: the caller sees a 504, but the note is
  // stored. A client that simply tries again would add it twice.
  it('loses the answer to work that is done, or refuses without a word', async () => {
    const { id: client_id } = demo.sample.dana;
    const notes = () => demo.db.client_notes.where({ client_id, note_body: 'Twice' });
    const add = () => owner.set(Client.NOTE_REQUEST, { client_id, note_body: 'Twice' });
    demo.on(`set ${Client.NOTE_REQUEST}`, { lose: true, times: 1 });
    expect((await add()).status).toBe(504);
    expect(notes()).toHaveLength(1);

    // The rule names just the verb, so it meets the next `set` of any action. An empty refusal
    // gives `success: false` with no error text, and the count of notes stays at one.
    demo.on('set', { refuse: '', times: 1 });
    expect((await add()).envelope).toEqual({
      result: { [Client.NOTE_REQUEST]: { success: false } },
      message: Client.NOTE_REQUEST,
    });
    expect(notes()).toHaveLength(1);
    // The refusal was good for one request, so this note goes through and makes two.
    await add();
    expect(notes()).toHaveLength(2);
  });

  // The card number is cut to four digits and the cvc is gone altogether. The login is matched
  // loosely, so the loop at the end is what proves the password absent; it searches all requests
  // so far, the owner's own sign-in included.
  it('reads what was received, without secrets', async () => {
    await owner.login({ email: 'dana@northside.example', password: PASSWORD, save_password: 1 });
    await owner.set('no_such_card', { ccnumber: '4242 4242 4242 4242', cvc: '123' });
    const [login, card] = demo.requests.slice(-2);
    expect(login).toMatchObject({
      action: User.LOGIN_REQUEST,
      body: { email: 'dana@northside.example', save_password: 1 },
    });
    expect(card?.body).toEqual({ ccnumber: '4242' });
    for (const secret of [PASSWORD, owner.token]) expect(JSON.stringify(demo.requests)).not.toContain(secret);
  });

  // Picks a client who has a date for leaving. Nothing is called between moving the clock and
  // asking again, so the new status must be worked out by the time that answer is given.
  it('moves the clock, and the records follow before the next answer', async () => {
    const leaving = demo.db.clients.find(({ force_status_former_at }) => force_status_former_at)!;
    const statusNow = async () => {
      const { member } = await owner.get(Client.GET_CLIENT_INFO_REQUEST, { client_id: leaving.id });
      return (member as { status: string }).status;
    };
    expect(await statusNow()).toBe('active');
    demo.clock.move({ days: 7 });
    expect(await statusNow()).toBe('inactive');
  });
});

// A Set drops duplicates, so its size falls below the number of ids as soon as two records share
// one, even in different tables.
it('gives every record an id of its own, whatever its kind', () => {
  const ids = tablesOf(demo.db).flatMap((table) => table.all().map(({ id }) => id));
  expect(new Set(ids).size).toBe(ids.length);
});
