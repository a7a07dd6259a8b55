/*
 * Runs raw server records through the model constructors and checks what the screens would read
 * from them. Most of the work is one table, cases: each row holds a title, a class, a record and
 * the fields expected of the model built from it. A single parametrised test builds the model,
 * compares it, then builds it again from its own output, so conversions must give the same result
 * when repeated. The blocks after the table cover what rows cannot show: construction without
 * data, an age that depends on today's date, promo code texts with a currency sign, and the
 * trainer check.
 */
import { ClassTemplate } from './calendar/class-template';
import { Client } from './clients/client';
import { ClientMembership, ClientMembershipDetail } from './services/client-membership';
import { ClientPaymentMethod } from './payments/client-payment-method';
import { ClientSettings } from './settings/client-settings';
import { Environment } from '../base/environment';
import { Event } from './calendar/event';
import { EventCategory } from './calendar/event-category';
import { KioskSettings } from './clients/kiosk-settings';
import { Membership } from './services/membership';
import { MembershipPaymentPeriod } from './services/membership-payment-period';
import { NotificationSettings } from './settings/notification-settings';
import { Product } from './services/product';
import { PromoCode } from './services/promo-code';
import { ServiceMembership } from './services/service-membership';
import { ServicePackage } from './services/service-package';
import { SessionTemplate } from './calendar/session-template';
import { Setting } from './settings/setting';
import { StoreProduct } from './services/store-item';
import { SharedDocument } from './clients/shared-document';
import { SignupClientData } from './account/signup-client-data';
import { isTrainer, Trainer } from './account/trainer';
import { User } from './account/user';
import { Workout } from './training/workout';

/**
 * Credits as the server words them, spread into a Membership row and a ServiceMembership row.
 * 'unlimited' must become -1 with classUnlimited true. '8 per week' must become the number 8, and
 * its period is read back as 'week' in sessionPeriodStr.
 */
const unlimited = { count_classes: 'unlimited', count_sessions: '8 per week', count_sessions_period: '7' };
/**
 * Pause dates with no is_paused set. The dates alone must turn an active membership into 'paused'
 * with the style 'danger', even where is_paused is '0'. A finished membership with the same dates
 * keeps 'energized', so being finished outranks a pause.
 */
const pauseAhead = { pause_date_from: '2024-05-01', pause_date_to: '2024-05-29' };

