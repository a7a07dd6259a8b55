import { TestBed } from '@angular/core/testing';
import { noNetwork, serve } from '../../../testing/service';
import { AlertService, Question } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Event } from '#core/models/calendar/event';
import { ListState } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { changesOf } from '#core/state/topics';
import { notice } from '../../../testing/words';
import { EventService } from './event.service';

const confirm = vi.fn<(question: Question) => Promise<boolean | undefined>>();
const info = vi.fn<AlertService['info']>();
const openDialog = vi.fn<() => Promise<unknown>>();
const refusal = (error: string) => Response.json({ error });

const event = new Event({ id: '5', is_class: 1, date: '2026-03-10 09:00:00', in_waiting_list_count: 2 });

function open(answers: Readonly<Record<string, unknown>>) {
  document.body.replaceChildren();
  vi.resetAllMocks();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 9, 12, 0) });
  TestBed.configureTestingModule({
    providers: [
      { provide: AlertService, useValue: { confirm, info } },
      { provide: DialogService, useValue: { open: openDialog } },
    ],
  });
  const asked = serve(answers);
  const state = TestBed.inject(StateService);
  const changes = () => changesOf(['events', 'bookings']);
  const before = changes();
  const isListStale = () => changes() !== before;
  const sent = () => asked.map(({ path, body }) => [path.split('/').at(-2), body[path.split('/').at(-2)!]]);
  return { service: TestBed.inject(EventService), state, isListStale, sent, asked };
}

afterEach(() => vi.useRealTimers());

describe('a client', () => {
  const byCard = new BookingInfo({ paymode: 'pay_with_card' });
  const double = { doubleevent: true, doubleevent_message: 'You have <b>Yoga</b> at this time' };

  it.each([
    ['a success', { success: 1 }, 'booked', 'Class booked'],
    ['a refusal', { error: 'This class is full' }, 'not_booked', 'This class is full'],
    ['a refusal without a word', {}, 'not_booked', 'Unable to book class'],
  ])('books a class, with %s', async (_, answer, outcome, told) => {
    const { service, sent, isListStale } = open({ client_do_class_booking: answer });
    confirm.mockResolvedValue(true);
    expect(await service.onBookingClass(event, byCard, 20, 20)).toBe(outcome);
    expect(sent()).toEqual([['client_do_class_booking', { event_id: '5', mode: 'pay_with_card' }]]);
    expect([notice(), isListStale()]).toEqual([told, outcome === 'booked']);
  });

  it('pays nothing without a "Yes"', async () => {
    const { service, asked } = open({});
    for (const answer of [false, undefined]) {
      confirm.mockResolvedValueOnce(answer);
      expect(await service.onBookingClass(event, byCard, 20, 20)).toBe('not_booked');
    }
    expect(String(confirm.mock.calls[0]?.[0].message)).toContain('purchase this class for 20.00?');
    expect(asked).toEqual([]);
  });

  it.each([
    ['yes', true, 'booked', 2],
    ['no', false, 'not_booked', 1],
    ['nothing', undefined, 'not_booked', 1],
  ])('asked about another booking at the same time, says %s', async (_, answer, outcome, times) => {
    const book = ({ client_do_class_booking: { force_book } }: never) => (force_book ? { success: 1 } : double);
    const { service, sent } = open({ client_do_class_booking: book });
    confirm.mockResolvedValue(answer);
    const byPackage = new BookingInfo({ paymode: 'deduct_package', packageId: '7' });
    expect(await service.onBookingClass(event, byPackage, 20, 20)).toBe(outcome);
    const params = { event_id: '5', mode: 'deduct_package', client_package_id: '7' };
    const tries = [params, { ...params, force_book: true }].slice(0, times);
    expect(sent()).toEqual(tries.map((body) => ['client_do_class_booking', body]));
    expect(notice()).toBe(outcome === 'booked' ? 'Class booked' : '');
  });

  it('reads its place in the queue, unless the business hides it', async () => {
    const { service, state } = open({ client_join_waiting_list: {} });
    confirm.mockResolvedValueOnce(true);
    expect(await service.onJoinWaitingList(new BookingInfo(), event)).toBe(false);
    expect(notice()).toBe('Unable to add you to the waiting list');
    state.globalState.clientSettings.hide_queue_info = 1;
    await service.onJoinWaitingList(new BookingInfo(), event);
    const [shown, hidden] = confirm.mock.calls.map(([{ message }]) => String(message));
    expect(shown).toContain('You will be #3 in the queue.');
    expect(hidden).not.toContain('queue');
  });

  const refund = { refund_notification: 'You will get back $20.00' };
  it.each([
    ['in time', '2 hours', refund, 'cancel this class booking?<br/>You will get back $20.00'],
    ['too late', '2 days', refund, 'timeframe (2 day(s) before the class starts)'],
  ])('cancels %s', async (_, policy, answer, question) => {
    const { service } = open({
      client_booking_cancellation_data: answer,
      client_cancel_class_booking: refusal('This class has begun'),
    });
    const [count, type] = policy.split(' ');
    confirm.mockResolvedValue(true);
    const booked = Object.assign(new Event(event), {
      class_cancellation_policy: Number(count),
      class_cancellation_policy_type: type,
    });
    expect(await service.onCancelClass(booked)).toBe(false);
    expect(notice()).toBe('Unable to cancel this booking');
    const message = String(confirm.mock.calls[0]?.[0].message);
    expect(message).toContain(question);
    expect(message.includes('get back')).toBe(policy === '2 hours');
  });

  it.each([
    [true, 'Class booking has been cancelled'],
    [false, 'Unable to cancel this booking'],
    [undefined, 'Unable to cancel this booking'],
  ])('may cancel though the terms are refused, and is answered %s', async (answer, told) => {
    const { service } = open({
      client_booking_cancellation_data: refusal('No data'),
      client_cancel_class_booking: answer,
    });
    confirm.mockResolvedValue(true);
    expect([await service.onCancelClass(event), notice()]).toEqual([!!answer, told]);
  });

  it('finds its session requests whatever the message says', async () => {
    const answer = { result: { sessions_requests: [{ id: '3' }] }, message: 'OK' };
    const { service } = open({ sessions_requests: Response.json(answer) });
    expect((await service.getSessionPendingRequest())?.data).toEqual([{ id: '3' }]);
  });
});

