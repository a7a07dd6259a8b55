import type { Locator, Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import { isPassword, setPassword } from '../../demo/rules/accounts/passwords';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { Country } from '#core/models/account/country';
import { User } from '#core/models/account/user';
import { StorageKeys } from '#core/base/storage-keys';
import { holdRequest } from '../support/hold-request';
import { signOut, typePassword } from '../support/parts';
import { expect, test } from '../support/test';

const NEW_PASSWORD = 'evening-run';

/** By role, which leaves out the hidden pages that Ionic keeps in the document. */
const field = (page: Page | Locator, name: string) => page.getByRole('textbox', { name, exact: true });

/** Who is signed in on this device, as the service sees it. */
async function signedIn({ db }: Demo, page: Page) {
  const token = await page.evaluate((key) => localStorage.getItem(key), StorageKeys.TOKEN_KEY);
  const session = token && db.sessions.find({ token, ended: '' });
  if (!session) return undefined;
  const { first_name, first } = { ...db.trainers.get(session.person_id), ...db.clients.get(session.person_id) };
  return `${first_name ?? first} of ${db.businesses.get(session.business_id)?.business_name}`;
}

test.describe('a password', () => {
  for (const [email, person, landing] of [
    ['owner@northside.example', 'Mara of Northside Studio', '/tabs/dashboard/upcoming'],
    ['ines@northside.example', 'Ines of Northside Studio', '/tabs/dashboard/upcoming'],
    ['dana@northside.example', 'Dana of Northside Studio', '/tabs/dashboard'],
  ] as const) {
    test(`lets ${person} in`, async ({ app, page, demo }) => {
      await app.open('/');
      await typePassword(page, ` ${email}`);
      await expect(page).toHaveURL(new RegExp(landing));
      expect(await signedIn(demo, page)).toBe(person);
    });
  }

  test('that is wrong says so and is asked for again', async ({ app, page, demo }) => {
    await app.open('/');
    await page.getByRole('button', { name: 'Sign in' }).click();
    await expect(page.getByText('Please enter your email and password')).toBeVisible();

    await typePassword(page, 'dana@northside.example', 'not-this-one');
    await expect(page.getByText('Sorry, your email & password was incorrect')).toBeVisible();
    await expect(field(page, 'Email')).toHaveValue('dana@northside.example');
    await expect(field(page, 'Password')).toHaveValue('');

    demo.on(User.LOGIN_REQUEST, { refuse: '<p>This account is <b class="hot">locked</b></p>', times: 1 });
    await typePassword(page, 'dana@northside.example');
    await expect(page.getByText('This account is locked', { exact: true })).toBeVisible();

    demo.on(User.LOGIN_REQUEST, { fail: 500, times: 1 });
    await typePassword(page, 'dana@northside.example');
    await expect(field(page, 'Password')).toHaveValue('');
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeEnabled();
    expect(demo.db.sessions.all()).toEqual([]);
  });
});

test.describe('an address with several accounts', () => {
  for (const [email, choice, person, landing] of [
    ['pat@northside.example', 'Noor Yoga', 'Pat of Noor Yoga', '/tabs/dashboard/upcoming'],
    ['lou@northside.example', 'Lou Berg (Harbour Cycling)', 'Lou of Harbour Cycling', '/setting-menu'],
    ['sam@northside.example', 'Sam Idris, Harbour Cycling', 'Sam of Harbour Cycling', '/tabs/dashboard'],
    ['family@northside.example', 'Teo Costa', 'Teo of Northside Studio', '/tabs/dashboard'],
    ['kim@northside.example', 'Harbour Cycling', 'Kim of Harbour Cycling', '/tabs/dashboard'],
  ] as const) {
    test(`lets choose ${person}`, async ({ app, page, demo }) => {
      await app.open('/');
      await typePassword(page, email);
      await expect(page.getByText('You have successfully signed in!')).toBeVisible();
      expect(demo.db.sessions.all()).toEqual([]);
      await page.getByRole('button', { name: choice }).click();
      await expect(page).toHaveURL(new RegExp(landing));
      expect(await signedIn(demo, page)).toBe(person);
    });
  }
});

test('a double tap on an account signs in once', async ({ app, page, demo }) => {
  await app.open('/');
  await typePassword(page, 'pat@northside.example');
  const account = page.getByRole('button', { name: 'Noor Yoga' });
  await account.click({ trial: true });
  const { x, y } = (await account.boundingBox())!;
  const browser = await page.context().newCDPSession(page);
  const tap = (clickCount: number) =>
    (['mousePressed', 'mouseReleased'] as const).map((type) =>
      browser.send('Input.dispatchMouseEvent', { type, x: x + 40, y: y + 20, button: 'left', clickCount }),
    );
  // Both taps come while the app has no time to draw anything.
  await page.evaluate(
    () =>
      void setTimeout(() => {
        for (const end = Date.now() + 500; Date.now() < end;);
      }),
  );
  await Promise.all([...tap(1), ...tap(2)]);
  await page.waitForURL(/tabs/);
  expect(demo.db.sessions.all()).toHaveLength(1);
});

test('the typed password is cleared when no account is chosen', async ({ app, page }) => {
  await app.open('/');
  await typePassword(page, 'pat@northside.example');
  await expect(page.getByText('You have successfully signed in!')).toBeVisible();
  const handedOver = () => page.evaluate(() => window.testDoor.navParams.state);
  expect(await handedOver()).toMatchObject({ user: { password: PASSWORD } });
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(field(page, 'Password')).toHaveValue('');
  await expect.poll(handedOver).toBeNull();
});

test("the browser's back button does not leave a session", async ({ app, page, demo }) => {
  await app.open('/');
  await typePassword(page, 'pat@northside.example');
  await page.getByRole('button', { name: 'Noor Yoga' }).click();
  await page.waitForURL(/upcoming/);
  await page.goBack();
  await expect(page).toHaveURL(/tabs\/dashboard\/upcoming$/);
  expect(await signedIn(demo, page)).toBe('Pat of Noor Yoga');
});

test('a second tab follows when somebody else signs in', async ({ app, page, demo }) => {
  await app.signIn('owner@northside.example');
  await app.open('/tabs/calendar');
  const second = await page.context().newPage();
  await second.goto('/tabs/calendar');
  await expect(second.getByRole('tab', { name: 'Clients' })).toBeVisible();

  await signOut(second);
  // Enter would not get through the busy layer; a tap waits for it to go.
  await field(second, 'Email').click();
  await typePassword(second, 'dana@northside.example');
  await second.waitForURL(/dashboard/);
  await page.bringToFront();
  await expect(page.getByRole('tab', { name: 'Bookings' })).toBeVisible();
  expect(await signedIn(demo, page)).toBe('Dana of Northside Studio');
});

test.describe('a remembered account', () => {
  /** Signs in on this device, chooses what it keeps, and signs out again. */
  async function leave(page: Page, email: string, isPasswordSaved: boolean): Promise<void> {
    if (isPasswordSaved) await page.getByText('Save password').click();
    await typePassword(page, email);
    await page.waitForURL(/dashboard/);
    await signOut(page);
    await expect(page).toHaveURL(/authentication-remembers/);
  }

  test('opens with one tap until it is forgotten', async ({ app, page, demo }) => {
    await app.open('/');
    await leave(page, 'dana@northside.example', true);
    await page.getByRole('button', { name: 'Dana Marsh', exact: true }).click();
    await page.waitForURL(/dashboard/);
    expect(await signedIn(demo, page)).toBe('Dana of Northside Studio');
    await signOut(page);

    await page.getByRole('button', { name: 'Forget Dana Marsh' }).click();
    await expect(page).toHaveURL(/authentication-login/);
    expect(demo.db.remembered_sessions.all()).toEqual([]);
  });

  test('asks for a password that it was not to keep', async ({ app, page, demo }) => {
    await app.open('/');
    await leave(page, 'tom@northside.example', false);
    const open = async (password: string) => {
      await page.getByRole('button', { name: 'Tom Reyes', exact: true }).click();
      await field(page, 'Password').fill(password);
      await page.keyboard.press('Enter');
    };
    await open('not-this-one');
    await expect(page.getByText('Sorry, your email & password was incorrect')).toBeVisible();
    await open(PASSWORD);
    await page.waitForURL(/tabs/);
    expect(await signedIn(demo, page)).toBe('Tom of Northside Studio');
  });

  test('whose password has changed leads to the sign-in page', async ({ app, page, demo }) => {
    await app.open('/');
    await leave(page, 'dana@northside.example', true);
    setPassword(demo.db, demo.db.logins.find({ person_id: demo.sample.dana.id })!, NEW_PASSWORD);
    await page.getByRole('button', { name: 'Dana Marsh', exact: true }).click();
    await expect(page.getByText('The login information for this account has changed')).toBeVisible();
    await expect(page).toHaveURL(/authentication-login/);
  });
});

test.describe('switching accounts', () => {
  test("keeps none of the former account's pages, and names no brand", async ({ app, page, demo }) => {
    demo.db.brands.find({ name: 'pellard' })!.name = 'quenby';
    await app.signIn('owner@northside.example');
    demo.db.logins.find({ email: 'dana@northside.example' })!.email = 'owner@northside.example';
    await app.open('/tabs/dashboard/upcoming');
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('button', { name: 'Switch account' }).click();
    await page.getByRole('button', { name: 'Dana Marsh' }).click();
    await page.getByPlaceholder('Password').fill(PASSWORD);
    await page.getByRole('button', { name: 'Yes', exact: true }).click();

    await expect(page.getByRole('tab', { name: 'Bookings' })).toBeVisible();
    await expect(page.locator('app-routed-tabs')).toHaveCount(0);
    const login = demo.requests.findLast(({ action }) => action === User.LOGIN_REQUEST)!.body;
    expect(login).toMatchObject({ brand_name: User.DEFAULT_BRAND_NAME });
    expect(login).not.toHaveProperty('diff_account_id');
  });

  test('takes an owner to a staff member without a password, but staff to another account only with one', async ({
    app,
    page,
    demo,
  }) => {
    demo.db.logins.find({ email: 'dana@northside.example' })!.email = 'sam@northside.example';
    await app.signIn('owner@northside.example');
    await app.open('/authentication-additional-trainers');
    await expect(page.getByText('Mara Ellison')).toBeHidden();
    await page.getByRole('button', { name: 'Sam Idris' }).dblclick();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByRole('alertdialog')).toBeHidden();
    expect(await signedIn(demo, page)).toBe('Mara of Northside Studio');

    await page.getByRole('button', { name: 'Sam Idris' }).click();
    await page.getByRole('button', { name: 'Yes', exact: true }).click();
    await expect(page).toHaveURL(/setting-menu/);
    expect(await signedIn(demo, page)).toBe('Sam of Northside Studio');

    await app.open('/authentication-additional-trainers');
    await page.getByRole('button', { name: 'Dana Marsh' }).click();
    await page.getByRole('button', { name: 'Yes', exact: true }).click();
    await expect(page.getByText('Please enter the password!')).toBeVisible();
    await page.getByRole('button', { name: 'Dana Marsh' }).click();
    await page.getByPlaceholder('Password').fill(PASSWORD);
    await page.getByRole('button', { name: 'Yes', exact: true }).click();
    await expect(page).toHaveURL(/tabs/);
    expect(await signedIn(demo, page)).toBe('Dana of Northside Studio');
    expect(demo.db.sessions.where({ ended: '' })).toHaveLength(1);
  });
});

