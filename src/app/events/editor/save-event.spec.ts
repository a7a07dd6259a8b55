/*
 * Tests the way of an event from the form to the service, with canned answers in place of the
 * network. open() builds the surroundings for a test, lays its answers over the defaults and
 * returns `save` with the means to see what happened. A save is a chain of requests and questions
 * that can stop it midway, so the tests mainly compare the order of requests, as road() lists
 * them, with the returned id and the message shown. The mocks for questions and dialogs are shared
 * by the tests and reset in open(), so their answers must be set after that call.
 */
import { TestBed } from '@angular/core/testing';
import { Asked, noNetwork, serve } from '../../../testing/service';
import { AlertService, Question } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { changesOf } from '#core/state/topics';
import { notice } from '../../../testing/words';
import { EventForm } from './event-form';
import { savedEvent } from './event-start';
import { injectSaveEvent } from './save-event';

/**
 * Three outcomes matter: true for Yes, false for No and undefined for a question that was closed.
 */
const confirm = vi.fn<(question: Question) => Promise<boolean | undefined>>();
const info = vi.fn<AlertService['info']>();
const openDialog = vi.fn<() => Promise<unknown>>();

const clients = [
  new Client({ id: 31, first: 'Dana', last: 'Marsh' }),
  new Client({ id: 32, first: 'Eli', last: '<b>' }),
];
const record = {
  ...{ id: '40', is_class: 1, date: '2026-03-10 09:00:00', duration: 3600, description: 'Flow', trainer_id: '5' },
  ...{ class_max_number: 8, class_rate: '20.00', location_id: '6', category_id: '2' },
  event_clients: [{ client_id: '31' }, { client_id: '32' }],
};
/** Reads the class once more, and saves it. */
const SAVE = 'booking_restrictions_data event save';
const series = { repeat_type: 'weekly', repeat_on: '2', repeat_end: '2030-03-10' };
/**
 * The answer to a successful save: `saved('77')` holds the record under the key 77 and names '77'
 * as the new id.
 */
const saved = (id: string) => ({ new_events: { [id]: { ...record, id } }, new_ids: id });

/** The answers of a service where nothing stands in the way; each test changes some. */
const ANSWERS = {
  check_double: { nodouble: 1 },
  booking_restrictions_data: {},
  invoice_exists_related: { there_invoices: 0 },
  event_booked_clients: {},
  serie_check_clients: { success: 1, action_for_clients: {} },
  event_cancel_booking_clients: { success: 1 },
  save_subs: { success: 1 },
};

/** Reading and saving an event are one action. */
const event = (save: unknown = saved('40'), read: object = record) => ({
  // A body without `event` is a read and gets the record under 40. A function given as `save` runs
  // on each save, so one test can lose the first answer and deliver the second.
  event: (body: Readonly<Record<string, unknown>>) => {
    if (!body['event']) return { '40': read };
    return typeof save === 'function' ? (save as () => unknown)() : save;
  },
});

function open(answers: object) {
  // Toasts land in the document, so one from an earlier test could otherwise be taken for this
  // test's message.
  document.body.replaceChildren();
  // Drops answers as well as recorded calls, including unused ones queued with
  // mockResolvedValueOnce.
  vi.resetAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: AlertService, useValue: { confirm, info } },
      { provide: DialogService, useValue: { open: openDialog } },
    ],
  });
  // Later spreads win: a test that passes its own `event` replaces the default one as a whole.
  const asked = serve({ ...ANSWERS, ...event(), ...answers });
  const state = TestBed.inject(StateService);
  // Taken before the save, so isChanged compares with this test's start and not with a fixed
  // value.
  const before = changesOf(['events']);
  // How many requests road() has reported. Its slice reads the old value as the start and then
  // moves it to the end, so after a first look at two requests the next one begins at index 2.
  let seen = 0;
  const { save, errorFields } = TestBed.runInInjectionContext(injectSaveEvent);
  return {
    ...{ asked, errorFields, state },
    isChanged: () => changesOf(['events']) !== before,
    // A save that was stopped gives undefined here, not an error.
    save: async (form: EventForm, isFuture = false) => (await save(form, clients, isFuture))?.id,
    /** What was asked since the last look. */
    road: () =>
      asked
        .slice(seen, (seen = asked.length))
        .map(nameOf)
        .join(' '),
  };
}

