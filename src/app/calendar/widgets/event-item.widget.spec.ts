import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { noNetwork, serve } from '../../../testing/service';
import { wordsOf } from '../../../testing/words';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { EventLocation } from '#core/models/calendar/event-location';
import { User } from '#core/models/account/user';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { changesOf } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { UserService } from '#session/data/user.service';
import { EventItemComponent } from './event-item.widget';

interface Picker {
  save(choice: object): Promise<boolean>;
}

const openDialog = vi.fn<(dialog: unknown, inputs?: object) => Promise<unknown>>();
const confirm = vi.fn(() => Promise.resolve(true));

const yoga = {
  id: '4',
  is_class: 1,
  date: '2099-03-10 18:30:00',
  duration: 3600,
  description: 'Yoga',
  big_description: 'Bring a mat',
  class_max_number: 2,
  class_type_id: '2',
  class_rate: '20.00',
  event_clients: [{ client_id: '8' }],
  class_enable_booking: 1,
};

/** A row on the screen, the pages that it opens, and what it tells its list. */
function show(module: string, record: object, inputs: object = {}, answers: object = {}) {
  vi.clearAllMocks();
  const navigateForward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AlertService, useValue: { confirm } },
      { provide: DialogService, useValue: { open: openDialog } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: UserService, useValue: { refreshClientSettings: () => Promise.resolve() } },
    ],
  });
  const asked = serve(answers as Record<string, unknown>);
  const storage = TestBed.inject(StorageService);
  storage.setModule(module);
  storage.setUser(new User({ id: '1', currency_sign: '$' }));
  const before = changesOf(['events']);
  TestBed.inject(StateService).globalState.clientSettings.display_class_left_spaces = true;

  const fixture = TestBed.createComponent(EventItemComponent);
  const told: string[] = [];
  fixture.componentInstance.refresh.subscribe(() => told.push('refresh'));
  for (const [name, value] of Object.entries({ event: new Event(record), ...inputs }))
    fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const row = fixture.nativeElement as HTMLElement;
  return {
    row,
    told,
    isListStale: () => changesOf(['events']) !== before,
    words: () => wordsOf(row),
    sent: () => asked.map(({ path, body }) => body[path.split('/').at(-2)!] ?? body['event_id']),
    opened: () => [navigateForward.mock.calls[0]?.[0], TestBed.inject(NavParamsService).state] as const,
    /** Resolves when everything that follows has happened. */
    tap: () => fixture.componentInstance['onTap'](),
  };
}

const asTrainer = (record: object, inputs?: object, answers?: object) => show('pts', record, inputs, answers);
const asClient = (record: object, inputs?: object, answers?: object) =>
  show(User.CLIENT_MODULE, record, inputs, answers);

/** What the dialogs answer, one after the other. */
const choosing = (...choices: unknown[]) => {
  openDialog.mockReset();
  for (const choice of choices) openDialog.mockResolvedValueOnce(choice);
};

describe('to a trainer', () => {
  it('says what is on, and what is still to be reconciled', () => {
    const past = { ...yoga, date: '2020-03-01 09:00:00' };
    const { row, words } = asTrainer(past);
    expect(words()).toBe('9:00 AM ? Yoga $20.00 | 60 mins | 1/2');
    expect(row.querySelector('.unreconciled')).not.toBeNull();
    TestBed.resetTestingModule();
    expect(asTrainer({ ...past, reconcile_status: '2', cancelled: 1 }).words()).toContain('Yoga R $20.00');
  });

  it('shows the name of a place as it was typed', () => {
    const locations = [new EventLocation({ id: '3', name: 'Pool <deep end>' })];
    expect(asTrainer({ ...yoga, location_id: '3' }, { locations }).words()).toContain('Pool <deep end> | $20.00');
  });

  it.each([
    ['edit', '/event', { event: { id: '4' } }],
    ['wait', '/event', { event: { id: '4' }, defaultTab: 'waiting_list' }],
    ['checkin', '/event-check-in', { event: { id: '4', price: '$20.00', duration: '60 mins' } }],
    ['reconcile', '/event-reconcile', { event: { duration: 3600 }, eventDisplay: { duration: '60 mins' } }],
  ])('offers "%s", which opens %s', async (action, page, params) => {
    const { row, opened } = asTrainer(yoga);
    choosing(action);
    row.click();
    await expect.poll(() => opened()).toMatchObject([page, params]);
  });

  it('fills a tile, and leaves the taps on it to the tile', async () => {
    const { tap, words } = asTrainer(yoga, { isCalendarDayView: true });
    expect(words()).toBe('Yoga 60 mins | 1/2 $20.00');
    choosing();
    await tap();
    expect(openDialog).not.toHaveBeenCalled();
  });

  it.each([
    ['done', { success: 1 }],
    ['refused, since a colleague has done it', { error: 'Not reconciled' }],
    ['done or not, for the answer was lost', noNetwork],
  ])('unreconciles for the chosen clients, and loads again: %s', async (_, answer) => {
    const { tap, sent, isListStale } = asTrainer(
      yoga,
      {},
      { unreconcile_info: { event_type: 'class' }, unreconcile_event: answer },
    );
    choosing('unreconcile', ['31']);
    await tap();
    expect(sent()).toEqual(['4', { event_id: '4', reverse_reconciled_credit: ['31'] }]);
    expect(isListStale()).toBe(true);
  });

  it.each([
    ['saves them', ['8', '9'], { success: 1 }, [{ event_id: '4', client_ids: ['8', '9'] }], true],
    ['loads again when the answer was lost', [], noNetwork, [{ event_id: '4', client_ids: [] }], true],
    ['refuses more than there are places', ['7', '8', '9'], {}, [], false],
  ])('changes the clients, and %s', async (_, selectedIds, clients_event, saved, isChanged) => {
    const { tap, sent, isListStale } = asTrainer(
      yoga,
      {},
      { event: { 4: yoga }, clients: [], notify_clients: {}, clients_event },
    );
    choosing('client');
    // The picker saves while it is open; the notify step is confirmed as it stands.
    openDialog.mockImplementationOnce((_, inputs) => (inputs as Picker).save({ selectedIds, isChanges: true }));
    if (selectedIds.length)
      openDialog.mockResolvedValueOnce({ notify_clients_ids: ['31'], notify_sms_clients_ids: [] });
    await tap();
    await expect.poll(() => confirm).toHaveBeenCalled();
    await new Promise((resolve) => setTimeout(resolve));
    expect(sent().filter((body) => 'client_ids' in Object(body))).toMatchObject(saved);
    expect(isListStale()).toBe(isChanged);
  });
});