describe('a trainer', () => {
  const reverseClients = ['Ann', 'Bo', 'Cy'].map((name, index) => ({ id: String(index), name, payment_method: '' }));
  const choice = { cancellation: { all: 0, reason: 'Ill' }, reverseClients };

  it('cancels, refunds, and reads whose refund failed', async () => {
    const reverse = ({ reverse_event_client_credit: { client_id } }: never) =>
      [{ success: 1 }, { error: 'Refunded before' }, new Response('', { status: 500 })][Number(client_id)];
    const { service, state, isListStale, sent } = open({
      serie_check_clients: { success: 1 },
      event_cancel: { success: 1 },
      reverse_event_client_credit: reverse,
    });
    state.calendarState.events.items = [event];
    openDialog.mockResolvedValue(choice);
    expect(await service.openCancelConfirm(event, true)).toBe(true);
    expect(sent()[1]).toEqual(['event_cancel', { event_id: '5', uncancel: 0, all: 0, reason: 'Ill' }]);
    const told = String(info.mock.calls[0]?.[0]);
    expect(['Ann', 'Bo', 'Cy'].filter((name) => told.includes(name))).toEqual(['Bo', 'Cy']);
    expect([notice(), isListStale(), state.calendarState.events.items[0]?.cancelled]).toEqual([
      'Class canceled',
      true,
      true,
    ]);
  });

  it('refunds nobody when the event could not be cancelled', async () => {
    const { service, sent, isListStale } = open({
      serie_check_clients: { success: 1 },
      event_cancel: refusal('No permission'),
    });
    openDialog.mockResolvedValue(choice);
    expect(await service.openCancelConfirm(event, true)).toBe(false);
    expect(sent().map(([action]) => action)).toEqual(['serie_check_clients', 'event_cancel']);
    expect([notice(), isListStale()]).toEqual(['No permission', false]);
  });

  it('tells the clients once, though the answer was lost', async () => {
    const { service, sent } = open({ serie_check_clients: {}, event_cancel: noNetwork });
    openDialog.mockResolvedValue({ cancellation: { all: 0, notify: true }, reverseClients: [] });
    expect(await service.openCancelConfirm(event, true)).toBe(false);
    confirm.mockResolvedValue(false);
    expect(await service.openCancelConfirm(event, true)).toBe(false);
    expect(confirm.mock.calls).toMatchObject([[{ header: 'Send again?' }]]);
    expect(sent().filter(([action]) => action === 'event_cancel')).toHaveLength(1);
  });

  it('takes a cancellation back without loading the clients', async () => {
    const { service, sent } = open({ event_cancel: { success: 1 } });
    openDialog.mockResolvedValue({ cancellation: { all: 0 }, reverseClients: [] });
    await service.openCancelConfirm(event, false);
    expect(sent()).toEqual([['event_cancel', { event_id: '5', uncancel: 1, all: 0 }]]);
    expect(notice()).toBe('Class uncanceled');
  });

  it.each([
    ['one', false, 'event'],
    ['the series', true, 'delete_event_and_future_classes'],
  ])('removes %s', async (_, isDeleteRecurring, action) => {
    const { service, state, isListStale, sent } = open({ [action]: { success: 1 } });
    state.calendarState.events.items = [event];
    openDialog.mockResolvedValue({ isDeleteRecurring });
    expect(await service.openDeleteConfirm(event)).toBe(true);
    expect(sent()[0]?.[0]).toBe(action);
    expect([notice(), isListStale(), state.calendarState.events.items]).toEqual(['Class removed', true, []]);
  });

  it('changes nothing when a dialog is closed', async () => {
    const { service, asked } = open({});
    openDialog.mockResolvedValue(undefined);
    expect([await service.openDeleteConfirm(event), await service.openCancelConfirm(event, false)]).toEqual([
      false,
      false,
    ]);
    expect(asked).toEqual([]);
  });
});

