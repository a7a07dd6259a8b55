import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { User } from '#core/models/account/user';
import { PASSWORD } from './sample/sign-ins';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
beforeEach(async () => void (demo = await startDemo({ now: '2026-03-02 09:00' })));
afterEach(() => demo.stop());

describe('a login', () => {
  it.each([
    ['owner@northside.example', ['module', 'token', 'user']],
    ['dana@northside.example', ['module', 'token', 'user']],
    ['pat@northside.example', ['extra_pts']],
    ['lou@northside.example', ['additional_trainers']],
    ['sam@northside.example', ['multiple_users']],
    ['family@northside.example', ['family_clients', 'family_email']],
    ['kim@northside.example', ['available_accounts']],
  ])('of %s answers %j', async (email, members) => {
    const result = await new Caller(demo).login({ email: ` ${email.toUpperCase()} `, password: PASSWORD });
    expect(Object.keys(result).sort()).toEqual(members);
  });

  it.each([
    ['pat@northside.example', 'extra_pts', (row: Row) => ({ id: row.id, login_as: row.login_as })],
    ['lou@northside.example', 'additional_trainers', (row: Row) => ({ additional_trainer_id: row.id })],
    ['sam@northside.example', 'multiple_users', (row: Row) => ({ id: row.user_id, login_as: row.login_as })],
    ['family@northside.example', 'family_clients', (row: Row) => ({ family_client_id: row.client_id })],
    ['kim@northside.example', 'available_accounts', (row: Row) => ({ diff_account_id: row.account_id })],
  ])('of %s goes on with the chosen row of %s', async (email, member, choose) => {
    const caller = new Caller(demo);
    const rows = (await caller.login({ email, password: PASSWORD }))[member] as Row[];
    for (const row of rows) {
      const { user } = await caller.login({ email, password: PASSWORD, ...choose(row) });
      const id = row.account_id
        ? demo.db.clients.find({ business_id: row.account_id, email })?.id
        : (row.client_id ?? row.id);
      expect(user).toMatchObject({ id });
    }
    const stolen = await caller.login({ email, password: 'wrong-one', ...choose(rows[0]!) });
    expect(stolen).not.toHaveProperty('token');
  });

  it('is refused in the envelope and in the result, with the text to show', async () => {
    const { envelope } = await new Caller(demo).send(User.LOGIN_REQUEST, {
      email: 'dana@northside.example',
      password: 'no',
    });
    expect(envelope.error).toBeTruthy();
    expect(envelope).toEqual({ error: envelope.error, message: envelope.error, result: { error: envelope.error } });
  });

  it('waits a minute after five wrong passwords', async () => {
    const caller = new Caller(demo);
    const email = 'dana@northside.example';
    for (let tries = 0; tries < 5; tries++) await caller.login({ email, password: 'wrong-one' });
    expect(await caller.login({ email, password: PASSWORD })).not.toHaveProperty('token');
    expect(await caller.login({ email: 'owner@northside.example', password: PASSWORD })).toHaveProperty('token');
    demo.clock.move({ seconds: 61 });
    expect(await caller.login({ email, password: PASSWORD })).toHaveProperty('token');
  });

  it.each([
    ['carl@northside.example', 'a deactivated member of the staff'],
    ['lena@northside.example', 'somebody who has not chosen a password yet'],
  ])('is refused to %s, %s', async (email) => {
    expect(await new Caller(demo).login({ email, password: PASSWORD })).not.toHaveProperty('token');
    expect(await new Caller(demo).login({ email, password: '' })).not.toHaveProperty('token');
  });

  it('through the sign-on page of a brand works once', async () => {
    const brand = (await new Caller(demo).get('sso_setup_client_login', { brand_name: 'ravik' })).member as {
      sso_url_redirect: string;
    };
    const body = new URLSearchParams({ email: 'dana@northside.example', password: PASSWORD });
    const { url } = await fetch(brand.sso_url_redirect, { method: 'POST', body });
    const sso_auth_token = `${url.split('authtoken/')[1]}?state=1`;
    expect(await new Caller(demo).login({ sso_auth_token })).toMatchObject({
      module: 'clients',
      user: { first: 'Dana' },
    });
    expect(await new Caller(demo).login({ sso_auth_token })).not.toHaveProperty('token');
  });
});

