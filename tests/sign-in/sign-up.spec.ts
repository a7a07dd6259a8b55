/*
 * Browser tests that drive the client sign-up, the forms waiting for a signed-in client and the
 * buttons at the head of a main page, against a demo service whose database they share. A test
 * first shapes that database or makes a named request fail, then opens the page, fills it in with
 * the helpers at the top, and finally compares what was stored with what was typed. Settings
 * changed after a page has loaded need a reload before they show. The helpers only fill in:
 * pressing the button that submits is left to the test, so that it can set up a failure first.
 */
import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { User } from '#core/models/account/user';
import { ChatAction } from '#core/models/messaging/chat';
import { Client } from '#core/models/clients/client';
import { ClientFormsAction } from '#core/models/forms/client-forms';
import { FormQuestion } from '#core/models/forms/form-question';
import { Setting } from '#core/models/settings/setting';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { laterOn } from '../support/later';
import { expect, test } from '../support/test';

/**
 * Typed by default in fillInPerson and used again to find the stored client, so tests that pass
 * another address must also look that one up.
 */
const EMAIL = 'nora@bell.test';

/** By role, which leaves out the hidden pages that Ionic keeps in the document. */
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
/**
 * Names match as a part and without regard to case unless exact is set. Without it, a short name
 * such as 'Back' or 'Save' could also hit a longer label, and a click that finds two buttons
 * fails.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Fills the first step without sending it. The defaults suit a new address; a test whose address
 * already has a login passes that address together with PASSWORD.
 */
async function fillInPerson(page: Page, email = EMAIL, password = 'evening-run'): Promise<void> {
  await field(page, 'First name').fill('Nora');
  await field(page, 'Last name').fill('Bell');
  await field(page, 'Email').fill(email);
  await field(page, 'Password').fill(password);
  await field(page, 'Mobile phone').fill('0400 111 222');
  await page.getByRole('checkbox', { name: 'I accept the Terms & Conditions' }).check();
}

/**
 * Gives the three answers that formsOf later reports as 'a-little no asthma'. The signature is
 * left out, so a test can check what happens without it before calling sign.
 */
async function fillInHealth(page: Page): Promise<void> {
  const activity = page.getByRole('combobox', { name: 'How active are you?' });
  // A list without a prompt is seen by its outline alone.
  await expect(activity).not.toHaveCSS('border-top-color', 'rgba(0, 0, 0, 0)');
  // Chosen by its label; what gets stored is 'a-little'.
  await activity.selectOption('A little');
  await page.getByRole('radio', { name: 'No' }).check();
  await page.getByRole('checkbox', { name: 'Asthma' }).check();
}

/**
 * Draws one stroke with the mouse. Mouse positions count from the corner of the visible window, so
 * the pad must be scrolled into view before its box is measured.
 */
async function sign(page: Page): Promise<void> {
  const pad = page.getByRole('img', { name: 'Sign here' });
  await pad.scrollIntoViewIfNeeded();
  // The box is null for an element that is not visible, which would make this line throw.
  const { x, y } = (await pad.boundingBox())!;
  await page.mouse.move(x + 40, y + 60);
  await page.mouse.down();
  // Four steps send four move events, at offsets 80/75, 120/90, 160/105 and 200/120 from the pad's
  // corner, so the pad gets a drawn line and not a single jump. The pad must be larger than 200 by
  // 120 for the stroke to end on it.
  await page.mouse.move(x + 200, y + 120, { steps: 4 });
  await page.mouse.up();
}

/** What is stored of a client's forms: the name, what was answered, and whether it is signed. */
function formsOf({ db }: Demo, email: string) {
  // Throws when no client has this address, so even an empty result proves that the account
  // exists.
  const client = db.clients.find({ email })!;
  return db.form_answers.where({ client_id: client.id }).map((answer) => {
    const questions = JSON.parse(answer.quests_builder_answer) as FormQuestion[];
    // An answer can be one value or a list; wrapping and flattening treats both alike, and the
    // filter drops questions without an answer. The values 'a-little', 'no' and 'asthma' become
    // 'a-little no asthma', and a form stored as '[]' gives an empty text.
    const given = questions.flatMap(({ userData }) => [userData].flat()).filter(Boolean);
    return [answer.name, given.join(' '), !!answer.digital_signature];
  });
}

