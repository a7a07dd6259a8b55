import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Unanswered, ApiReply } from '../models/api-reply';
import { User } from '../models/account/user';
import { StateService } from '../state/state.service';
import { StorageService } from '../storage/storage.service';
import { AlertService, Question } from './alert.service';
import { AppConstants } from '../base/app-constants';
import { injectRun, Step } from './run';
import { ToastService } from './toast.service';

@Component({ template: '' })
class TestPage {
  readonly run = injectRun();
}

const told: string[] = [];
const confirm = vi.fn((_: Question) => Promise.resolve<boolean | undefined>(true));

function open() {
  told.length = 0;
  confirm.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AlertService, useValue: { confirm } },
      {
        provide: ToastService,
        useValue: {
          info: (text: string) => told.push(text),
          danger: (text: string) => told.push(`! ${text}`),
          retry: () => undefined,
        },
      },
    ],
  });
  const { globalState } = TestBed.inject(StateService);
  const page = TestBed.createComponent(TestPage);
  const step = (send: () => Promise<ApiReply | undefined>): Step<unknown> => ({
    send: () => {
      told.push(globalState.isLoadingScreen ? 'busy' : 'idle');
      return send();
    },
    expect: 'success',
    done: 'Note removed',
    then: () => void told.push('then'),
    next: () => told.push('next'),
  });
  return { page, globalState, step, run: page.componentInstance.run };
}

const answers: [string, () => Promise<ApiReply | undefined>, told: string[]][] = [
  ['a success', () => Promise.resolve({ result: { success: 1 } }), ['busy', 'Note removed', 'then', 'next']],
  ['a refusal', () => Promise.resolve({ error: 'Too late' }), ['busy', '! Too late']],
  ['a refusal without a text', () => Promise.resolve({}), ['busy', `! ${AppConstants.CLIENT_ERROR_MESSAGE}`]],
  ['an ended session', () => Promise.resolve(undefined), ['busy']],
  ['a failed request', () => Promise.reject(new Unanswered(500)), ['busy', `! ${AppConstants.SERVER_ERROR_MESSAGE}`]],
];

test.each(answers)('after %s', async (_, send, expected) => {
  const { run, step, globalState } = open();
  expect(!!(await run(step(send)))).toBe(expected.includes('next'));
  expect(told).toEqual(expected);
  expect(globalState.isLoadingScreen).toBe(false);
});

const success = () => Promise.resolve({ result: true } as const);

test.each([
  ['Yes', true, 1],
  ['No', false, 0],
  ['its cross', undefined, 0],
])('a question answered with %s', async (_, answer, sent) => {
  const { run, step } = open();
  confirm.mockResolvedValueOnce(answer);
  await run({ ...step(success), ask: { message: 'Remove?' } });
  expect(told.filter((word) => word === 'busy')).toHaveLength(sent);
});

test('after the page is destroyed, `then` still runs, and `next` does not', async () => {
  const { page, run, step } = open();
  const { promise, resolve } = Promise.withResolvers<ApiReply>();
  const done = run(step(() => promise));
  page.destroy();
  resolve({ result: true });
  await done;
  expect(told).toEqual(['busy', 'Note removed', 'then']);
});

test('what may have been removed is left as if it were gone, and a lost change is not', async () => {
  const { run, step } = open();
  const lost = step(() => Promise.reject(new Unanswered(0)));
  confirm.mockResolvedValue(true);
  await run({ ...lost, removes: true, ask: { message: 'Remove?' } });
  expect(told).toEqual(['busy', expect.stringContaining('may have gone through'), 'next']);
  await run({ ...lost, ask: { message: 'Rename?' } });
  expect(told.at(-1)).not.toBe('next');
});

test('a step is done, though what follows could not be loaded', async () => {
  const { run, step } = open();
  expect(!!(await run({ ...step(success), then: () => Promise.reject(new Unanswered(500)) }))).toBe(true);
  expect(told).toEqual(['busy', 'Note removed', 'next']);
});

test('an exception in a step is not swallowed, and releases the busy layer', async () => {
  const { run, step, globalState } = open();
  await expect(run(step(() => Promise.reject(new TypeError('fault'))))).rejects.toThrow('fault');
  expect(globalState.isLoadingScreen).toBe(false);
});