/** What the server sends, and what the screens read. */
const cases: [string, new (record: object) => object, object, object][] = [
  [
    'a class with texts for numbers and flags',
    Event,
    { is_class: '0', cancelled: '1', class_max_number: '-1', cost: '', class_rate: '12.50', duration: '90 minutes' },
    {
      is_class: false,
      cancelled: true,
      class_max_number: -1,
      cost: 0,
      class_rate: 12.5,
      duration: 90,
      event_clients: [],
    },
  ],
  [
    'an event whose flags and ids are texts for no, and whose note is a number',
    Event,
    {
      class_enable_booking: '0',
      calendar_hide_prices: '0',
      is_booked: '1',
      cancelled_outside_allowed_time_date: '0',
      notes: 5,
    },
    {
      class_enable_booking: false,
      calendar_hide_prices: false,
      is_booked: '1',
      cancelled_outside_allowed_time_date: false,
      notes: '5',
    },
  ],
  [
    'a workout from no series and no program',
    Workout,
    { name: 531, is_recurring: '0', program_client_assign_id: '0' },
    { name: '531', is_recurring: false, program_client_assign_id: false },
  ],
  [
    'an event with nothing in place of its clients, settings and queue',
    Event,
    { event_clients: '', event_settings: null, client_waiting_list: null },
    { event_clients: [], event_settings: {}, client_waiting_list: {} },
  ],
  [
    "an event's clients",
    Event,
    { event_clients: [{ client_id: '4', charged: '12.50' }, { client_id: '5' }] },
    {
      event_clients: [
        { client_id: '4', charged: 12.5 },
        { client_id: '5', charged: 0 },
      ],
    },
  ],
  [
    'a client with fields keyed by id and no code of its own',
    Client,
    { id: '3', default_session_cost: '35.50', custom_fields: { 9: { label: 'Shoe size' }, 7: { id: 'own' } } },
    {
      custom_qr_code: '3',
      default_session_cost: 35.5,
      custom_fields: [{ id: 'own' }, { id: '9', label: 'Shoe size' }],
    },
  ],
  [
    'a client with a code of its own',
    Client,
    { id: '3', custom_qr_code: 'A-77', custom_fields: 'none' },
    { custom_qr_code: 'A-77', custom_fields: [], default_session_cost: 0 },
  ],
  [
    'credits in words',
    Membership,
    { ...unlimited, payment_amount: '0.00' },
    {
      count_classes: -1,
      classUnlimited: true,
      count_sessions: 8,
      sessionUnlimited: false,
      isFreeItem: true,
      sessionPeriodStr: 'week',
    },
  ],
  [
    'credits in numbers',
    Membership,
    { count_classes: -1, count_sessions: '' },
    { classUnlimited: true, count_sessions: 0 },
  ],
  [
    'a membership on offer keeps what its base class converted',
    ServiceMembership,
    { ...unlimited, duration_f: '<b>12</b> weeks', payment_amount: '49.50', discounts_ids: [{ id: '1' }], order: 0 },
    { count_classes: -1, term_count: 12, durationStr: '12 weeks', isFreeItem: false, allowDiscount: true, order: 1 },
  ],
  [
    'a term without a number of periods',
    ServiceMembership,
    { duration_f: 'rollover', order: '3' },
    { term_count: undefined, discounts_ids: [], allowDiscount: false, order: 3 },
  ],
  ['an active membership', ClientMembership, { type: 'active' }, { type: 'active', typeStyle: 'success' }],
  [
    'one paused later',
    ClientMembership,
    { type: 'active', is_paused: '0', ...pauseAhead },
    { type: 'paused', typeStyle: 'danger' },
  ],
  ['one paused now', ClientMembership, { type: 'active', is_paused: '1' }, { type: 'paused', typeStyle: 'danger' }],
  ['a finished one', ClientMembership, { type: 'finished' }, { type: 'finished', typeStyle: 'energized' }],
  [
    'one that finished before its pause',
    ClientMembershipDetail,
    { type: 'finished', ...pauseAhead },
    { typeStyle: 'energized' },
  ],
  [
    'a payment period',
    MembershipPaymentPeriod,
    { from: '1700000000', to: 1700604800, amount: '12.50', skip_charge: '1' },
    { period_start: new Date(1700000000000), period_end: new Date(1700604800000), amount: 12.5, skip_charge: true },
  ],
  [
    'a class template without a limit',
    ClassTemplate,
    { rate: '12.50', max_number: '-1', duration: '2700', enable_booking: 1, packages: 'null' },
    { rate: 12.5, max_number: -1, duration: 2700, enable_booking: true, cancellation_policy: 0, packages: [] },
  ],
  [
    'a session template for packages alone',
    SessionTemplate,
    {
      cost: '',
      packages: '["4","7"]',
      memberships: '5,6',
      use_default_cost: null,
      online_booking_restrictions: { restriction: 'package_membership' },
    },
    {
      cost: 0,
      packages: ['4', '7'],
      memberships: ['5', '6'],
      use_default_cost: null,
      use_package_membership_restriction: true,
      use_none_restriction: false,
    },
  ],
  [
    'a package with a term',
    ServicePackage,
    {
      total_cost: '0.00',
      package_term_count: '2',
      package_term_period: '7',
      count_sessions: '-1',
      allow_limit_discount: '1',
    },
    { isFreeItem: true, durationStr: '2 weeks', sessionUnlimited: true, allowLimitDisccountPerClient: true, order: 1 },
  ],
  ['a package for ever', ServicePackage, { total_cost: 12.5 }, { isFreeItem: false, durationStr: 'unlimited' }],
  [
    'a balance top-up',
    Product,
    { product_price: '12.5', increase_client_balance: '1', active_clients: '3' },
    {
      product_price: 12.5,
      disableAllowDisccount: true,
      active_clients: 3,
      stock_quantities: 0,
      allow_limit_discount: 0,
    },
  ],
  ['a product with a picture', Product, { photo: 'files/1.png' }, { photo: `${Environment.BASE_URL}/files/1.png` }],
  ['one in the store', StoreProduct, { photo: 'files/1.png' }, { photo: `${Environment.BASE_URL}/files/1.png` }],
  [
    'a daily limit',
    ClientSettings,
    { restrict_class_bookings_per_day: '3', hide_store: '1' },
    { restrict_class_bookings_per_day: 3, hide_store: true },
  ],
  [
    'no daily limit',
    ClientSettings,
    { restrict_class_bookings_per_day: null },
    { restrict_class_bookings_per_day: null, hide_store: false },
  ],
  ['kiosk switches', KioskSettings, { enabled: '1', store: 0 }, { enabled: true, store: false, client_statuses: [] }],
  ['a photo', SharedDocument, { extension: 'JPG', rotate: '270' }, { isPhoto: true, rotate: 270, filesize: 0 }],
  ['a document', SharedDocument, { extension: 'pdf', filesize: '12.5' }, { isPhoto: false, filesize: 12.5 }],
  ['a file without extension', SharedDocument, { id: '1' }, { isPhoto: false, rotate: 0 }],
  [
    'a bank account to verify',
    ClientPaymentMethod,
    { card_data: { need_stripe_js_verification: '0' } },
    { card_data: { need_stripe_js_verification: false } },
  ],
  [
    'no method as empty lists',
    ClientPaymentMethod,
    { card_data: [], bank_account_data: [] },
    { card_data: undefined, bank_account_data: undefined },
  ],
  ['a category of sessions', EventCategory, { is_class: '0' }, { is_class: false }],
  ['settings that are off', Setting, { disable_chat: '0' }, { disable_chat: false, calendar_hide_prices: false }],
  [
    'notification defaults',
    NotificationSettings,
    { sms_time_restrict_to: '20:00' },
    { sms_time_restrict_from: '08:00', sms_time_restrict_to: '20:00' },
  ],
  [
    'a staff member',
    Trainer,
    { first_name: 'Tom', is_owner: '0', photo: null },
    { fullName: 'Tom', is_owner: false, photo: '' },
  ],
  [
    'the signed-in user',
    User,
    { id: '1', photo: '/files/1.jpg', vaccine_verified: '0' },
    { id: '1', vaccine_verified: false },
  ],
  ['a plan', Workout, { is_qz_workout: '0' }, { is_qz_workout: false }],
  [
    'sign-up questions',
    SignupClientData,
    {
      quests_options: { quests_builder_data: '[{"type":"text"}]' },
      custom_sign_up_fields: { gender: { name: 'Gender' }, city: { name: 'City' } },
    },
    {
      questions: [{ type: 'text' }],
      signupFields: [
        { key: 'gender', values: 'Not applicable' },
        { key: 'city', values: null },
      ],
    },
  ],
  [
    'unreadable sign-up questions',
    SignupClientData,
    { quests_options: { quests_builder_data: '[{' } },
    { questions: [], signupFields: [] },
  ],
];

