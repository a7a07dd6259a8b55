/*
 * Runs the user service against a faked server and follows a session from login through landing
 * page to sign-out, along with the look-ups of brand, profile, settings and sign-up data. `start`
 * builds the injector, records the pages that are opened and the requests that are sent, and hands
 * back the services that a test inspects. Timers are fake, so waits pass only when a test advances
 * them.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { LoaderService } from '#core/feedback/loader.service';
import { User } from '#core/models/account/user';
import { NavParamsService } from '#core/page/nav-params.service';
import { Unanswered } from '#core/models/api-reply';
import { AuthenticationService } from '#core/page/authentication.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { serve } from '../../../testing/service';
import { UserService } from './user.service';

/**
 * The spaces around both values are deliberate: the email must lose them and the password must
 * keep them.
 */
const typed = { email: ' mara@northside.example ', password: ' secret ' };
const trainer = { token: 't1', module: 'pts', user: { id: '1', first: 'Mara', currency_sign: '$' } };
const client = {
  token: 't2',
  module: User.CLIENT_MODULE,
  user: { id: '9', first: 'Dana', redirect_after_login: 'Store' },
};

/**
 * Throws what `fetch` rejects with when there is no connection, which is different from a server
 * that answers with an error.
 */
const offline = () => {
  throw new TypeError('Failed to fetch');
};

/** The service, with no network but for what the app asks by itself after a sign-in, and for the given answers. */
function start(answers: Parameters<typeof serve>[0] = {}) {
  const pages: string[] = [];
  // `push` returns the new length, so the result is always true, like a navigation that succeeded.
  const go = (page: string) => Promise.resolve(!!pages.push(page));
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: NavController, useValue: { navigateRoot: go, navigateForward: go } }],
  });
  // The given answers are spread last, so a test can replace any of these defaults.
  const asked = serve({
    login: offline,
    logout: offline,
    remember_users: offline,
    load_branding_data: {},
    support_chat_hash: {},
    get_force_complete_forms: [],
    ...answers,
  });
  return {
    userService: TestBed.inject(UserService),
    navParams: TestBed.inject(NavParamsService),
    state: TestBed.inject(StateService),
    storage: TestBed.inject(StorageService),
    pages,
    asked,
  };
}

// Stored tokens, users and remembered accounts would otherwise leak from one test into the next.
beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('signs in with what was typed, and does not trim the password', async () => {
  const { userService, state, asked } = start({ login: () => Response.json({ result: trainer }) });
  // The loader holds `isLoading` during the request, and the last line of the test checks that the
  // flag is released.
  const reply = await TestBed.inject(LoaderService).hold(
    () => userService.login({ ...typed, rememberme: true }, { diff_account_id: '7' }),
    'isLoading',
  );
  expect(reply?.data).toEqual(trainer);
  const [{ body } = {}] = asked;
  expect(body).toMatchObject({
    email: 'mara@northside.example',
    password: ' secret ',
    remember_me: 1,
    brand_name: User.DEFAULT_BRAND_NAME,
    diff_account_id: '7',
  });
  // Neither was given here. They must be missing from the body, not sent with an empty value.
  expect(body).not.toHaveProperty('save_password');
  expect(body).not.toHaveProperty('push_token');
  expect(state.globalState.isLoading).toBe(false);
});

it('keeps the typed password for the choice of an account, and not for the session', async () => {
  const { userService, navParams, pages } = start();
  await userService.handleAfterLogin({ extra_pts: [{ id: '1' }] }, typed);
  // The typed credentials travel to the page because it repeats the login with them. `toEqual`
  // ignores the undefined `after` beside them.
  expect(navParams.state).toEqual({ extraPts: [{ id: '1' }], user: typed });
  // Starting a session clears the handed-over parameters, so the password does not outlive the
  // choice.
  await userService.handleAfterLogin(trainer);
  expect(navParams.state).toBeNull();
  expect(pages).toEqual(['/authentication-extra-trainers', '/tabs/dashboard/upcoming']);
});