async function fillInBusiness(page: Page, name: string, email: string, password: string): Promise<void> {
  const form = page.locator('app-authentication-register');
  for (const [label, text] of Object.entries({
    'First name': 'Ann',
    'Last name': 'Lee',
    Email: email,
    Phone: '0400 123 456',
    'Business name': name,
    Password: password,
  })) {
    await field(form, label).fill(text);
  }
}

test('a trainer registers a business and is in', async ({ app, page, demo }) => {
  await app.open('/');
  await page.getByRole('button', { name: 'Sign up' }).click();
  await page.getByRole('button', { name: 'Personal Trainer' }).click();
  await fillInBusiness(page, 'North Side', 'ann@lee.com', NEW_PASSWORD);
  await page.getByRole('button', { name: 'Country Australia' }).dblclick();
  await page.getByRole('searchbox').fill('new zea');
  await page.getByRole('button', { name: 'New Zealand' }).click();
  await page.getByRole('button', { name: 'Currency NZD' }).click();
  await page.getByRole('searchbox').fill('yen');
  await page.goBack();
  await expect(page.getByRole('searchbox')).toHaveCount(0);
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('Please enter another address for the Client Area')).toBeVisible();

  await page.getByLabel('Client area website').fill('annlee');
  demo.on(User.REGISTER_REQUEST, { lose: true, times: 1 });
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('may have gone through')).toBeVisible();
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('lee');
  // The business is there: neither a second one is made, nor is the address called taken.
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page).toHaveURL(/tabs\/dashboard\/upcoming/);
  expect(await signedIn(demo, page)).toBe('Ann of North Side');
  expect(demo.db.businesses.where({ business_name: 'North Side' })).toMatchObject([
    { webaddr: 'annlee', country_id: Country.NEW_ZEALAND, currency: 'NZD', phone: '0400 123 456', state: '' },
  ]);
});

