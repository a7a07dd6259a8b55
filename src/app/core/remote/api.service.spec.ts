/*
 * Drives ApiService through a small subclass while serve answers its requests by action name and
 * lists what was asked. Each test calls open first, which empties the device and signs in with the
 * token "first". The tests follow a request from its body to its envelope or its failure, then the
 * end of a session, and last the cached lists, whose age is measured with a faked clock. Several
 * tests change the token or the state inside an answer, to act while the request is still under
 * way.
 */
import { Service } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { serve } from '../../../testing/service';
import { notice } from '../../../testing/words';
import { AppConstants } from '../base/app-constants';
import { LoaderService } from '../feedback/loader.service';
import { itemState } from '../state/item-state';
import { StateService } from '../state/state.service';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';
import { judge, Unanswered } from '../models/api-reply';
import { ApiService, SESSION_EXPIRED_MESSAGE } from './api.service';

/**
 * ApiService is abstract, and hapiRead is protected, so a subclass has to open it to the tests.
 */
@Service()
class TestService extends ApiService {
  /**
   * The fallback would turn a refusal into an empty list if it were applied to one; the last test
   * depends on that.
   */
  readHolders = () => this.hapiRead('holders', {}, (member: { ids?: string[] }) => member.ids ?? []);
}

/**
 * A function, because the body of a Response can be read only once. The session ends on an error
 * together with the number 403, though the HTTP status is 200.
 */
const expired = () => Response.json({ error: 'Over', error_code: 403 });
/**
 * Has to return a promise, as the sign-out is chained to the end of the navigation.
 */
const navigateRoot = vi.fn(() => Promise.resolve(true));

function open() {
  localStorage.clear();
  document.body.replaceChildren();
  TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { navigateRoot } }] });
  const service = TestBed.inject(TestService);
  const storage = TestBed.inject(StorageService);
  // Without a token a request belongs to no session, and the checks for an ended one would not
  // apply.
  storage.setToken('first');
  return { service, storage, state: TestBed.inject(StateService) };
}

beforeEach(() => {
  // Only these are faked: Date decides the age of a cached copy, and the timeouts can be advanced
  // by hand. Promises still settle by themselves.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  navigateRoot.mockClear();
});
afterEach(() => vi.useRealTimers());

/**
 * The order of spreading decides who wins. In a set action, extra members replace the token but
 * the payload comes last, so the note with id 1 beats "lost". In a delete, the extra members come
 * last and replace even the id. A payload of 0 is sent as an empty record.
 */
const bodies: [string, (service: TestService) => Promise<unknown>, path: string, body: object][] = [
  ['get', (service) => service.hapiGet('notes'), 'get/notes', { token: 'first' }],
  ['get with members', (service) => service.hapiGet('notes', { page: 2 }), 'get/notes', { token: 'first', page: 2 }],
  ['set without a payload', (service) => service.hapiSet('note', 0), 'set/note', { token: 'first', note: {} }],
  [
    'set with members beside the payload, which wins',
    (service) => service.hapiSet('note', { id: '1' }, { token: 'other', note: 'lost' }),
    'set/note',
    { token: 'other', note: { id: '1' } },
  ],
  ['delete', (service) => service.hapiDelete('note', '1'), 'delete/note', { token: 'first', delete_id: '1' }],
  [
    'delete with an id of its own',
    (service) => service.hapiDelete('note', '1', { delete_id: '2' }),
    'delete/note',
    { token: 'first', delete_id: '2' },
  ],
];

test.each(bodies)('sends: %s', async (_, send, path, body) => {
  const asked = serve({});
  await send(open().service);
  expect(asked).toEqual([{ path: `/hapi/data/${path}/`, body }]);
});

/**
 * The status is 0 when fetch itself fails and 200 when the body is of no use: text that does not
 * parse, null, or an empty list, which is no envelope. Answers are functions, so that the
 * rejection arises only when it is asked for.
 */