it('starts a session on a clean device when another one just ended', async () => {
  const { userService, state, storage, pages } = start();
  await userService.handleAfterLogin(trainer);
  // Leaves one trace in storage and one in the state, both of which the next user must not see.
  await storage.set('clients', ['of Mara']);
  state.clientsState.management.isInit = true;
  await TestBed.inject(AuthenticationService).handleLogout();
  await userService.handleAfterLogin(client);
  const { globalState, clientsState } = state;
  expect(clientsState.management.isInit).toBe(false);
  expect(await storage.get('clients')).toBeNull();
  // Lets five seconds pass so that a delayed rebuild would show. `toBe` compares the object
  // itself, since a rebuild would put a new one in its place and lose the new user.
  await vi.advanceTimersByTimeAsync(5000);
  expect(state.globalState, 'no rebuild comes later').toBe(globalState);
  expect(globalState.user.first).toBe('Dana');
  expect(pages.at(-1)).toBe('/tabs/stores');
});

it('signs out without a network, and still knows who may come back', async () => {
  const { userService, storage, pages } = start();
  // Stands for a list stored by an earlier sign-out. The request for a new one fails too, so this
  // one decides the page.
  storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, [{ key: '4', session_id: 's' }]);
  await userService.handleAfterLogin(trainer);
  // The rejection is expected, and `handleAfterLogout` has to run all the same to clear the
  // device.
  await expect(userService.logout()).rejects.toBeInstanceOf(Unanswered);
  await userService.handleAfterLogout();
  expect(storage.getToken()).toBeNull();
  expect(storage.getUser().id).toBeUndefined();
  expect(storage.getNativeStorage(User.REMEMBER_USERS_REQUEST)).toHaveLength(1);
  expect(pages.at(-1)).toBe('/authentication-remembers');
});

it('does not take a request that the sign-out overtook for an expiry', async () => {
  const { userService, pages } = start({
    // A 403 would normally count as an expired session. Here it arrives after `logout` has begun,
    // so it must not open the sign-in page.
    [User.MULTIPLE_USERS]: () => Response.json({ error: 'Over', error_code: 403 }),
    remember_users: { 4: { session_id: 's' } },
  });
  await userService.handleAfterLogin(client);
  await userService.logout().catch(() => undefined);
  await userService.getMultipleUsers();
  await userService.handleAfterLogout();
  expect(pages).not.toContain('/authentication-login');
  expect(pages.at(-1)).toBe('/authentication-remembers');
});

// An empty answer replaces the stored list, so nobody is left to offer. A refusal leaves the
// stored list as it was, so the remembered accounts still show.
it.each([
  ['knows none any more', [], '/authentication-login'],
  ['refuses', Response.json({ error: 'Not now' }), '/authentication-remembers'],
])('chooses the page after a sign-out when the service %s', async (_, remember_users, page) => {
  const { userService, storage, pages } = start({ remember_users });
  storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, [{ key: '4', session_id: 's' }]);
  await userService.handleAfterLogin(trainer);
  await userService.handleAfterLogout();
  expect(pages.at(-1)).toBe(page);
});

it('asks for the remembered accounts with the session that has just ended', async () => {
  // JavaScript lists integer-like keys first, so 2 comes before b in the result although it is
  // written second. The '0' and '1' become booleans.
  const accounts = { b: { name: 'Tom', save_password: '0' }, 2: { name: 'Ines', save_password: '1' } };
  const { userService, storage, asked } = start({ remember_users: accounts });
  await userService.handleAfterLogin(trainer);
  await userService.handleAfterLogout();
  // The remembered accounts are the last request, and they still carry the token because the local
  // session is cleared only after them.
  expect(asked.at(-1)).toMatchObject({
    path: expect.stringContaining('remember_users') as string,
    body: { token: 't1' },
  });
  expect(storage.getNativeStorage(User.REMEMBER_USERS_REQUEST)).toEqual([
    { key: '2', name: 'Ines', save_password: true },
    { key: 'b', name: 'Tom', save_password: false },
  ]);
});

// The third case never settles, so only the time limit in the brand service can lift the cover.
it.each<[string, unknown]>([
  ['fails', offline],
  ['knows no brand', {}],
  ['never comes', () => new Promise(() => undefined)],
])('uncovers the app when the look-up of its brand %s', async (_what, load_branding_data) => {
  const { userService, state } = start({ load_branding_data });
  void userService.getBrandData().catch(() => undefined);
  // Read without waiting first: the cover has to be up as soon as the look-up starts.
  expect(state.globalState.isShowLoadingCover).toBe(true);
  // 3000 is the longest that the brand service waits, so by now every case must be uncovered.
  await vi.advanceTimersByTimeAsync(3000);
  expect(state.globalState).toMatchObject({ isShowLoadingCover: false, isLoadingScreen: false });
  // The name is set before the request goes out, so it is there even when no brand was found.
  expect(state.brand).toMatchObject({ id: undefined, name: 'quenby' });
});