/**
 * The action is the last path segment but one. Reads and saves of an event share the action
 * 'event', so the body decides which name is given.
 */
const nameOf = ({ path, body }: Asked) => {
  const action = path.split('/').at(-2)!;
  return action === 'event' && body['event'] ? 'save' : action;
};
/**
 * Gives the payload of the first request with that name, or undefined when none was sent, which is
 * how tests show that a save didn't happen.
 */
const sentTo = (asked: readonly Asked[], name: string) => {
  const request = asked.find((one) => nameOf(one) === name);
  return request?.body[name === 'save' ? 'event' : name];
};

/**
 * The empty id is what makes the event a new one.
 */
const newOne = (changes: Partial<EventForm> = {}) => Object.assign(savedEvent({ ...record, id: '' }), changes);
/**
 * `details` go into the record as the service has it, `changes` are what the user did afterwards.
 * So `old({}, { clientSelected: ['32'] })` is a class saved with 31 and 32 from which 31 was taken
 * off.
 */
const old = (details: object = {}, changes: Partial<EventForm> = {}) =>
  Object.assign(savedEvent({ ...record, ...details }), { bookingRestrictions: {} }, changes);

describe('a new event', () => {
  // The service may send 0 as a number or as text, and both mean that another event is there. No
  // ends the chain after check_double, with nothing sent, told or marked as changed.
  it.each([
    ['at a free time', ANSWERS.check_double, undefined, 'check_double save', '77', 'Class has been booked'],
    ['beside another, with "Yes"', { nodouble: '0' }, true, 'check_double save', '77', 'Class has been booked'],
    ['beside another, with "No"', { nodouble: 0 }, false, 'check_double', undefined, ''],
  ])('%s', async (_, check_double, answer, road, id, told) => {
    const app = open({ check_double, ...event(saved('77')) });
    confirm.mockResolvedValue(answer);
    const form = newOne();
    expect(await app.save(form)).toBe(id);
    expect([app.road(), notice(), app.isChanged()]).toEqual([road, told, !!id]);
    // The form takes over the new id, so that a later save changes this event instead of adding
    // another.
    expect(form.id).toBe(id ?? '');
  });

  // The missing fields are reported together, and the check comes before the first request, so
  // even check_double isn't asked.
  it('is not sent while something is missing', async () => {
    const app = open({});
    expect(await app.save(newOne({ time: '', description: '' }))).toBeUndefined();
    expect(app.asked).toEqual([]);
    expect([...app.errorFields()]).toEqual(['time', 'description']);
    expect(document.querySelector('.korvane-toast')?.innerHTML).toMatch(
      /Please choose a time <br\/?>Please enter class name field/,
    );
  });

  it.each([
    ['says why', { errors: 'The <b>room</b> is taken' }, 'The room is taken'],
    ['says nothing', {}, 'Unable to change event'],
  ])('stays in the form when the service refuses it and %s', async (_, answer, told) => {
    const app = open(event(answer));
    // Array items are evaluated from left to right, so notice() is read after the save has ended.
    // Other tests rely on this order too.
    expect([await app.save(newOne()), notice()]).toEqual([undefined, told]);
  });

  it('takes the restrictions of a class template that was just chosen', async () => {
    // Only the package with checked 1 may reach the save, so '1' is expected there and '2' is not.
    const packages = [
      { id: '1', checked: 1 },
      { id: '2', checked: 0 },
    ];
    const booking_restrictions_data = { restrict_booking_opts: 'package_membership', packages, memberships: [] };
    const app = open({ booking_restrictions_data });
    await app.save(newOne({ isClassTemplateChanges: true, class_type_id: '9' }));
    expect(sentTo(app.asked, 'save')).toMatchObject({
      restrict_booking_opts: 'package_membership',
      restrict_booking_package_ids: ['1'],
    });
  });

  it('deducts what was chosen for its clients, and says so when that fails', async () => {
    // Client 99 isn't booked on this event, so its entry must not show up among the deductions.
    const clientsSpecify = [
      { key: '31', value: { use_package: true, client_package_id: '4' } },
      { key: '99', value: { use_package: true, client_package_id: '5' } },
    ];
    const app = open({ ...event(saved('77')), save_subs: { error: 'No credit left' } });
    // The id comes back although the deduction failed: the event itself is saved by then. The
    // deduction carries the new id '77', so it can't be sent before the save.
    expect(await app.save(newOne({ clientsSpecify }))).toBe('77');
    expect(sentTo(app.asked, 'save_subs')).toEqual({
      event_id: '77',
      subs: { 31: { client_package_id: '4', membership_owing_id: 0 } },
    });
    expect(String(info.mock.calls[0]?.[0])).toContain('The class has been saved, but');
  });

  // Success is judged by the events that come back, so neither an unusual message nor a remark
  // beside them counts as a refusal.
  it.each([
    ['under another message', () => Response.json({ result: { event: saved('77') }, message: 'Event saved' })],
    ['beside a remark', { ...saved('77'), errors: 'One e-mail was not sent' }],
  ])('is saved when it comes back %s', async (_, answer) => {
    const app = open(event(answer));
    expect([await app.save(newOne()), notice()]).toEqual(['77', 'Class has been booked']);
  });

  // The last column has one entry per message shown: none for a plain true, and one false for a
  // refusal, meaning the loading screen was gone by then.
  it.each([
    ['a plain true', true, []],
    ['a refusal', { error: 'No credit left' }, [false]],
  ])('tells of a failed deduction only, and not from below the busy layer: %s', async (_, save_subs, covered) => {
    const app = open({ save_subs });
    const isCovered: boolean[] = [];
    // Notes the state at the moment of the call; looking after the save would show nothing about
    // what covered the message.
    info.mockImplementation(() => Promise.resolve(void isCovered.push(app.state.globalState.isLoadingScreen)));
    await app.save(newOne({ clientsSpecify: [{ key: '31', value: {} }] }));
    expect(isCovered).toEqual(covered);
  });

  it('is sent once, however often the button is tapped', async () => {
    const app = open({});
    const form = newOne();
    // The second call starts while the first is still under way, which is what a double tap does.
    await Promise.all([app.save(form), app.save(form)]);
    expect(app.road()).toBe('check_double save');
  });
});