const failures: [string, () => Response | Promise<never>, status: number, text: string, isOver?: boolean][] = [
  ['no network', () => Promise.reject(new TypeError('Failed to fetch')), 0, AppConstants.NETWORK_ERROR_MESSAGE],
  ['a fault', () => new Response('', { status: 500 }), 500, AppConstants.SERVER_ERROR_MESSAGE],
  ['no JSON', () => new Response('<html>'), 200, AppConstants.SERVER_ERROR_MESSAGE],
  ['null', () => new Response('null'), 200, AppConstants.SERVER_ERROR_MESSAGE],
  ['an empty answer', () => new Response('[]'), 200, AppConstants.SERVER_ERROR_MESSAGE],
  ['the end of the session', () => new Response('', { status: 401 }), 401, AppConstants.SERVER_ERROR_MESSAGE, true],
];

test.each(failures)('a request that is answered by %s rejects', async (_, answer, status, text, isOver = false) => {
  const { service, storage, state } = open();
  serve({ notes: answer });

  // The request runs under the loader so that the test can see the flag fall after a failure too.
  const request = TestBed.inject(LoaderService).hold(() => service.hapiGet('notes'), 'isLoading');
  await expect(request).rejects.toMatchObject({ status, message: text });
  // The sender tells of a failure, since it knows what was wanted.
  expect(notice()).toBe(isOver ? SESSION_EXPIRED_MESSAGE : '');
  expect(state.globalState.isLoading).toBe(false);
  expect(storage.getToken()).toBe(isOver ? null : 'first');
});

