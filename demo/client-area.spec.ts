/*
 * Checks that the settings a business saves for its client area take effect on what clients do
 * afterwards. The owner saves through save, which itself insists on success, and the small helpers
 * below then act as a client, a person in the queue or a newcomer. Each call of as signs in
 * afresh. The table of rules runs every action twice, under the rule and without it, so the
 * helpers have to be repeatable within one demo.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Event } from '#core/models/calendar/event';
import { StoreItem } from '#core/models/services/store-item';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import type { ClientAreaSettings as Settings } from './records/client-area-settings';
import { Demo, startDemo } from './start';
import { Caller } from './testing/caller';

let demo: Demo;
beforeEach(async () => void (demo = await startDemo({ now: '2026-03-02 09:00' })));
afterEach(() => demo.stop());

const signIn = (name: string) => new Caller(demo).signIn(`${name}@northside.example`);
const as = async (name: string, action: string, body: object) => (await (await signIn(name)).set(action, body)).member;
const save = async (settings: Partial<Settings>) =>
  expect(await as('owner', ClientAreaSettings.CODE, settings)).toEqual({ success: 1 });

/**
 * force_book skips the question about two classes at the same time; otherwise a rule on
 * overlapping classes could not be told apart from that question.
 */
const bookClass = (members = {}) =>
  as('dana', Event.BOOK_CLASS_REQUEST, { event_id: demo.sample.morningFlow.id, force_book: true, ...members });

/** Tomorrow's trainer has one event from 09:30 to 10:30, and a free afternoon. */
const session = (members = {}) => ({
  trainer_id: demo.sample.mara.id,
  duration_mins: 30,
  date: '2026-03-03',
  time: '14:00',
  ...members,
});
const bookSession = (members = {}) => as('dana', Event.BOOK_SESSION_REQUEST, { session_data: session(members) });

/**
 * Books the workshop first, then the morning class at the same moment, and returns only the second
 * answer. When it runs again the workshop is already booked, which does not matter because that
 * answer is dropped.
 */
function bookBesideAnotherClass() {
  const { workshop, morningFlow } = demo.sample;
  workshop.date = morningFlow.date;
  return as('dana', Event.BOOK_CLASS_REQUEST, { event_id: workshop.id, mode: 'pay_with_card' }).then(() => bookClass());
}
const queue = () => as('gina', Event.JOIN_WAITING_LIST_REQUEST, { event_id: demo.sample.spin.id });
/**
 * The trainer's event tomorrow starts at 09:30 as well, so this session lies on top of it.
 */
const bookOnTop = () => bookSession({ time: '09:30' });
/**
 * Uses a caller that never signed in. The same address can be sent twice because the first attempt
 * is refused and leaves no account.
 */
const signUp = async () => {
  const person = { first: 'Nora', last: 'Bell', email: 'nora@bell.test', phone1: '0400 000 000' };
  const passwords = { password: 'evening-run', password2: 'evening-run' };
  return (await new Caller(demo).set('signup_client', { pt_id: demo.sample.northside.id, ...person, ...passwords }))
    .member;
};

describe('a saved rule refuses what was allowed before', () => {
  const ON_TOP = { client_allow_blocked_requests: true };
  // Each row holds the rule to save, the action, words from the refusal, and settings that must
  // already apply. The bookings on top of an event need that last part: blocked requests have to
  // be allowed first, or the action would fail without the rule too.
  it.each<[Partial<Settings>, () => Promise<unknown>, string, Partial<Settings>?]>([
    [{ enable_class_booking: false }, bookClass, 'not allowed'],
    [{ signup_class_pay_options: 'disallow_bookings' }, bookClass, 'not allowed'],
    [{ restrict_booking_before_hours: '2', restrict_booking_before_hours_period: '30' }, bookClass, 'has closed'],
    [{ book_multiple_classes: false }, bookBesideAnotherClass, 'another class'],
    [{ restrict_class_bookings_per_day: 1 }, bookBesideAnotherClass, 'most bookings'],
    [{ disable_waiting_list: true }, queue, 'booked out'],
    [{ disallow_clients_join_to_waiting_list_without_credits: true }, queue, 'booked out'],
    [{ allow_clients_book_without_approval: false }, bookSession, 'cannot be booked'],
    [{ allow_clients_book_only_my_session_templates: true }, bookSession, 'choose a service'],
    [{ restrict_clients_sessions_booking_period: '-1' }, bookSession, 'cannot be booked yet'],
    [{ client_allow_blocked_requests: false }, bookOnTop, 'no longer available', ON_TOP],
    [{ client_allow_blocked_requests_max_count: '1' }, bookOnTop, 'no longer available', ON_TOP],
    [{ disallow_clients_signup: true }, signUp, 'no sign-ups'],
  ])('%j', async (rule, act, refusal, before = {}) => {
    // Copied before the rule is saved, because saving changes the settings of the sample; without
    // the copy there would be nothing to go back to.
    const usual = { ...demo.sample.northside.client_area_settings, ...before };
    await save({ ...before, ...rule });
    // Refusals come under different members, such as error or errors, so the words are searched
    // for in the whole answer.
    expect(JSON.stringify(await act())).toContain(refusal);
    await save(usual);
    // The same action succeeds once the rule is gone, which proves that the rule and nothing else
    // refused it.
    expect(await act()).toEqual({ success: 1 });
  });
});

