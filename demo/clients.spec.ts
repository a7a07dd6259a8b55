/*
 * Checks the life of a client's record from several sides: the owner who adds, changes and deletes
 * it, the files that belong to it, and people who have no account yet and create one. Requests go
 * through a Caller, and the results are read from the answer, from a later request or straight
 * from the tables. The owner is signed in before each test; guests and clients get callers of
 * their own, so that their rights apply and not the owner's.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Client } from '#core/models/clients/client';
import { ClientFormsAction } from '#core/models/forms/client-forms';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { SharedDocument } from '#core/models/clients/shared-document';
import { User } from '#core/models/account/user';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { storeUpload } from './engine/files';
import { tablesOf } from './records/db';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
let owner: Caller;
beforeEach(async () => {
  demo = await startDemo({ now: '2026-03-02 09:00' });
  owner = await new Caller(demo).signIn('owner@northside.example');
});
afterEach(() => demo.stop());

describe('a client', () => {
  const record = { first: 'Nia', last: 'Blake', email: 'nia@mail.example', status: 'active', trainer_id: 0 };

  it('is added with a login, signs in, and takes everything along when deleted', async () => {
    const saved = await owner.set(Client.API_REQUEST, {
      ...record,
      is_not_suspended_account: 1,
      password: 'first-one',
    });
    const { new_id, new_client } = saved.member as { new_id: string; new_client: object };
    expect(new_client).toMatchObject({ full_name: 'Nia Blake', client_login_status: 'Activated', trainer_id: '' });
    // Gives the client a row in another table, so that the deletion has more to clear than the
    // record and its login.
    await owner.set(Client.NOTE_REQUEST, { client_id: new_id, note_body: 'Hello' });
    expect(await new Caller(demo).login({ email: record.email, password: 'first-one' })).toMatchObject({
      user: { id: new_id },
    });

    await owner.delete(Client.API_REQUEST, new_id);
    // Looks through every table for a row with the deleted id among its values, whatever the
    // column is called. A new table that refers to clients is therefore covered without a change
    // here.
    const left = tablesOf(demo.db).flatMap((table) => table.where((row) => Object.values(row).includes(new_id)));
    expect(left).toEqual([]);
  });

  it('keeps what a partial save does not name', async () => {
    const { dana } = demo.sample;
    // The cid makes this a change of an existing client; without one, as in the test before, the
    // same request adds a client.
    await owner.set(Client.API_REQUEST, { cid: dana.id, status: 'lead' });
    expect(dana).toMatchObject({ status: 'lead', occupation: 'Architect', birthday_year: 1988 });
    const { member } = await owner.get(Client.GET_CUSTOM_FIELDS_REQUEST);
    // The save named no custom fields, and those defined by the business must still be there.
    expect(Object.keys(member as object)).toHaveLength(2);
  });

  it('is saved with the custom fields of the whole business', async () => {
    const { dana } = demo.sample;
    const [shoes] = demo.db.custom_fields.all();
    // One key is the id of a stored field, the other belongs to none, so the save has to accept a
    // known and a new field together.
    const fields = (text: string) => ({ [shoes!.id]: text, '1772442000000': text });
    const payload = { cid: dana.id, custom_field: fields('40'), custom_field_label: fields('Size') };
    await owner.set(Client.API_REQUEST, payload);
    const { member } = await owner.get(Client.GET_CLIENT_INFO_REQUEST, { client_id: dana.id });
    const answered = Object.values((member as { custom_fields: object }).custom_fields);
    // Both fields come back with the label and value that were sent, the new one included.
    expect(answered).toEqual([1, 2].map(() => ({ label: 'Size', value: '40', show_on_client_side: 0 })));
  });

  it('of a family is invited to the login of the main account, however often', async () => {
    const parent = { first: 'Nia', last: 'Blake', email: 'nia@mail.example' };
    const { new_id } = (await owner.set(Client.API_REQUEST, parent)).member as { new_id: string };
    await owner.set(Client.SET_FAMILY_ACCOUNT_REQUEST, { parent_client_id: new_id, first: 'Kit', last: 'Blake' });
    // The child was created without an address of its own, so it is looked up through the id of
    // its main account.
    const { id: client_id } = demo.db.clients.find({ parent_family_account_id: new_id })!;
    await owner.set(Client.SEND_ACTIVATION_EMAIL, { client_id });
    await owner.set(Client.SEND_ACTIVATION_EMAIL, { client_id });
    // Two invitations for the child leave exactly one login for the address, and it belongs to the
    // parent. A second row, or one that names the child, would fail.
    expect(demo.db.logins.where({ email: parent.email }).map(({ person_id }) => person_id)).toEqual([new_id]);
  });

  it('checks in with a code of its own, unless its status keeps it out', async () => {
    const scan = async (client_id: string) =>
      (
        await owner.set(KioskSettings.SET_KIOSK_RECORD_REQUEST, {
          id: 0,
          client_id,
          date: '2026-03-02 09:00:00',
          method: 'CLIENT',
        })
      ).member;
    const known = demo.db.clients.find({ custom_qr_code: 'NORTH-7' })!;
    const lead = demo.db.clients.find({ status: 'lead' })!;
    // The code travels in the member that otherwise holds a client id, and the answer gives the id
    // of the client it was matched to.
    expect(await scan('NORTH-7')).toMatchObject({ success: 1, client_id: known.id });
    // Here the id itself is right, so the refusal comes from the status alone.
    expect(await scan(lead.id)).toHaveProperty('error');
    expect(await scan('')).toHaveProperty('error');
  });
});

describe('a file', () => {
  const file = (name: string, text = 'Hello') => new File([text], name);

  it('is stored under an address that does not hold its name, and served from there', async () => {
    // The name carries path parts, which must not decide where the file is kept; the listing may
    // still end in plan.txt, but the address must not contain it.
    await owner.upload(SharedDocument.API_REQUEST, { files: file('../../plan.txt') });
    const documents = (await owner.get(SharedDocument.API_REQUEST)).member as {
      public_filename: string;
      web_path: string;
    }[];
    const { web_path } = documents.find(({ public_filename }) => public_filename.endsWith('plan.txt'))!;
    expect(web_path).not.toContain('plan');
    const answer = await fetch(web_path);
    expect([await answer.text(), answer.headers.get('content-type')]).toEqual(['Hello', 'text/plain; charset=utf-8']);
  });

  // The page is refused for its kind and the text file for having no content, since the test above
  // shows that a .txt with the same 'Hello' is accepted.
  it.each([
    ['page.html', 'Hello'],
    ['empty.txt', ''],
  ])('%s is refused', async (name, text) => {
    const { member } = await owner.upload(SharedDocument.API_REQUEST, { files: file(name, text) });
    expect(member).toHaveProperty('error');
  });

  it('of more than 30 MB is refused', async () => {
    // 30 times 1024 times 1024 is 31457280 bytes; this file is one byte larger, the smallest that
    // has to be refused.
    const large = new File([new Uint8Array(30 * 1024 * 1024 + 1)], 'large.txt');
    await expect(storeUpload(demo.db, large)).rejects.toThrow('30Mb');
  });

  it('of the client can be changed by the client only where it is a vaccine proof', async () => {
    const dana = await new Caller(demo).signIn('dana@northside.example');
    // Picks a document of the given kind and tries to delete it as dana. The refusal stands in the
    // envelope of the answer and not in its member.
    const remove = (kind: string) =>
      dana.delete(SharedDocument.API_REQUEST, demo.db.documents.find((row) => row.kind === kind)!.id);
    expect((await remove('business')).envelope).toEqual({ error: 'No permission' });
    expect((await remove('client')).envelope).toEqual({ error: 'No permission' });
    expect((await remove('vaccine')).envelope).toHaveProperty('result');
  });

  it('replaces the photo before it', async () => {
    const { dana } = demo.sample;
    // Kept before the upload, because the upload writes the new address into this same record.
    const before = dana.photo;
    const { member } = await owner.upload(User.SET_CLIENT_AVATAR_REQUEST, {
      photo: file('new.png'),
      client_id: dana.id,
    });
    expect(member).toEqual({ photo: dana.photo });
    // The old file is gone from storage, not merely unlinked from the client.
    expect(demo.db.files.find({ address: before })).toBeUndefined();
    // This file differs from the accepted one only in its name, so the ending decides whether it
    // counts as a photo.
    expect(
      (await owner.upload(User.SET_CLIENT_AVATAR_REQUEST, { photo: file('new.pdf'), client_id: dana.id })).member,
    ).toHaveProperty('error');
  });
});

describe('somebody without an account', () => {
  const person = {
    firstname: 'Ivo',
    lastname: 'Lang',
    email: 'ivo@mail.example',
    password: 'long-enough',
    password2: 'long-enough',
  };

  it('signs up with a business, fills in its forms and meets them no more', async () => {
    const pt_id = demo.sample.northside.id;
    // The same caller stays in use from the sign-up to the login, so the requests after the login
    // are made as the new client.
    const guest = new Caller(demo);
    const forms = (await guest.get(ClientFormsAction.GET_SIGN_UP_FORMS, { pt_id })).member as { id: string }[];
    expect(forms).toHaveLength(1);
    const signUp = async (members: object) =>
      (await guest.set('signup_client', { ...person, pt_id, ...members })).member;
    // The phone number is missing here. Nothing is stored, because the next attempt with the same
    // address succeeds.
    expect(await signUp({})).toEqual({ errors: 'Please enter all fields' });
    expect(await signUp({ phone1: '0400', birthday: '1990-05-06', sms_payment_notifications: false })).toEqual({
      success: 1,
    });
    // The address now has an account, so a complete form is refused as well.
    expect(await signUp({ phone1: '0400' })).toHaveProperty('errors');

    const { user } = await guest.login({ email: person.email, password: person.password });
    expect(user).toMatchObject({ birthday: '1990-05-06' });
    const { id: client_id } = user as { id: string };
    await guest.set(ClientFormsAction.ADD_CLIENT_ANSWER, {
      form_id: forms[0]!.id,
      client_id,
      quests_builder_answer: '[]',
    });
    await guest.set(VaccineVerificationAction.CLIENT_VERIFIED, { client_id, vaccine_verified: 1 });
    expect(demo.db.clients.get(client_id)).toMatchObject({ vaccine_verified: 1 });
    const waiting = (await guest.get(ClientFormsAction.GET_FORCE_COMPLETE_FORMS)).member as { name: string }[];
    // The form answered above is no longer asked for, and only the one that is still open remains.
    expect(waiting.map(({ name }) => name)).toEqual(['Waiver']);
  });

  it('registers a business and is alone in it', async () => {
    const guest = new Caller(demo);
    // Hides the signed-in owner of the outer scope: in this test the name stands for plain form
    // data.
    const owner = {
      first: 'Ivo',
      last: 'Lang',
      email: person.email,
      password: person.password,
      password_confirm: person.password,
    };
    const register = async (webaddr: string) =>
      (await guest.set(User.REGISTER_REQUEST, { ...owner, webaddr, phone: '0400', country_id: '36', currency: 'AUD' }))
        .member;
    expect(await register('northside')).toEqual({ error: 'Sorry, this address is taken.' });
    expect(await register('ivolang')).toEqual({ success: 1 });
    await guest.login({ email: owner.email, password: owner.password });
    // The new business starts with no clients, although the demo's other businesses have some.
    expect((await guest.get(Client.CODE)).member).toEqual([]);
    const { id } = demo.db.businesses.find({ webaddr: 'ivolang' })!;
    // The common exercises are visible to the new business, while custom ones of other businesses
    // are not.
    expect(demo.db.exercises.of(id).find({ name: 'Back squat' })).toBeDefined();
    expect(demo.db.exercises.of(id).where({ is_custom_exercise: 1 })).toEqual([]);
  });
});

it('A forgotten password is replaced through the link of the mail, and through nothing else', async () => {
  const email = 'dana@northside.example';
  const ask = async (members: object) => (await new Caller(demo).set(User.RESET_PASSWORD_REQUEST, members)).member;
  // An unknown address gets the same answer as a known one, so the answer does not tell who has an
  // account.
  expect(await ask({ email: 'nobody@mail.example' })).toEqual({ success: 1 });
  // The address exists, but not as a client of this business; again the answer is a success and no
  // mail goes out.
  expect(await ask({ email, mode: 'clients', sub: 'harbour' })).toEqual({ success: 1 });
  expect(demo.db.mail_log.all()).toEqual([]);
  expect(await ask({ email, mode: 'clients', sub: 'northside' })).toEqual({ success: 1 });

  const [link] = /http\S+/.exec(demo.db.mail_log.all()[0]!.body)!;
  const choose = (password: string) => fetch(link, { method: 'POST', body: new URLSearchParams({ password }) });
  // A password that is too short is refused without using up the link, since the next attempt with
  // it works.
  expect((await choose('short')).status).toBe(400);
  expect((await choose('brand-new-one')).status).toBe(200);
  // The link is spent once a password has been set, so the login below must still work with the
  // second password.
  expect((await choose('another-one')).status).toBe(404);
  expect(await new Caller(demo).login({ email, password: 'brand-new-one' })).toHaveProperty('token');
});