test.each([
  ['a success', success, 1],
  ['a refusal', () => Promise.resolve({ error: 'Too late' }), 0],
  ['an ended session', () => Promise.reject(new Unanswered(401)), 0],
])('what was changed is marked stale: %s', async (_, send, marks) => {
  const { run, step } = open();
  const markStale = vi.fn();
  await run({ ...step(send), stale: [{ markStale }] });
  expect(markStale).toHaveBeenCalledTimes(marks);
});

test('the caller gets the data, also of a refusal that it deals with itself', async () => {
  const { run, step } = open();
  expect(await run(step(() => Promise.resolve({ result: true, data: { id: '7' } })))).toEqual({ data: { id: '7' } });
  const clash = step(() => Promise.resolve({ result: {}, data: { doubleevent: 1 } }));
  expect(await run.outcome({ ...clash, refused: null })).toMatchObject({ is: 'refused', data: { doubleevent: 1 } });
  expect(told.at(-1)).toBe('busy');
});

test('a load gives nothing once its page is destroyed', async () => {
  const { page, run } = open();
  const send = () => Promise.resolve({ result: {}, data: { id: '7' } });
  expect(await run.load(send)).toEqual({ id: '7' });
  page.destroy();
  expect(await run.load(send)).toBeUndefined();
});

test('a flow goes on without what it was refused, but not without an answer', async () => {
  const { run } = open();
  const lookUp = (reply: ApiReply | undefined) => run.lookUp(() => Promise.resolve(reply));
  expect(await lookUp({ error: 'Not yours' })).toEqual([]);
  expect(await lookUp(undefined)).toBeUndefined();
  expect(await run.lookUp(() => Promise.reject(new Unanswered(500)))).toBeUndefined();
  expect(told).toEqual(['! Not yours', `! ${AppConstants.SERVER_ERROR_MESSAGE}`]);
});

test('the busy layer stays until the last step has ended', async () => {
  const { run, step, globalState } = open();
  const { promise, resolve } = Promise.withResolvers<ApiReply>();
  const slow = run(step(() => promise));
  await run(step(() => Promise.reject(new Unanswered(500))));
  expect(globalState.isLoadingScreen).toBe(true);
  resolve({ result: true });
  await slow;
  expect(globalState.isLoadingScreen).toBe(false);
});

test.each<[string, Partial<Step<unknown>>, sent: number]>([
  ['a step that leaves its page', {}, 1],
  ["the same with a spinner in the form's button", { busy: 'isLoading' }, 1],
  ['a switch or a row of a list', { next: undefined }, 2],
  ['a step in the background', { busy: null }, 2],
])('%s, started twice at once', async (_, kind, sent) => {
  const { run, step } = open();
  const send = vi.fn(success);
  await Promise.all([run({ ...step(send), ...kind }), run({ ...step(send), ...kind })]);
  expect(send).toHaveBeenCalledTimes(sent);
});

test('a step may be tried again after a failure, and may start further steps', async () => {
  const { run, step } = open();
  await run(step(() => Promise.reject(new Unanswered(0))));
  const send = vi.fn(success);
  await run({
    ...step(() => run.load(send).then(send)),
    then: async () => void (await run(step(send))),
    next: () => run(step(send)),
  });
  expect(send).toHaveBeenCalledTimes(4);
});

const lostAnswer = () => Promise.reject(new Unanswered(0));
const charge = ['charge', '7'] as const;

test.each<[string, Partial<Step<unknown>>, isAsked: boolean]>([
  ['the same again', { once: charge }, true],
  ['something else for the same client', { once: ['package', '7'] }, false],
  ['the same for another client', { once: ['charge', '8'] }, false],
  ['the same for several clients, this one among them', { once: ['charge', ['8', '7']] }, true],
  ['an update by id', { once: false }, false],
])('after a lost answer, from another page and after a restart: %s', async (_, next, isAsked) => {
  const first = open();
  await first.run({ ...first.step(lostAnswer), once: charge });
  expect(told.at(-1)).toContain('may have gone through');

  TestBed.resetTestingModule();
  const { run, step } = open();
  confirm.mockResolvedValueOnce(false);
  const send = vi.fn(success);
  await run({ ...step(send), ...next });
  expect([confirm.mock.calls.length, send.mock.calls.length]).toEqual(isAsked ? [1, 0] : [0, 1]);
});