// Sending these twice could add a second event or tell the clients twice, so a repeat needs the
// user's consent. The forms come from functions, so each test builds its own.
it.each([
  ['a new event', () => newOne()],
  [
    'a change that clients are told of',
    () => old({}, { notify_clients: true, notifyInfo: [{ id: '31', email: 'd@m.example', checked: true } as never] }),
  ],
])('%s is sent again after a lost answer only when the user wants that', async (_, formOf) => {
  // Counts the saves that got as far as the service; the first loses its answer and later ones
  // succeed.
  let tries = 0;
  const app = open(event(() => (tries++ ? saved('40') : noNetwork())));
  // The first save asks nothing, so No answers the second try and Yes the third.
  confirm.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  const form = formOf();
  expect([await app.save(form), notice()]).toEqual([undefined, expect.stringContaining('may have gone through')]);
  // The count is still 1, because No stops the repeat before it is sent.
  expect([await app.save(form), tries, confirm.mock.lastCall?.[0].header]).toEqual([undefined, 1, 'Send again?']);
  expect([await app.save(form), tries]).toEqual(['40', 2]);
});

describe('one saved event', () => {
  // What a change to one saved event asks for; check_double isn't part of it here.
  const SINGLE = `invoice_exists_related ${SAVE}`;

  it('is not saved before it is known what it may be booked with', async () => {
    const packages = [{ id: '1', checked: 1 }];
    const answer = { restrict_booking_opts: 'package_membership', packages, memberships: [] };
    let isOnline = false;
    const app = open({ booking_restrictions_data: () => (isOnline ? answer : noNetwork()) });
    // Null stands for restrictions that haven't been loaded, unlike the empty object that old()
    // sets.
    const form = old({ restrict_booking_opts: 'package_membership' }, { bookingRestrictions: null });
    // The event is still read, but the save is held back: without the answer it isn't known which
    // packages belong in it.
    expect([await app.save(form), app.road()]).toEqual([undefined, SINGLE.replace(' save', '')]);
    isOnline = true;
    expect(await app.save(form)).toBe('40');
    expect(sentTo(app.asked, 'save')).toMatchObject({ restrict_booking_package_ids: ['1'] });
  });

  // No and a closed question differ: No saves and leaves the invoice as it is, while closing stops
  // before anything further is asked.
  it.each([
    ['without an invoice', 0, undefined, SINGLE, undefined],
    ['with one that follows', 1, true, SINGLE, 1],
    ['with one that stays', 1, false, SINGLE, undefined],
    ['with a question that was closed', 1, undefined, 'invoice_exists_related', undefined],
  ])('%s', async (_, there_invoices, answer, road, update_invoices) => {
    const app = open({ invoice_exists_related: { there_invoices } });
    confirm.mockResolvedValue(answer);
    await app.save(old());
    const sent = sentTo(app.asked, 'save') as { update_invoices?: number } | undefined;
    expect([sent?.update_invoices, app.road()]).toEqual([update_invoices, road]);
  });

  // These two steps may fail without holding up the save. In the second row a read is answered
  // with false, since its body has no `event`.
  it.each([
    ['the look for invoices is refused', { invoice_exists_related: Response.json({ error: 'No permission' }) }],
    ['it cannot be read again', { event: (body: object) => 'event' in body && saved('40') }],
  ])('is saved when %s', async (_, answers) => {
    const app = open(answers);
    expect([await app.save(old()), app.road()]).toEqual(['40', SINGLE]);
  });

  it('is not saved when the removal of a client is answered with nothing', async () => {
    // `booked` is declared further down in this block, which works because tests run after the
    // whole describe body has.
    const app = open({ event_booked_clients: booked, event_cancel_booking_clients: false });
    openDialog.mockResolvedValue({ confirm: true, refundClientIds: [] });
    expect([await app.save(old({}, { clientSelected: ['32'] })), sentTo(app.asked, 'save')]).toEqual([
      undefined,
      undefined,
    ]);
  });

  // Client 31 is the one with a booking, so taking 31 off the class opens the dialog about notice
  // and refund.
  const booked = { 31: { client_id: '31', type: 'checkbox', message: 'Give back: 20.00' } };
  // The removal is a request of its own and comes before the event is read again and saved.
  const removal = `invoice_exists_related event_booked_clients event_cancel_booking_clients ${SAVE}`;

  it.each([
    ['told and refunded', { confirm: true, refundClientIds: ['31'] }, removal],
    ['neither told nor refunded', { confirm: false, refundClientIds: [] }, removal],
    ['kept after all', undefined, 'invoice_exists_related event_booked_clients'],
  ])('a client who had booked is removed: %s', async (_, choice, road) => {
    // The second read shows the class without client 31, as it is after the removal. With the old
    // list it would look as if somebody else had changed the clients.
    const app = open({
      event_booked_clients: booked,
      ...event(undefined, { ...record, event_clients: [{ client_id: 32 }] }),
    });
    openDialog.mockResolvedValue(choice);
    await app.save(old({}, { clientSelected: ['32'] }));
    // Telling and refunding are separate choices, and a removal without either is still sent.
    if (choice) {
      expect(sentTo(app.asked, 'event_cancel_booking_clients')).toEqual({
        ...{ event_id: '40', clients_ids: ['31'], class_max_number: 8 },
        ...{ notify: choice.confirm, refund_clients_ids: choice.refundClientIds },
      });
    }
    expect([app.road(), info.mock.calls]).toEqual([road, []]);
  });

  // The removal takes effect at the service but its answer is lost, so the first save stops. The
  // second finds nobody left to remove, skips dialog and removal, and saves.
  it('refunds nobody twice when the save after it fails', async () => {
    let left: object = booked;
    // Follows `left`: both clients while the booking stands, only 32 once it has been cancelled.
    const read = () => ({ ...record, event_clients: left === booked ? record.event_clients : [{ client_id: 32 }] });
    let tries = 0;
    const app = open({
      event_booked_clients: () => left,
      event_cancel_booking_clients: () => {
        left = {};
        return noNetwork();
      },
      event: (body: object) => ('event' in body ? (tries++, saved('40')) : { 40: read() }),
    });
    openDialog.mockResolvedValue({ confirm: true, refundClientIds: ['31'] });
    const form = old({}, { clientSelected: ['32'] });
    // `tries` is read after both saves, so 1 means that the first never got to the save request.
    expect([await app.save(form), await app.save(form), tries]).toEqual([undefined, '40', 1]);
    expect(app.road().match(/event_cancel_booking_clients/g)).toHaveLength(1);
    expect(openDialog).toHaveBeenCalledOnce();
  });

  it('is shown again when somebody else changed its clients, and saved with the next tap', async () => {
    // The form has 31 and 32, the service now 31 and 33. The ids come as numbers here, and the
    // form holds them as strings afterwards.
    const app = open(event(undefined, { ...record, event_clients: [{ client_id: 31 }, { client_id: 33 }] }));
    const form = old();
    expect(await app.save(form)).toBeUndefined();
    expect(info).toHaveBeenCalledExactlyOnceWith(
      'The client list has been changed to the original class. Please check it before saving changes.',
    );
    expect(form.clientSelected).toEqual(['31', '33']);
    // The form now has the same list as the service, so the second tap finds no difference and
    // goes through.
    expect([await app.save(form), notice()]).toEqual(['40', 'Class has been changed']);
  });
});