test('an expired session gives nothing, says so, and leaves the device empty', async () => {
  const { service, storage, state } = open();
  // Something for the sign-out to remove, beside the token.
  await storage.set('trainers', [{ id: '1' }]);
  serve({ notes: expired });

  expect(await service.hapiGet('notes')).toBeUndefined();
  expect(notice()).toBe(SESSION_EXPIRED_MESSAGE);
  expect(navigateRoot).toHaveBeenCalledWith('/authentication-login');
  // The sign-out holds the loading screen, which outlasts the emptied storage and is gone once a
  // second of faked time has passed.
  expect(state.globalState.isLoadingScreen).toBe(true);
  expect([storage.getToken(), await storage.get('trainers')]).toEqual([null, null]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(state.globalState.isLoadingScreen).toBe(false);
});

// Both halves are needed to end a session: an error, and the code as a number. The first case has
// the code as text, the second has no error.
test.each([
  { error: 'Over', error_code: '403' },
  { error_code: 403, result: {} },
])('the session goes on after %o', async (envelope) => {
  const { service, storage } = open();
  serve({ notes: Response.json(envelope) });
  expect(await service.hapiGet('notes')).toMatchObject(envelope);
  expect(storage.getToken()).toBe('first');
});

test.each([
  ['an answer', () => Response.json({ result: { trainers: [{ id: '1' }] }, message: 'trainers' })],
  ['an expiry', expired],
  ['a refusal by status', () => new Response('', { status: 401 })],
  ['a fault', () => new Response('', { status: 500 })],
])('%s that comes after the end of its session does not affect the next one', async (_, answer) => {
  const { service, storage } = open();
  serve({
    trainers: () => {
      // The token changes between the request and its answer, as if another user had signed in.
      // The answer to "first" then meets "second" and is dropped before its status or its error
      // code is looked at.
      storage.setToken('second');
      return answer();
    },
  });
  expect(await service.getStorageData('trainers')).toBeNull();
  expect(await storage.get('trainers')).toBeNull();
  expect(storage.getToken()).toBe('second');
  // A toast or a navigation here would mean that the old answer had signed out the new user.
  expect([notice(), navigateRoot.mock.calls]).toEqual(['', []]);
});

test('a list that is looked up on the device while its session ends is not asked for', async () => {
  const { service, storage } = open();
  const asked = serve({ trainers: expired });
  const reading = service.getStorageData('trainers');
  // Runs before the look-up on the device has come back. The token that was noted at the start no
  // longer matches, so the list is given up before a request is made.
  storage.clearNativeStorage();
  expect(await reading).toBeNull();
  expect([asked, navigateRoot.mock.calls]).toEqual([[], []]);
});

test('what is asked before a sign-in is still answered after it', async () => {
  const { service, storage } = open();
  // A request sent without a token cannot outlive its session, so the sign-in during the answer
  // does not discard it.
  storage.clearNativeStorage();
  serve({
    brand: () => {
      storage.setToken('first');
      return { id: '1' };
    },
  });
  expect((await service.hapiGet('brand'))?.data).toEqual({ id: '1' });
});

// Only a plain false counts as nothing found. Zero is a real answer, such as a count, and must
// come through.
test.each([
  [false, undefined],
  [0, 0],
])('a read that is answered with %s gives %s', async (answer, expected) => {
  const { service } = open();
  serve({ unread: () => Response.json({ result: { unread: answer }, message: 'unread' }) });
  expect((await service.hapiGet('unread'))?.data).toBe(expected);
});

test('stripData gives the fallback for a member without content', () => {
  const { service } = open();
  const reply = { result: { count: 0, rows: [1] } };
  // The fallback replaces whatever is falsy, so a count of 0 gives the empty list and a missing
  // member gives 7.
  expect([
    service.stripData(reply, 'rows'),
    service.stripData(reply, 'count'),
    service.stripData(reply, 'x', 7),
  ]).toEqual([[1], [], 7]);
});

// An upload counts as a change like the other two. hapiQuery posts to a set address too, but is
// meant for reading and so marks nothing stale.
test.each<[string, (service: TestService) => Promise<unknown>, isStale: boolean]>([
  ['a change', (service) => service.hapiSet('lost'), true],
  ['a removal', (service) => service.hapiDelete('lost', '1'), true],
  ['an upload', (service) => service.upload('lost', {}), true],
  ['a read', (service) => service.hapiGet('lost'), false],
  ['a read by a set action', (service) => service.hapiQuery('lost'), false],
])('without an answer to %s, is all that was loaded before stale? %s', async (_, send, isStale) => {
  const { service } = open();
  const asked = serve({ trainers: [], lost: new Response('', { status: 500 }) });
  // With a refresh time that does not run out, age cannot be the reason for asking again.
  const readList = () => service.getStorageData('trainers', StorageKeys.INFINITY_TIME_REFRESH);
  const report = itemState();
  await report.load(readList);
  await expect(send(service)).rejects.toThrow();
  expect([report.isStale, report.isDue]).toEqual([isStale, isStale]);
  await report.load(readList);
  // Three requests are the list, the lost one and the list once more. With two, the second load
  // was content with the copy.
  expect([report.isCurrent, asked.length]).toEqual([true, isStale ? 3 : 2]);
});

test('the user ends all uploads at once, and nobody knows whether those have arrived', async () => {
  const { service } = open();
  const loader = TestBed.inject(LoaderService);
  // The small file is answered at once. The others stay open until their signal is aborted and
  // then reject, as a real fetch does.
  vi.stubGlobal('fetch', (_: string, { signal, body }: RequestInit) =>
    (body as FormData).has('small')
      ? Promise.resolve(Response.json({ result: true }))
      : new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason as Error))),
  );
  const uploads = ['large', 'larger', 'small'].map((name) => service.upload('file', { [name]: '1' }));
  expect(await uploads[2]).toEqual({ result: true });
  // giveUp hands out a function that ends the open uploads, hence the second pair of brackets.
  loader.giveUp()!();
  // An aborted upload has no status. It is therefore neither taken as stored, as with 200, nor as
  // refused, as with a status from 400 to 499.
  for (const ended of uploads.slice(0, 2)) await expect(ended).rejects.toThrow(Unanswered);
  expect(loader.giveUp()).toBeUndefined();
});

test('only for a change is a plain false a refusal', async () => {
  const { service } = open();
  serve({ notes: false });
  // hapiGet turns the false into a missing member, which reads as an empty list. hapiSet passes it
  // on as it is, and judge refuses it.
  const verdicts = [judge(await service.hapiGet('notes')), judge(await service.hapiSet('notes'))];
  expect(verdicts).toMatchObject([{ is: 'done', data: [] }, { is: 'refused' }]);
});