describe('to a client', () => {
  const answers = { get_booking_permissions: { class_details: {} } };

  it('says what can be booked', () => {
    expect(asClient(yoga, { isClasses: true }).words()).toBe('6:30 PM ? Yoga 60 mins Book 1 space left');
  });

  it('shows the status of a booking', () => {
    const booked = { ...yoga, is_booked: 1 };
    const inputs = { isBooking: true, isMakingPayment: true, paymentAmount: 20 };
    expect(asClient(booked, inputs).words()).toContain('Booked in $20.00');
    TestBed.resetTestingModule();
    const pending = asClient({ ...booked, is_cancellation_pending_exist: 1 }, { showBookingStatus: true });
    expect(pending.words()).toContain('Cancellation pending');
  });

  it('opens the page about a booked class', async () => {
    const { tap, opened } = asClient({ ...yoga, is_booked: 1 }, { isSessionRequest: true });
    await tap();
    expect(opened()).toMatchObject(['/event-info', { event: { id: '4', isPast: false, isSessionRequest: true } }]);
  });

  it.each([
    ['goes on', true, '/event-class-booking'],
    ['goes back', undefined, undefined],
  ])('tells of the cancellation policy first, and %s', async (_, choice, page) => {
    const { tap, opened } = asClient({ ...yoga, class_cancellation_policy: 2 }, { isClasses: true }, answers);
    choosing(choice);
    await tap();
    expect(opened()[0]).toBe(page);
  });

  it.each([
    ['one', '/event-class-booking'],
    ['several', '/event-classes-booking'],
  ])('books %s of a series', async (choice, page) => {
    const series = { ...yoga, repeat_type: 'weekly', repeat_type_value: '3' };
    const { tap, opened } = asClient(series, { isClasses: true }, answers);
    choosing(choice);
    await tap();
    expect(opened()).toMatchObject([page, { event: { id: '4', price: '$20.00' }, bookingInfo: { need_to_pay: true } }]);
  });

  it('cancels a booking, and takes no other tap until it asks', async () => {
    const { tap, told } = asClient(
      { ...yoga, is_booked: 1 },
      { isClasses: true },
      { ...answers, client_booking_cancellation_data: {}, client_cancel_class_booking: { success: 1 } },
    );
    const { globalState } = TestBed.inject(StateService);
    const isCovered: boolean[] = [];
    vi.spyOn(TestBed.inject(UserService), 'refreshClientSettings').mockImplementation(() => {
      isCovered.push(globalState.isLoadingScreen);
      return Promise.resolve(globalState.clientSettings);
    });
    await tap();
    expect([isCovered, told]).toEqual([[true], ['refresh']]);
  });

  it.each([
    ['during a booking', yoga, { isBooking: true }],
    ['on a class that is closed', { ...yoga, is_disallowed_to_took: 1 }, { isClasses: true }],
  ])('does nothing %s', async (_, record, inputs) => {
    const { tap, opened, sent } = asClient(record, inputs, answers);
    await tap();
    expect([opened()[0], sent()]).toEqual([undefined, []]);
  });
});