describe('an event and the later ones', () => {
  // The check of the series comes after the invoices and before the restrictions, so a declined
  // question leaves the event unread and unsaved.
  const FUTURE = `invoice_exists_related serie_check_clients ${SAVE}`;
  // Keyed by client name, the shape that the dialog about recurring changes takes apart.
  const actions = { 'Dana Marsh': { action: 'will be removed from', events: ['10 Mar'] } };
  const changed = { success: 1, action_for_clients: actions };

  // The check decides how the user is asked: a plain question when it lists no client actions, the
  // dialog when it lists some, and nothing when it reports no success. Going by the rows,
  // `not_update_future_clients` is true where the later events get the clients and false where
  // they keep their own. An undefined last column means that nothing may be saved.
  it.each<[string, object, readonly (boolean | undefined)[], unknown, string, object | undefined]>([
    ['that get its clients', {}, [true], undefined, FUTURE, { not_update_future_clients: true }],
    ['that keep their clients', {}, [false], undefined, FUTURE, { not_update_future_clients: false }],
    ['with the question closed', {}, [undefined], undefined, FUTURE.replace(` ${SAVE}`, ''), undefined],
    [
      'with nothing to check',
      { serie_check_clients: { success: 0 } },
      [],
      undefined,
      FUTURE,
      { not_update_future_clients: false },
    ],
    [
      'of which one is full',
      { serie_check_clients: changed },
      [],
      { fullEvents: { 41: 'to_wait_list' } },
      FUTURE,
      { not_update_future_clients: true, full_events: { 41: 'to_wait_list' } },
    ],
    [
      'with the changes not confirmed',
      { serie_check_clients: changed },
      [],
      undefined,
      FUTURE.replace(` ${SAVE}`, ''),
      undefined,
    ],
  ])('%s', async (_, answers, questions, choice, road, expected) => {
    const read = { ...record, ...series };
    const app = open({ ...event(undefined, read), ...answers });
    // Queued once per expected question; an extra one would get undefined, which counts as closed
    // and stops the save.
    for (const answer of questions) confirm.mockResolvedValueOnce(answer);
    openDialog.mockResolvedValue(choice);
    const id = await app.save(old(series), true);
    const sent = sentTo(app.asked, 'save');
    // Compares just the listed fields; editmode 'all' is what marks a save for the later events
    // too.
    if (expected) expect(sent).toMatchObject({ ...expected, editmode: 'all' });
    expect([!!id, !!sent, app.road()]).toEqual([!!expected, !!expected, road]);
    if (id) expect(notice()).toBe('Classes has been changed');
  });

  it.each([
    ['asks about a price of 0', false, 1],
    ['but not who may not see prices', true, 0],
  ])('%s', async (_, hide_booking_prices, questions) => {
    // An unsuccessful check raises no question about clients, so the count below is about the
    // price alone.
    const app = open({ serie_check_clients: { success: 0 } });
    confirm.mockResolvedValue(false);
    await app.save(old({ ...series, class_rate: 0 }, { hide_booking_prices }), true);
    expect(confirm).toHaveBeenCalledTimes(questions);
    // The answer is No throughout, so the save goes out just where the price question wasn't put.
    expect(!!sentTo(app.asked, 'save')).toBe(hide_booking_prices);
  });
});