describe('remembered accounts', () => {
  const remember = { remember_me: 1, save_password: 1 };
  const listOf = async (caller: Caller, device_token = caller.device) =>
    Object.values((await caller.get(User.REMEMBER_USERS_REQUEST, { device_token })).member as Record<string, Row>);

  it('are shown to whoever has just signed out on the device, and to nobody else', async () => {
    const caller = await new Caller(demo).signIn('dana@northside.example', remember);
    expect(await listOf(caller)).toEqual([]);
    await caller.send(User.LOGOUT_REQUEST, { token: caller.token });
    expect(await listOf(caller)).toMatchObject([
      { email: 'dana@northside.example', save_password: 1, name: 'Dana Marsh' },
    ]);

    expect(await listOf(new Caller(demo, caller.device))).toEqual([]);
    const stranger = await new Caller(demo, 'device-2').signIn('eli@northside.example');
    await stranger.send(User.LOGOUT_REQUEST, { token: stranger.token });
    expect(await listOf(stranger, caller.device)).toEqual([]);
    demo.clock.move({ hours: 1 });
    expect(await listOf(caller)).toEqual([]);
  });

  it('open without a password on their device while it was saved and has not changed', async () => {
    const caller = await new Caller(demo).signIn('dana@northside.example', remember);
    const { session_id } = demo.db.remembered_sessions.find({ device_token: caller.device })!;
    const restore = async (device_token: string) =>
      (await new Caller(demo).set(User.REMEMBERME_RESTORE_REQUEST, { session_id, device_token })).member;
    expect(await restore('device-2')).toHaveProperty('error');
    expect(await restore(caller.device)).toMatchObject({ module: 'clients', user: { first: 'Dana' } });

    const old_password = PASSWORD;
    const next = 'another-day';
    const new_password = { old_password, new_password: next, new_password_confirm: next };
    await caller.set(User.UPDATE_CLIENT_PERSONAL_SETTINGS_REQUEST, { new_password });
    expect(await restore(caller.device)).toHaveProperty('error');

    await caller.login({ email: 'dana@northside.example', password: next, remember_me: 1 });
    expect(demo.db.remembered_sessions.where({ device_token: caller.device })).toMatchObject([{ save_password: 0 }]);
  });
});

describe('switching', () => {
  const switchTo = (caller: Caller, id: string, login_as: string, members = {}) =>
    caller.login({ reload: true, id, login_as, token: caller.token, ...members });

  it('asks the owner for no password on the way to the staff, and staff for one on the way back', async () => {
    const { mara, tom, northside } = demo.sample;
    const caller = await new Caller(demo).signIn(mara.email);
    expect(await switchTo(caller, tom.id, 'pt')).toMatchObject({ user: { trainer_id: tom.id } });
    const asTom = caller.token;
    expect(await switchTo(caller, northside.id, 'pts')).toHaveProperty('error');
    const left = await new Caller(demo, caller.device, asTom).get(User.USER_LOGINED_CODE);
    expect(left.envelope.error_code).toBe(403);
  });

  it('moves freely within a family and among accounts of the same password, and to nobody else', async () => {
    const { ana, lia, dana } = demo.sample;
    const caller = await new Caller(demo).signIn('family@northside.example', { family_client_id: ana.id });
    const accounts = (await caller.get(User.MULTIPLE_USERS)).member as Row[];
    expect(accounts.map(({ user_name }) => user_name)).toEqual(['Ana Costa', 'Lia Costa', 'Teo Costa']);
    expect(await switchTo(caller, lia.id, 'client')).toMatchObject({ user: { parent_family_account_id: ana.id } });
    expect(await switchTo(caller, dana.id, 'client')).toHaveProperty('error');

    const [running, yoga] = demo.db.businesses.where(({ business_name }) => business_name.startsWith('Noor'));
    await caller.signIn('pat@northside.example', { id: running!.id, login_as: 'pts' });
    expect(await switchTo(caller, yoga!.id, 'pts')).toMatchObject({ user: { business_name: 'Noor Yoga' } });
  });
});

type Row = Record<'id' | 'user_id' | 'login_as' | 'client_id' | 'account_id' | 'user_name' | 'email', string>;