it('gives a session the default category, location and hourly rate', async () => {
  const { business_id } = demo.sample.dana;
  const [usual, other] = demo.db.locations.where({ business_id });
  await save({
    default_category_id: '77',
    default_location_id: usual!.id,
    allow_clients_choose_location: false,
    hourly_session_rate: '45.5',
  });
  await bookSession({ location_id: other!.id });
  // Half an hour at 45.5 an hour gives 22.75. The client sent the other location, but may not
  // choose one, so the default is stored.
  expect(demo.db.events.all().at(-1)).toMatchObject({ category_id: '77', location_id: usual!.id, cost: '22.75' });
});

it("charges the client's own session cost in place of the template's", async () => {
  const { dana } = demo.sample;
  const template = demo.db.session_templates.find({ business_id: dana.business_id, enable_booking: 1 })!;
  // Opens the template to all trainers and removes its own booking rule, so that neither gets in
  // the way of the price.
  Object.assign(template, { trainer_ids: [], restrict_booking_opts: 'Default' });
  dana.default_session_cost = '12.34';
  await save({ use_client_default_session_cost: true });
  await bookSession({ session_type_id: template.id });
  // The client's cost is for the session as a whole: it is stored as 12.34 and not halved for 30
  // minutes.
  expect(demo.db.events.all().at(-1)?.cost).toBe('12.34');
});

it('lets an inactive client back in only where the business allows it', async () => {
  demo.sample.dana.status = 'inactive';
  await expect(signIn('dana')).rejects.toThrow();
  await save({ clients_reactivate: true });
  await signIn('dana');
  // Signing in is what changes the status; saving the setting alone leaves the client inactive.
  expect(demo.sample.dana.status).toBe('active');
});

it.each([true, false])('mails a welcome and receipts of online payments: %s', async (isOn) => {
  await save({ send_receipt_after_online_payments: isOn, client_self_signup_send_email: isOn });
  const offer = demo.db.packages.find({ business_id: demo.sample.northside.id, allow_purchase: 1 })!;
  await as('dana', StoreItem.BUY_ITEM_REQUEST, { mode: 'package', item_id: offer.id });
  await bookClass({ mode: 'pay_with_card' });
  await signUp();
  // Takes the leading word of each matching subject and drops other mails. The order is that of
  // the actions: a purchase, a booking, a sign-up.
  const subjects = demo.db.mail_log.all().flatMap(({ subject }) => /^(Receipt|Welcome)/.exec(subject)?.[0] ?? []);
  expect(subjects).toEqual(isOn ? ['Receipt', 'Receipt', 'Welcome'] : []);
});

it("tells a brand's sign-in pages that the business takes no sign-ups", async () => {
  const brand = async () => (await new Caller(demo).get('load_branding_data', { brand_name: 'pellard' })).member;
  // Asked without a sign-in, as on a page for guests, and answered with 0 or 1 where the setting
  // itself is a boolean.
  expect(await brand()).toMatchObject({ app_settings: { disallow_clients_signup: 0 } });
  await save({ disallow_clients_signup: true });
  expect(await brand()).toMatchObject({ app_settings: { disallow_clients_signup: 1 } });
});

it('gives the store the saved order of its kinds', async () => {
  // Positions count from 1, and the store's answer uses them as keys, with the kind as the value.
  const data = ['packages', 'memberships', 'products'].map((type, index) => ({ type, order: index + 1 }));
  await as('owner', ClientAreaSettings.SORT_STORE_TYPES, { data });
  expect((await (await signIn('dana')).get(StoreItem.GET_DATA_REQUEST)).member).toMatchObject({
    store_items_types_order: { 1: 'packages', 2: 'memberships', 3: 'products' },
  });
});