test('a business whose owner closed the app during the first sign-in is not registered again', async ({
  app,
  page,
  demo,
}) => {
  const register = async () => {
    await app.open('/authentication-register');
    await fillInBusiness(page, 'North Side', 'ann@lee.com', NEW_PASSWORD);
    await expect(page.getByRole('button', { name: 'Country Australia' })).toBeVisible();
    await page.getByLabel('Client area website').fill('annlee');
    await page.getByRole('button', { name: 'Create account' }).click();
  };
  const isSignIn = (url: URL) => url.pathname.endsWith(User.LOGIN_REQUEST);
  const sent = page.waitForRequest((request) => isSignIn(new URL(request.url())));
  await page.route(isSignIn, () => undefined);
  await register();
  await sent;
  await app.open('about:blank');
  await page.unroute(isSignIn);
  await register();
  await expect(page).toHaveURL(/tabs\/dashboard\/upcoming/);
  expect(await signedIn(demo, page)).toBe('Ann of North Side');
});

test('an owner registers a second business with the same password, also after a failure', async ({
  app,
  page,
  demo,
}) => {
  await app.open('/authentication-register');
  await fillInBusiness(page, 'South Side', 'owner@northside.example', PASSWORD);
  await expect(page.getByRole('button', { name: 'Country Australia' })).toBeVisible();
  demo.on(User.REGISTER_REQUEST, { fail: 503, times: 1 });
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('may have gone through')).toBeVisible();
  await page.getByRole('button', { name: 'Create account' }).click();
  await page.getByRole('button', { name: 'South Side' }).click();
  await expect(page).toHaveURL(/tabs\/dashboard\/upcoming/);
  expect(await signedIn(demo, page)).toBe('Ann of South Side');
});