test("a brand's sign-up, which knows no business name, leaves it out of the preferences", async ({
  app,
  page,
  demo,
}) => {
  // Without forms for new members, the step after the personal details is the one with the
  // preferences.
  demo.db.forms.remove({ enable_new_members: 1 });
  await app.open(`/client-signup?ptid=${demo.sample.northside.id}`);
  await fillInPerson(page);
  await press(page, 'Next step');
  // The row is found by a part of its name, so it is found whatever follows 'from'. The text must
  // then match as a whole, which fails if a stray word such as 'undefined' stands in the place of
  // the name.
  await expect(page.getByRole('rowheader', { name: 'Messages/notices from' })).toHaveText('Messages/notices from');
});

test.describe('a new client', () => {
  // Runs before the tests of the nested group too. As the page is already loaded when a test
  // begins, tests that change settings or forms reload it.
  test.beforeEach(({ app, demo }) =>
    app.open(`/client-signup?ptid=${demo.sample.northside.id}&businessName=Northside Studio`),
  );

  test('answers everything the business asks, and is signed in', async ({ page, demo }) => {
    // Pressed on empty fields first: the step must hold the client back and say why.
    await press(page, 'Next step');
    await expect(page.getByText('Please fill in all required fields')).toBeVisible();
    await fillInPerson(page);
    await field(page, 'Shoe size').fill('39');
    await press(page, 'Next step');

    await expect(page.getByText('Client form Health questions')).toBeVisible();
    // Each step has its own place in the browser's history. Going back must hide the form and keep
    // what was typed, and going forward must show the form again.
    await page.goBack();
    await expect(page.getByText('Client form Health questions')).toBeHidden();
    await expect(field(page, 'Shoe size')).toHaveValue('39');
    await page.goForward();
    await fillInHealth(page);
    // All questions are answered but the pad is empty, so the step is refused and the page scrolls
    // to the pad.
    await press(page, 'Next step');
    await expect(page.getByText('Digital signature is empty')).toBeVisible();
    await expect(page.getByRole('img', { name: 'Sign here' })).toBeInViewport();
    await sign(page);
    await press(page, 'Next step');

    // Unticked before going back and forth once more, so the stored 0 below also shows that the
    // choice outlives leaving the step.
    await page.getByRole('checkbox', { name: 'Payment Reminders by text' }).uncheck();
    await press(page, 'Back');
    await expect(page.getByRole('checkbox', { name: 'Asthma' })).toBeChecked();
    await press(page, 'Next step');
    // Only the first request fails. The page cannot tell whether the account was made, hence the
    // careful wording of the message.
    demo.on('signup_client', { fail: 503, times: 1 });
    await press(page, 'Create account');
    await expect(page.getByText('may have gone through')).toBeVisible();
    // Nothing was made: the sign-in that finds this out is not shown.
    await press(page, 'Create account');

    await expect(page).toHaveURL(/tabs\/dashboard/);
    const nora = demo.db.clients.find({ email: EMAIL })!;
    expect(nora).toMatchObject({
      first: 'Nora',
      phone1: '0400 111 222',
      gender: 'Not applicable',
      vaccine_verified: 0,
    });
    expect(nora.communication_preferences).toMatchObject({
      email_payment_notifications: 1,
      sms_payment_notifications: 0,
    });
    expect(demo.db.custom_field_values.where({ client_id: nora.id })).toMatchObject([{ value: '39' }]);
    // Exactly one entry, although the account was asked for twice.
    expect(formsOf(demo, EMAIL)).toEqual([['Health questions', 'a-little no asthma', true]]);
  });

  // In both cases the account exists after the first press, but the page misses an answer: that of
  // the sign-up itself, or that of the sign-in following it.
  for (const [name, lost] of [
    ['made without an answer', 'signup_client'],
    ['not signed in to at once', User.LOGIN_REQUEST],
  ] as const) {
    test(`keeps her answers when the account was ${name}`, async ({ page, demo }) => {
      // Takes out the preferences step, so that 'Create account' comes right after the form.
      demo.sample.northside.client_area_settings.need_add_communication_preferences = false;
      await page.reload();
      await fillInPerson(page);
      await press(page, 'Next step');
      await fillInHealth(page);
      await sign(page);
      demo.on(lost, { lose: true, times: 1 });
      await press(page, 'Create account');
      // The pattern accepts either message, as the two cases may be reported differently.
      await expect(page.getByRole('alert')).toContainText(/may have gone through|not signed in yet/);
      await press(page, 'Create account');
      await expect(page).toHaveURL(/tabs\/dashboard/);
      // The second press must find the account that was already made and not add another.
      expect(demo.db.clients.where({ email: EMAIL })).toHaveLength(1);
      expect(formsOf(demo, EMAIL)).toEqual([['Health questions', 'a-little no asthma', true]]);
    });
  }

  test('is not asked to accept terms that do not show yet', async ({ page }) => {
    const next = page.getByRole('button', { name: 'Next step' });
    // Holds the answer to the second request until the test lets it go, so the state in between
    // can be checked without relying on timing.
    const terms = Promise.withResolvers<void>();
    let count = 0;
    // The first request is for the fields, the second one for the terms.
    await page.route('**/signup_client_data/', async (route) => {
      // Request 1 passes on as usual, request 2 waits and then fails with 503, and request 3, sent
      // by 'Try again', passes again. Fallback hands the request to any handler registered
      // earlier.
      if (++count !== 2) return route.fallback();
      await terms.promise;
      return route.fulfill({ status: 503 });
    });
    await page.reload();
    await expect(field(page, 'First name')).toBeVisible();
    await expect(next).toBeDisabled();
    terms.resolve();
    await expect(page.getByText('Terms & Conditions: ')).toBeVisible();
    // A failed load counts like a pending one: without the terms on screen there is nothing to
    // accept, so the button stays disabled.
    await expect(next).toBeDisabled();
    await press(page, 'Try again');
    await fillInPerson(page);
    await expect(next).toBeEnabled();
  });

  test('is asked about the vaccination also when its settings failed at first', async ({ page, demo }) => {
    // Set before the reload, because the first opening has already loaded the settings. It fails
    // once, so 'Try again' succeeds.
    demo.on(VaccineVerificationAction.GET_SETTINGS_BY_WEBADDR, { fail: 503, times: 1 });
    await page.reload();
    await press(page, 'Try again');
    await expect(page.getByText('Are you Covid-19 vaccinated?')).toBeVisible();
  });

  test.describe('who is vaccinated', () => {
    // Leaves the page with the question ticked and a file attached, but nothing sent yet; each
    // test decides how to go on.
    test.beforeEach(async ({ page, demo }) => {
      // With neither forms nor preferences to follow, the first step is also the last, and its
      // button reads 'Create client account'.
      demo.db.forms.remove({ enable_new_members: 1 });
      demo.sample.northside.client_area_settings.need_add_communication_preferences = false;
      await page.reload();
      await fillInPerson(page);
      await page.getByText('Are you Covid-19 vaccinated?').click();
      await press(page, 'Create client account');
      await expect(page.getByText('Please choose the Certificate/Document')).toBeVisible();
      // Waiting has to begin before the press and is awaited only after it; otherwise the event
      // could pass unseen, or the test would wait for a chooser that nothing opens.
      const chooser = page.waitForEvent('filechooser');
      await press(page, 'Upload Certificate/Document');
      const certificate = { name: 'Second dose.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
      await (await chooser).setFiles(certificate);
      await expect(page.getByText('Second dose.pdf is attached')).toBeVisible();
    });

    test('proves it, and reads what may be missing', async ({ page, demo }) => {
      // Fails on every call, not just once. The account is still made and the document kept; only
      // a warning names what may be missing.
      demo.on(VaccineVerificationAction.CLIENT_VERIFIED, { fail: 500 });
      await press(page, 'Create client account');
      await expect(page.getByText('may be missing: Vaccination')).toBeVisible();
      await expect(page).toHaveURL(/tabs\/dashboard/);
      const { id } = demo.db.clients.find({ email: EMAIL })!;
      const proofs = demo.db.documents.where({ client_id: id });
      expect(proofs).toMatchObject([{ kind: 'vaccine', public_filename: 'Second dose.pdf' }]);
    });

    test('and takes it back sends no proof', async ({ page, demo }) => {
      // The second click on the question undoes the one made in the setup. The file attached there
      // must then not be sent.
      await page.getByText('Are you Covid-19 vaccinated?').click();
      await press(page, 'Create client account');
      await expect(page).toHaveURL(/tabs\/dashboard/);
      const { id, vaccine_verified } = demo.db.clients.find({ email: EMAIL })!;
      expect([vaccine_verified, demo.db.documents.where({ client_id: id })]).toEqual([0, []]);
    });
  });

  test('who also works there chooses the new account, and only then the forms are sent', async ({ page, demo }) => {
    const email = 'tom@team.test';
    const { tom } = demo.sample;
    // Gives the existing login the address of the sign-up, so one address leads to two accounts
    // and the sign-in has to ask which one is meant.
    demo.db.logins.find({ person_id: tom.id })!.email = email;
    await fillInPerson(page, email, PASSWORD);
    await press(page, 'Next step');
    await fillInHealth(page);
    await sign(page);
    await press(page, 'Next step');
    await press(page, 'Create account');
    await expect(page.getByText('You have successfully signed in!')).toBeVisible();
    // The new client exists at this point, or formsOf would throw, but the forms wait until an
    // account is chosen.
    expect(formsOf(demo, email)).toEqual([]);
    await page.getByRole('button', { name: 'Nora Bell' }).click();
    await expect(page).toHaveURL(/tabs\/dashboard/);
    expect(formsOf(demo, email)).toEqual([['Health questions', 'a-little no asthma', true]]);
  });
});

test('the forms of a sign-up are not saved to an older account that is chosen after it', async ({
  app,
  page,
  demo,
}) => {
  // This record is changed in place to carry the same name and address as the person signing up,
  // so name and address cannot tell the two accounts apart.
  const old = demo.db.clients.find({
    first: 'Kim',
    business_id: demo.db.businesses.find({ business_name: 'Harbour Cycling' })!.id,
  })!;
  // Starts as verified, so a sign-up that wrote its own vaccination answer to this account would
  // turn the 1 into a 0.
  Object.assign(old, { first: 'Nora', last: 'Bell', email: EMAIL, vaccine_verified: 1 });
  demo.db.logins.find({ person_id: old.id })!.email = EMAIL;
  await app.open(`/client-signup?ptid=${demo.sample.northside.id}&businessName=Northside Studio`);
  await fillInPerson(page, EMAIL, PASSWORD);
  await press(page, 'Next step');
  await fillInHealth(page);
  await sign(page);
  await press(page, 'Next step');
  // The first login is answered with all accounts of the address, as a service may do.
  await page.route(
    '**/login/',
    (route) => {
      // A key set to undefined is dropped by JSON.stringify, so the request goes out without the
      // account id. The route applies once; the later login, for the chosen account, keeps its id.
      const body = JSON.parse(route.request().postData()!) as object;
      return route.continue({ postData: JSON.stringify({ ...body, diff_account_id: undefined }) });
    },
    { times: 1 },
  );
  await press(page, 'Create account');
  await page.getByRole('button', { name: 'Harbour' }).click();
  await expect(page).toHaveURL(/tabs\/dashboard/);
  expect([demo.db.form_answers.where({ client_id: old.id }), old.vaccine_verified]).toEqual([[], 1]);
});

test('who could not be signed in after the sign-up is told that the account is there', async ({ app, page, demo }) => {
  demo.db.forms.remove({ enable_new_members: 1 });
  demo.sample.northside.client_area_settings.need_add_communication_preferences = false;
  await app.open(`/client-signup?ptid=${demo.sample.northside.id}&businessName=Northside Studio`);
  await fillInPerson(page);
  // The account is made and only the sign-in is turned down, so the client ends on the login page
  // with the reason to go there.
  demo.on(User.LOGIN_REQUEST, { refuse: 'Not active yet', times: 1 });
  await press(page, 'Create client account');
  await expect(page.getByRole('alert')).toContainText('Your account is ready, but you are not signed in yet');
  await expect(page).toHaveURL(/authentication-login/);
});

test('a sign-up link asks for the terms of its own business, also while signed in at another', async ({
  app,
  page,
  demo,
}) => {
  const running = demo.db.businesses.find({ business_name: 'Noor Running' })!;
  // The options are stored as JSON text, not as a list.
  Object.assign(running.client_area_settings, {
    terms_conditions_options: JSON.stringify(['tc_display_on_client_signup']),
    terms_conditions_message: '<p>Bring a lamp.</p>',
  });
  // Signed in at another business first: the terms shown must come from the link's business and
  // not from the session.
  await app.signIn(demo.sample.dana.email);
  await app.open(`/client-signup?ptid=${running.id}`);
  await press(page, 'Noor Running');
  await press(page, 'Terms & Conditions');
  await expect(page.getByText('Bring a lamp.')).toBeVisible();
});

test('one of several locations is chosen before the sign-up', async ({ app, page, demo }) => {
  const [running, yoga] = ['Noor Running', 'Noor Yoga'].map((name) =>
    demo.db.businesses.find({ business_name: name })!,
  );
  // The link carries the id of one location while the other is chosen. The stored client must
  // belong to the chosen one.
  await app.open(`/client-signup?ptid=${running!.id}`);
  await press(page, 'Noor Yoga');
  await field(page, 'First name').fill('Nora');
  await field(page, 'Last name').fill('Bell');
  await field(page, 'Email').fill(EMAIL);
  await field(page, 'Password').fill('evening-run');
  await press(page, 'Create client account');
  await expect(page).toHaveURL(/tabs\/dashboard/);
  expect(demo.db.clients.find({ email: EMAIL })?.business_id).toBe(yoga!.id);
});

test('a client fills in the waiting forms one after another, and loses nothing to a failure', async ({
  app,
  page,
  demo,
}) => {
  const { eli, northside } = demo.sample;
  // Starts switched off, so a save that falls back to ticked boxes would show up in the final
  // check.
  eli.communication_preferences.sms_marketing_news_promos_notifications = 0;
  // A form without questions, offered to existing clients. It must not hold up the queue, and it
  // has no entry among the stored answers below.
  demo.db.forms.add({
    ...{ business_id: northside.id, name: 'Empty', order: 0, definition: { questions: '[]' } },
    ...{ enable_new_members: 0, enable_existing_members: 1 },
  });
  await app.signIn(eli.email);
  // While the preferences have not loaded, saving is disabled, so boxes that do not show the
  // stored values cannot be saved over them.
  demo.on(Client.GET_COMMUNICATION_PREFERENCES_REQUEST, { fail: 503, times: 1 });
  await app.open('/tabs/more');
  await page.getByRole('button', { name: 'Try again' }).waitFor();
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
  await press(page, 'Try again');
  const marketing = page.getByRole('checkbox', { name: 'Messages/notices from Northside Studio by text' });
  await expect(marketing).not.toBeChecked();
  await fillInHealth(page);
  await sign(page);
  await page.getByRole('checkbox', { name: 'Payment Reminders by email' }).uncheck();

  // A server error and a refusal with a reason must both leave the answers in place. Each happens
  // once, so the third press of 'Save' goes through.
  for (const trouble of [{ fail: 500 }, { refuse: 'Not now' }]) {
    demo.on(ClientFormsAction.ADD_CLIENT_ANSWER, { ...trouble, times: 1 });
    await press(page, 'Save');
    await expect(page.getByText('An error occurred')).toBeVisible();
    await expect(page.getByRole('checkbox', { name: 'Asthma' })).toBeChecked();
  }
  await press(page, 'Save');

  await expect(page.getByText('Client form Waiver')).toBeVisible();
  await press(page, 'Save');
  await expect(page.getByText('Please enter all fields')).toBeVisible();
  await page.getByRole('checkbox', { name: 'I have read and accept the waiver' }).check();
  // Stored, though no answer comes: the form is not asked for again.
  demo.on(ClientFormsAction.ADD_CLIENT_ANSWER, { lose: true, times: 1 });
  await press(page, 'Save');
  await expect(page.getByText('Client form Waiver')).toBeHidden();
  await expect(page.getByText('No member form available')).toBeVisible();
  // The waiver was saved without a signature, so its last value is false. Each form appears once,
  // in spite of the failed attempts and the lost answer.
  expect(formsOf(demo, eli.email)).toEqual([
    ['Health questions', 'a-little no asthma', true],
    ['Waiver', 'accepted', false],
  ]);
  // Only the box that was unticked has changed; the other two keep their earlier values.
  expect(eli.communication_preferences).toMatchObject({
    email_payment_notifications: 0,
    sms_payment_notifications: 1,
    sms_marketing_news_promos_notifications: 0,
  });
});

// The page can find out in two ways that its form is out of date: by trying to save it, or by
// being used again at a later time.
for (const [when, act] of [
  ['on saving', (page: Page) => press(page, 'Save')],
  ['when the phone is taken up', (page: Page, demo: Demo) => laterOn(page, demo, '2036-03-06 08:00')],
] as const) {
  test(`a form that was filled in on another phone is not stored twice, and says so ${when}`, async ({
    app,
    page,
    demo,
  }) => {
    const { eli, northside } = demo.sample;
    await app.signIn(eli.email);
    await app.open('/tabs/more');
    await fillInHealth(page);
    await sign(page);
    const form = demo.db.forms.find({ business_id: northside.id, name: 'Health questions' })!;
    // Written straight to the database after the page has shown the form, which is how a save from
    // elsewhere looks to this page.
    demo.db.form_answers.add({
      ...{
        business_id: northside.id,
        client_id: eli.id,
        form_id: form.id,
        name: form.name,
        definition: form.definition,
      },
      ...{ quests_builder_answer: '[]', digital_signature: '', quests_submittion_date: '' },
    });
    await act(page, demo);
    await expect(page.getByText('This form has been filled in already')).toBeVisible();
    await expect(page.getByText('Client form Waiver')).toBeVisible();
    // The one entry is the row added above; the answers typed on this page are dropped.
    expect(formsOf(demo, eli.email)).toHaveLength(1);
  });
}

test('forms whose list failed are asked for on the next page', async ({ app, page, demo }) => {
  await app.signIn(demo.sample.eli.email);
  demo.on(ClientFormsAction.GET_FORCE_COMPLETE_FORMS, { fail: 503, times: 1 });
  // Listening starts before the page opens, so the response cannot be missed. Awaiting it makes
  // sure the single failure is used up before the tab changes.
  const isRefused = page.waitForResponse((response) => response.url().includes('get_force_complete_forms'));
  await app.open('/tabs/dashboard');
  await isRefused;
  await page.getByRole('tab', { name: 'Training' }).click();
  await expect(page.getByText('Client form Health questions')).toBeVisible();
});

test.describe('the head of a main page', () => {
  test.beforeEach(({ app, demo }) => app.signIn(demo.sample.dana.email));

  test('counts unread messages and chats, and keeps one chat session', async ({ app, page, demo }) => {
    const { northside, dana } = demo.sample;
    // Two unread messages and one read make 'Messages 2', so the read one must not be counted.
    for (const is_read of [0, 0, 1] as const) {
      demo.db.messages.add({
        ...{ business_id: northside.id, client_id: dana.id, trainer_id: dana.trainer_id, kind: 'message' },
        ...{ from: 'trainer', subject: '', body: 'See you', time: '', is_read, sending_status: '' },
        ...{ hidden_from_trainer: 0, hidden_from_client: 0 },
      });
    }
    const identity = { appId: 'app', currentUser: { id: dana.id }, token: 'proof' };
    await page.route(`**/${ChatAction.GET_CLIENT_CHAT_DATA}/`, (route) =>
      route.fulfill({ json: { result: { chat: identity }, message: 'chat' } }),
    );
    // The function is sent as source text and run in the page, so it can use nothing from this
    // module, neither imports nor constants.
    await page.route('**/demo/talkjs/talk.js', (route) =>
      route.fulfill({ contentType: 'text/javascript', body: `(${provider.toString()})()` }),
    );
    await app.open('/tabs/more');
    await expect(page.getByRole('button', { name: 'Messages 2' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Chat 3' })).toBeVisible();

    await page.getByRole('tab', { name: 'Dashboard' }).click();
    await expect(page).toHaveURL(/dashboard/);
    await page.getByRole('tab', { name: 'Training' }).click();
    // Three pages were opened in turn: more, dashboard and training. Each starts a session and the
    // one before it must be ended, so only the last entry lacks ' left'. Polled because a session
    // may end shortly after the tab has changed.
    await expect.poll(() => page.evaluate('sessions')).toEqual([`${dana.id} left`, `${dana.id} left`, dana.id]);
  });

  test('has no chat button while the chat setting has not loaded', async ({ app, page, demo }) => {
    // Fails for the whole test, so the error stays and the button must not appear.
    demo.on(Setting.CLIENT_CODE, { fail: 500 });
    await app.open('/tabs/more');
    await expect(page.getByText('The service has a problem')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Chat' })).toBeHidden();
  });
});

/** Runs in the page, in place of the chat's provider: three conversations are unread. */
function provider(): void {
  // One entry for each session, in the order of creation, which the test reads through window.
  const sessions: string[] = [];
  class Session {
    private readonly place: number;
    readonly unreads = {
      // Tells the count at once, during the call, and never again; the three empty objects give
      // 'Chat 3'.
      onChange: (tell: (conversations: readonly object[]) => void) => {
        tell([{}, {}, {}]);
        return { unsubscribe: () => undefined };
      },
    };
    constructor({ me }: { me: { id: string } }) {
      // Push returns the new length, so the first session gets place 0. Entries are never removed,
      // which keeps each place valid.
      this.place = sessions.push(me.id) - 1;
    }
    destroy(): void {
      sessions[this.place] += ' left';
    }
  }
  // Hides the imported User inside this function; it only copies the attributes it is given.
  class User {
    constructor(attributes: object) {
      Object.assign(this, attributes);
    }
  }
  Object.assign(window, { sessions, Talk: { ready: Promise.resolve(), Session, User } });
}

test('a business that hides all training leads to the dashboard', async ({ app, page, demo }) => {
  // Set before signing in. With workouts, nutrition and assessments all hidden, even a link to
  // another tab ends on the dashboard.
  Object.assign(demo.sample.northside.client_area_settings, {
    hide_workout: true,
    hide_nutrition: true,
    hide_assessments: true,
  });
  await app.signIn(demo.sample.dana.email);
  await app.open('/tabs/more');
  await expect(page).toHaveURL(/tabs\/dashboard/);
});