// Three checks run on every row: the converted values, a copy made from the model itself, and a
// copy made from its plain fields. A new row gets all three without further code.
describe('a record of the service', () => {
  // The %s takes the row's title, which is why the first parameter goes unused in the body.
  it.each(cases)('%s', (_, Model, record, expected) => {
    // Rows also fix the order of results. The client row writes custom field 9 before 7 but
    // expects 7 first, since JavaScript lists integer-like keys in ascending order. Field 9 has no
    // id and takes its key as one, while field 7 keeps its id 'own'.
    const model = new Model(record);
    // Only the listed fields are compared, so a row can name just what it is about. Arrays must
    // still match in length, but an expected {} accepts an object with any content; the block on
    // empty records below pins those defaults exactly.
    expect(model).toMatchObject(expected);
    // Constructors receive finished models as well as server records, so converted values must
    // survive a second pass. The term_count of 12 read from '<b>12</b> weeks' must still be 12,
    // and the order that was raised from 0 to 1 must stay 1. toStrictEqual also compares the class
    // and keys that hold undefined.
    expect(new Model(model), 'a copy').toStrictEqual(model);
    // Spreading keeps the own fields and loses the prototype with its getters. A constructor that
    // relied on a getter of the record it is given could pass the check above and would fail here.
    expect(new Model({ ...model }), 'a copy of its fields').toStrictEqual(model);
  });
});