it('covers the app for the first look of its brand only', async () => {
  const { userService, state } = start({ load_branding_data: { brand_pt_id: '7', main_color: '#0f6f5c' } });
  // Reads the flag right after the call, then advances 300 ms, which is more than the 200 ms that
  // the cover stays after the colours change. The second call finds a brand id and applies the
  // look without a cover.
  const isCovered = async () => {
    void userService.getBrandData();
    const { isShowLoadingCover } = state.globalState;
    await vi.advanceTimersByTimeAsync(300);
    return isShowLoadingCover;
  };
  expect([await isCovered(), await isCovered()]).toEqual([true, false]);
  expect(state.globalState.isShowLoadingCover).toBe(false);
});

it('finds a business by a name typed on a phone, and lists what it found by name', async () => {
  // Each row has only one of the two names filled in. Ada is found through `name` and still sorts
  // before Zoe.
  const found = [
    { id: '1', business_name: 'Zoe', name: '', business_logo: '' },
    { id: '2', business_name: '', name: 'Ada', business_logo: '' },
  ];
  const { userService, asked } = start({ signup_client_details: found });
  // Phones tend to type a curly apostrophe, and the request must carry the straight one.
  const rows = await userService.getSignupClientDetails('Mara\u2019s');
  expect(asked[0]?.body).toMatchObject({ trainer_business_name: "Mara's" });
  expect(rows.map(({ business }) => business)).toEqual(['Ada', 'Zoe']);
});

it('reads questions that hold signs which JSON must not', async () => {
  // The tab and the backspace stand raw inside a JSON string, where `JSON.parse` rejects them. The
  // tab turns into a space and the backspace disappears.
  const quests_options = { quests_builder_data: '[{"type":"text",\r\n"label":"Your\tname\b"}]' };
  const { userService } = start({ signup_client_data: { quests_options } });
  expect((await userService.getSignupClientData('1')).questions).toEqual([{ type: 'text', label: 'Your name' }]);
});

it('does not take a refused sign-up for one without questions', async () => {
  const { userService } = start({ signup_client_data: () => Response.json({ error: 'Closed' }) });
  // The error has to reach the caller, since an empty list of questions would look like a form
  // with nothing to ask.
  await expect(userService.getSignupClientData('1')).rejects.toThrow('Closed');
});

it('keeps the settings for clients that it knows when the service refuses them', async () => {
  // Each request takes the next answer: settings first, then a refusal.
  const answers = [{ mywebsite: { hide_store: '1' } }, Response.json({ error: 'Not now' })];
  const { userService, state } = start({ client_check_settings: () => answers.shift() });
  await userService.getClientSettings();
  await userService.refreshClientSettings();
  // An empty queue proves that the refresh did ask the service, so the kept setting is not just a
  // cached reply.
  expect(answers).toEqual([]);
  expect(state.globalState.clientSettings.hide_store).toBe(true);
});

it('keeps the user when the service has no profile to give', async () => {
  const { userService, storage } = start({ user_logined: undefined });
  await userService.handleAfterLogin(trainer);
  await userService.refreshUserLogined();
  expect(storage.getUser().first).toBe('Mara');
});

test('a profile that leaves members out takes none from the signed-in user', async () => {
  const { userService, state, storage } = start({ [User.USER_LOGINED_CODE]: { id: '1', first: 'Maria' } });
  // Set directly in the state, without a login, so that the profile has members to leave out. It
  // brings only a new first name, and the rest must survive in both the state and the storage.
  state.globalState.user = new User({
    id: '1',
    trainer_id: '4',
    photo: 'https://a.example/1.png',
    has_clientpay_no_paypal: 1,
    currency_sign: '$',
  });
  await userService.refreshUserLogined();
  const { first, photo, has_clientpay_no_paypal } = state.globalState.user;
  expect([first, photo, has_clientpay_no_paypal, state.globalState.currencySign]).toEqual([
    'Maria',
    'https://a.example/1.png',
    true,
    '$',
  ]);
  expect(storage.getUser(), 'staff would hold the rights of the owner').toMatchObject({
    first: 'Maria',
    trainer_id: '4',
    currency_sign: '$',
  });
});