test('a currency that was chosen stays when the country is guessed late', async ({ app, page }) => {
  const guess = await holdRequest(page, User.GET_COUNTRY_IP_CODE);
  await app.open('/authentication-register');
  await page.getByRole('button', { name: 'Currency' }).click();
  await page.getByRole('searchbox').fill('yen');
  await page.getByRole('button', { name: 'JPY' }).click();
  await guess.sent;
  guess.release();
  await expect(page.getByRole('button', { name: 'Country Australia' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Currency JPY' })).toBeVisible();
});

test('a client who has forgotten the password gets a new one by mail', async ({ app, page, demo }) => {
  const email = 'dana@northside.com.au';
  demo.db.logins.find({ person_id: demo.sample.dana.id })!.email = email;
  await app.open('/');
  await page.getByRole('button', { name: 'Forgot password?' }).click();
  await page.getByRole('button', { name: 'Client of a trainer' }).click();
  const area = field(page, 'Client Area name');
  await area.fill('nowhere');
  await page.keyboard.press('Enter');
  await expect(page.getByText('No client area has this name')).toBeVisible();
  await area.fill(' northside ');
  await page.keyboard.press('Enter');
  await field(page.locator('app-authentication-password-reset'), 'Email').fill(` ${email} `);
  await page.getByRole('button', { name: 'Email me reset instructions' }).click();
  await expect(page.getByText('Sent. Please check your email')).toBeVisible();
  await expect(page).toHaveURL(/authentication-login/);

  const [mail] = demo.db.mail_log.where({ to: email });
  await page.goto(mail!.body.match(/http\S+/)![0]);
  for (const field of await page.getByRole('textbox').all()) await field.fill(NEW_PASSWORD);
  await page.getByRole('button').click();
  await app.open('/');
  await typePassword(page, email, NEW_PASSWORD);
  await page.waitForURL(/tabs/);
  expect(await signedIn(demo, page)).toBe('Dana of Northside Studio');
});

test('a password is changed by whoever knows the old one', async ({ app, page, demo }) => {
  await app.signIn('dana@northside.example');
  await app.open('/change-password?returnUrl=setting-personal-settings');
  const fill = async (old: string, next: string, again = next) => {
    await field(page, 'Enter current password').fill(old);
    await field(page, 'New password').fill(next);
    await field(page, 'Re-enter new password').fill(again);
    await page.getByRole('button', { name: 'Save' }).click();
  };
  await fill(PASSWORD, NEW_PASSWORD, 'evening-ran');
  await expect(page.getByText('The passwords do not match.')).toBeVisible();
  await fill(PASSWORD, 'evening');
  await expect(page.getByText('Password must be at least 8 characters.')).toBeVisible();
  const isPasswordNow = (password: string) =>
    isPassword(password, demo.db.logins.find({ person_id: demo.sample.dana.id })!.password_hash);
  await fill('not-this-one', NEW_PASSWORD);
  await expect(page.getByRole('alert')).toBeVisible();
  expect(isPasswordNow(PASSWORD)).toBe(true);
  await fill(PASSWORD, NEW_PASSWORD);
  await expect(page).toHaveURL(/\/setting-personal-settings$/);
  expect(isPasswordNow(NEW_PASSWORD)).toBe(true);
});

test('a new client finds the business of the trainer', async ({ app, page, demo }) => {
  await app.open('/');
  await page.getByRole('button', { name: 'Sign up' }).click();
  await page.getByRole('button', { name: 'Client of a trainer' }).click();
  await field(page, 'Search by business name').fill('nothing like it');
  await page.keyboard.press('Enter');
  await expect(page.getByText('No business has been found with the business name you entered.')).toBeVisible();
  await field(page, 'Search by business name').fill('noor');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Noor Running' })).toBeVisible();
  await page.getByRole('searchbox').fill('noor y');
  await expect(page.getByRole('button', { name: 'Noor Running' })).toBeHidden();
  await page.getByRole('button', { name: 'Noor Yoga' }).click();
  const { id } = demo.db.businesses.find({ business_name: 'Noor Yoga' })!;
  await expect(page).toHaveURL(`/client-signup?ptid=${id}&businessName=Noor%20Yoga`);
});

test("a client signs in on the page of the brand's own service", async ({ app, page, demo }) => {
  const { id, ...ravik } = demo.db.brands.find({ name: 'ravik' })!;
  demo.db.brands.add({ ...ravik, name: 'quenby' });
  await app.open('/');
  const opening = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Sign in with SSO account' }).click();
  const signOn = await opening;
  await signOn.getByLabel('Email').fill('dana@northside.example');
  await signOn.getByLabel('Password').fill(PASSWORD);
  await signOn.getByRole('button').click();
  await page.waitForURL(/tabs/);
  expect(signOn.isClosed()).toBe(true);
  expect(await signedIn(demo, page)).toBe('Dana of Northside Studio');
});