describe('a cached read', () => {
  // The limit is exact: a copy counts as fresh while its stamp plus the refresh time is later than
  // now. After 59 seconds it is, after 60 the two are equal and the server is asked.
  const MINUTE = StorageKeys.TIME_REFRESH_1MINS;
  // For these copies only a stamp of 0 means stale, and that is what refreshStorageTime writes.
  const { INFINITY_TIME_REFRESH: FOREVER } = StorageKeys;

  /** Refresh time, what happens after the first read, and how often the server is asked in all. */
  const reads: [string, typeof FOREVER | number, (service: TestService) => unknown, times: number][] = [
    ['is served from the copy while that is fresh', MINUTE, () => vi.advanceTimersByTime(59_000), 1],
    ['asks again after its time', MINUTE, () => vi.advanceTimersByTime(60_000), 2],
    ['asks again without a refresh time', 0, () => undefined, 2],
    ['keeps some copies for ever', FOREVER, () => vi.advanceTimersByTime(10 ** 9), 1],
    ['asks again when the copy was marked stale', FOREVER, (service) => service.refreshStorageTime('trainers'), 2],
  ];
  test.each(reads)('%s', async (_, refreshTime, meanwhile, times) => {
    const { service } = open();
    const asked = serve({ trainers: [] });
    await service.getStorageData('trainers', refreshTime);
    // Awaited because marking the copy stale writes to the storage, which has to be done before
    // the second read.
    await meanwhile(service);
    // An empty list is a valid copy, so it is served again like one with rows.
    expect(await service.getStorageData('trainers', refreshTime)).toEqual([]);
    expect(asked).toHaveLength(times);
  });

  test('is not fresh when a card was added while it was under way', async () => {
    const { service, state } = open();
    // The change is counted between the request and its answer. The answer still goes to the
    // caller but is not kept, so the second read finds no copy.
    const asked = serve({ trainers: () => (state.changed('method'), Response.json({ result: {} })) });
    await service.getStorageData('trainers', MINUTE);
    await service.getStorageData('trainers', MINUTE);
    expect(asked).toHaveLength(2);
  });

  test('leaves its members out of the key, and can be forced', async () => {
    const { service } = open();
    serve({ trainers: ({ page }: { page: string }) => [page] });
    expect(await service.getStorageData('trainers', MINUTE, { page: 1 })).toEqual([1]);
    // The key is the action name alone, so page 2 gets the copy of page 1 while that is fresh.
    // Forcing skips the copy.
    expect(await service.getStorageData('trainers', MINUTE, { page: 2 })).toEqual([1]);
    expect(await service.getStorageData('trainers', MINUTE, { page: 2 }, true)).toEqual([2]);
  });

  /** What the caller gets, and what is kept. */
  const answers: [string, object, given: unknown, kept: unknown][] = [
    ['a missing member', { result: { other: 1 }, message: 'trainers' }, [], []],
    ['a refusal', { error: 'No permission', result: {}, message: 'trainers' }, null, ['old']],
    ['a refusal in the member', { result: { trainers: { error: 'No' } }, message: 'trainers' }, null, ['old']],
    ['no result', { message: 'trainers' }, null, ['old']],
  ];
  test.each(answers)('of %s', async (_, answer, given, kept) => {
    const { service, storage } = open();
    // Stored without a time stamp, so the copy counts as stale and the server is asked. A refusal
    // must leave it in place, while a missing member replaces it with an empty list.
    await storage.set('trainers', ['old']);
    serve({ trainers: () => Response.json(answer) });
    expect(await service.getStorageData('trainers')).toEqual(given);
    expect(await storage.get('trainers')).toEqual(kept);
  });
});

it('keeps a refusal inside a member that is turned into a record', async () => {
  const { service } = open();
  serve({ holders: () => Response.json({ message: 'holders', result: { holders: { error: 'Not now' } } }) });
  // The record is built from the member, so the refusal has to be noticed before that. Otherwise
  // the missing ids would give an empty list and the error would be lost.
  expect(judge(await service.readHolders())).toMatchObject({ is: 'refused', error: 'Not now' });
});