// Pins down which fields a constructor fills in by itself. A default added to one of these models
// has to be added here too.
describe('a record built from nothing', () => {
  it('holds its defaults alone', () => {
    // The spread leaves out getters, so only own fields are compared. toEqual treats a key holding
    // undefined as absent.
    expect({ ...new Event() }).toEqual({ event_clients: [], event_settings: {}, client_waiting_list: {} });
    // Neither custom_qr_code nor custom_fields has a value here. The table shows the code falling
    // back to the id once there is one, and custom_fields: 'none' turning into an empty list.
    expect({ ...new Client() }).toEqual({ default_session_cost: 0 });
    expect({ ...new ServiceMembership() }).toEqual({ discounts_ids: [], allow_limit_discount: 0 });
    // The default period of '7' stands for weeks: in the table a count of '2' with the period '7'
    // reads '2 weeks'. Without a count the package reads 'unlimited', although this period is set.
    expect({ ...new ServicePackage() }).toEqual({
      discounts_ids: [],
      allow_limit_discount: 0,
      package_term_period: '7',
    });
    // Stricter than the comparisons above: toHaveProperty also finds a key whose value is
    // undefined, so the constructor must not create id at all.
    expect({ ...new User({}) }).not.toHaveProperty('id');
  });
});

describe('the age of a client', () => {
  // Months count from 0, so today is 7 January 2024 in local time. Without a fixed date the
  // expected ages would go out of date.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 0, 7) }));
  // Gives the real clock back, so that tests that follow do not run on the fixed date.
  afterEach(() => vi.useRealTimers());

  // Year, month and day may be texts or numbers. Born on 8 January 2000, the client is 24 - 1 = 23
  // on 7 January 2024, and 24 if born on the 7th. A year alone gives the plain difference, 2024 -
  // 2000 = 24. A year of '0000' or none gives undefined, not an age of 2024.
  it.each([
    ['the day before the birthday', { birthday_year: '2000', birthday_month: '1', birthday_day: '8' }, 23],
    ['on the birthday', { birthday_year: 2000, birthday_month: 1, birthday_day: 7 }, 24],
    ['by the year alone', { birthday_year: '2000' }, 24],
    ['not in the year zero', { birthday_year: '0000', birthday_month: '1' }, undefined],
    ['without a year', { birthday_month: '1', birthday_day: '7' }, undefined],
  ])('%s', (_, birthday, age) => expect(new Client(birthday).age).toBe(age));

  // The age has to be worked out on each reading. One stored by the constructor would still be 24
  // after the edit, where 2024 - 1990 = 34 is expected.
  it('follows a birthday that is edited', () => {
    const client = new Client({ birthday_year: '2000' });
    expect(client.age).toBe(24);
    client.birthday_year = '1990';
    expect(client.age).toBe(34);
  });
});

describe('promo codes', () => {
  // The discount loses its trailing zeros, so '5.00' reads £5. The currency sign belongs to
  // amounts alone: the percent code is given '£' as well and must not show it.
  it.each([
    ['FIVEOFF (£5)', { promocode: 'FIVEOFF', type: 'amount', discount: '5.00' }],
    ['WELCOME10 (10%)', { promocode: 'WELCOME10', type: 'percent', discount: '10' }],
  ])('reads %s, its copy too', (text, record) => {
    const code = new PromoCode(record, '£');
    expect(code.fullStr).toBe(text);
    // The copy is made without the second argument, so the currency sign, or the text made with
    // it, has to travel with the code's own fields.
    expect(new PromoCode(code).fullStr).toBe(text);
  });
});

describe('who trains', () => {
  // A record without permissions counts as a trainer, and so does the NO_ASSIGNED_TRAINER
  // placeholder. Permissions may be a list or a keyed record, and it is the value 'IS_TRAINER'
  // that counts, not the key. Only permissions that lack it give false.
  it.each([
    [true, {}],
    [true, Trainer.NO_ASSIGNED_TRAINER],
    [true, { permissions: { a: 'IS_TRAINER' } }],
    [true, { permissions: ['CLIENTS', 'IS_TRAINER'] }],
    [false, { permissions: ['CLIENTS'] }],
  ])('%s for %o', (trains, record) => expect(isTrainer(new Trainer(record))).toBe(trains));
});