test('the question comes until it is answered with yes, and after that only if that answer is lost too', async () => {
  const { run, step } = open();
  const questionsAt = async (send: () => Promise<ApiReply>, answer: boolean | undefined) => {
    confirm.mockReset().mockResolvedValue(answer);
    await run({ ...step(send), once: charge });
    return confirm.mock.calls.length;
  };
  expect(await questionsAt(lostAnswer, true)).toBe(0);
  expect(await questionsAt(success, undefined)).toBe(1);
  expect(await questionsAt(lostAnswer, true)).toBe(1);
  expect(await questionsAt(() => Promise.resolve({ error: 'Declined' }), true)).toBe(1);
  expect(await questionsAt(success, true)).toBe(0);
});

test('what is known of one among several leaves the others in doubt', async () => {
  const { run, step } = open();
  await run({ ...step(lostAnswer), once: ['class', ['1', '2']] });
  confirm.mockReset().mockResolvedValue(true);
  await run({ ...step(success), once: ['class', '1'] });
  expect(confirm).toHaveBeenCalledOnce();
  confirm.mockResolvedValue(false);
  expect([await run.mayRepeat(['class', '1']), await run.mayRepeat(['class', '2'])]).toEqual([true, false]);
});

test('an answer that came after a new sign-in settles nothing', async () => {
  const { run, step } = open();
  const storage = TestBed.inject(StorageService);
  storage.setToken('t1');
  await run({ ...step(async () => (storage.setToken('t2'), undefined)), once: charge });
  confirm.mockReset().mockResolvedValue(false);
  expect(await run.mayRepeat(charge)).toBe(false);
});

test('a doubt lasts for a day, and no other account sees it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { run, step } = open();
  const storage = TestBed.inject(StorageService);
  const mayRepeat = (id: string) => {
    storage.setUser(new User({ id }));
    return run.mayRepeat(charge);
  };
  storage.setUser(new User({ id: '1' }));
  await run({ ...step(lostAnswer), once: charge });
  confirm.mockResolvedValue(false);
  expect([await mayRepeat('1'), await mayRepeat('2'), await mayRepeat('1')]).toEqual([false, true, false]);
  vi.setSystemTime(Date.now() + 24 * 60 * 60 * 1000);
  expect(await mayRepeat('1')).toBe(true);
  vi.useRealTimers();
});

test('an app that ends before the answer asks too; a double tap meanwhile does nothing', async () => {
  const { run, step } = open();
  const send = vi.fn(() => new Promise<ApiReply>(() => {}));
  const endless = { ...step(send), next: undefined, busy: null, once: charge } as const;
  void run(endless);
  expect(await run.outcome(endless)).toEqual({ is: 'declined' });
  expect(send).toHaveBeenCalledOnce();

  TestBed.resetTestingModule();
  const restarted = open();
  confirm.mockResolvedValueOnce(false);
  expect(await restarted.run.mayRepeat(charge)).toBe(false);
});

test('a load gives nothing when the session has ended meanwhile', async () => {
  const { run } = open();
  const storage = TestBed.inject(StorageService);
  storage.setToken('t1');
  const answer = { result: { list: ['a'] }, message: 'list', data: ['a'] };
  expect(await run.load(() => Promise.resolve(answer))).toEqual(['a']);
  const ending = async () => (storage.setToken(''), answer);
  expect(await run.load(ending)).toBeUndefined();
});

test.each([
  ['a service', () => TestBed.runInInjectionContext(injectRun), []],
  ['a dialog, which belongs to no page', () => open().run, ['next']],
])('what comes late for %s leads on only where the user still is', async (_, running, expected) => {
  const run = running();
  const state = TestBed.inject(StateService);
  state.currentRoute = '/clients-list';
  const did: string[] = [];
  const { promise, resolve } = Promise.withResolvers<ApiReply>();
  const step = run({ send: () => promise, done: null, next: () => did.push('next') });
  state.currentRoute = '/tabs/calendar';
  resolve({ result: true });
  await step;
  expect(did).toEqual(expected);
});