const paid = [{ id: '1', name: 'Ann', payment_method: '' }];

it.each([
  ['a removal', 'event', (service: EventService) => service.openDeleteConfirm(event), ''],
  ['a cancellation', 'event_cancel', (service: EventService) => service.openCancelConfirm(event, true), 'Ann'],
  ['a client who cancels', 'client_cancel_class_booking', (service: EventService) => service.onCancelClass(event), ''],
])(
  'the lost answer to %s is no success, and the lists ask what became of it',
  async (_, action, change, notRefunded) => {
    const answers = { serie_check_clients: { success: 1 }, client_booking_cancellation_data: {} };
    const { service, state, isListStale } = open({ ...answers, [action]: noNetwork });
    state.calendarState.events.items = [event];
    confirm.mockResolvedValue(true);
    openDialog.mockResolvedValue({ isDeleteRecurring: false, cancellation: { all: 0 }, reverseClients: paid });
    expect(await change(service)).toBe(false);
    expect(notice()).toContain('may have gone through');
    expect([state.calendarState.events.items, isListStale()]).toEqual([[event], true]);
    expect(String(info.mock.calls[0]?.[0] ?? '')).toContain(notRefunded);
  },
);

it('a changed event makes every list of events, the totals and the credits stale', async () => {
  const { service, state } = open({});
  const { clientsState, dashboardState, calendarState } = state;
  const { summary, packages, memberships, events } = clientsState.management;
  const lists = [dashboardState.upcoming, dashboardState.past, events.upcoming, events.past, calendarState.events];
  const slices = [
    ...lists,
    dashboardState.summary.report,
    summary,
    packages.active,
    memberships.history,
  ] as ListState[];
  await Promise.all(slices.map((slice) => slice.load(() => Promise.resolve([]))));
  const areStale = () => new Set(slices.map((slice) => slice.isExpired()));
  expect(areStale()).toEqual(new Set([false]));
  service.triggerEventList();
  expect(areStale()).toEqual(new Set([true]));
});

it('sends what the service cannot work out', async () => {
  const { service, sent, asked } = open({});
  await service.getPastEvent(2, ['7', '12']);
  await service.getUpcomingEvent(2);
  expect(asked.map(({ body }) => body)).toMatchObject([
    { page: 2, get_params: { trainers_ids: '7, 12' } },
    { page: 2 },
  ]);
  expect(asked[1]?.body).not.toHaveProperty('trainer_ids');

  const choices = [
    { key: '1', value: { client_package_id: '8', use_package: false, use_membership: true, membership_owing_id: '9' } },
    { key: '2', value: { client_package_id: '8', use_package: true, use_membership: false, membership_owing_id: '9' } },
  ];
  await service.saveSpecifyServiceToDeduct({ id: '5', clientsSpecify: choices });
  await service.sendRequestSession({ time: '02:30pm' } as never);
  const booked = { event_id: '5', clients_ids: [], notify: true, refund_clients_ids: [] };
  await service.setBookedClients({ ...booked, class_max_number: -1 });
  expect(sent().slice(2)).toEqual([
    [
      'save_subs',
      {
        event_id: '5',
        subs: {
          1: { client_package_id: 0, membership_owing_id: '9' },
          2: { client_package_id: '8', membership_owing_id: 0 },
        },
      },
    ],
    ['client_session_request', { request: { time: '14:30' } }],
    ['event_cancel_booking_clients', booked],
  ]);
});
