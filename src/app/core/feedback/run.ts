import { DestroyRef, ElementRef, inject } from '@angular/core';
import { anything, ApiReply, Expectation, judge, Refused, Unanswered, Verdict } from '../models/api-reply';
import { AuthenticationService } from '../page/authentication.service';
import { injectIsShown } from '../page/on-enter';
import { StateService } from '../state/state.service';
import { Topic } from '../state/topics';
import { StorageService } from '../storage/storage.service';
import { AlertService, Question } from './alert.service';
import { AppConstants } from '../base/app-constants';
import { Deed, DoubtsService } from './doubts.service';
import { formatDate } from '../format/dates';
import { serverHtml } from '../format/server-html';
import { LoaderService } from './loader.service';
import { Text } from '../format/markup';
import { ToastService } from './toast.service';

export interface Step<T> {
  /** Asked first. Anything but "Yes" ends the step silently. */
  readonly ask?: Question;
  /**
   * It destroys something, so it can't be repeated. The button of its question is red, and after a lost answer it says that
   * it may be done.
   */
  readonly removes?: boolean;
  readonly send: () => Promise<ApiReply<T> | undefined>;
  /** What the answer must hold; without it, anything but a plain `false`. */
  readonly expect?: Expectation<T>;
  /** The toast after success; null for none. A function gives the server's own text, which may hold markup. */
  readonly done: Text | null | ((data: T) => Text | null);
  /** The toast after a refusal, by default the server's text; null where the caller deals with the refusal itself. */
  readonly refused?: Text | null | ((error: string, data: T | undefined) => Text | null);
  /** The toast after a lost answer, by default what went wrong; null for none. With `once` or `removes` it always says that it may be done. */
  readonly lost?: Text | null;
  /**
   * For what must not happen twice by mistake: it takes money, or creates a record. After a lost answer the next try asks
   * first, from wherever it is started, and also after a restart. False for an update by id, which may be repeated.
   */
  readonly once?: Deed | false;
  /** The loading indicator: the busy layer, the spinner in a form's button, or nothing. */
  readonly busy?: 'isLoadingScreen' | 'isLoading' | null;
  /**
   * What it changes: whatever follows these topics takes no taps until it has loaded again. After a lost answer everything
   * does, since any of it may have been changed.
   */
  readonly changes?: readonly Topic[];
  /** The same for what follows no topic, such as a list of the page. */
  readonly stale?: readonly { markStale(): void }[] | (() => void);
  /** Changes of data that follow from success, still busy. They happen even when the page was left meanwhile. */
  readonly then?: (data: T) => void | Promise<void>;
  /**
   * What the page does next: a navigation, a dialog. Only while it shows. After a lost answer too where the step
   * `removes`: the lists that load again tell what became of it.
   */
  readonly next?: (data: T) => unknown;
}

/** `declined`: the question was not answered with "Yes", or the step was a double tap. `lost`: no answer came. */
export type Outcome<T> = Verdict<T> | { readonly is: 'declined' } | Lost;

interface Lost {
  readonly is: 'lost';
  readonly error: string;
}

export interface Run {
  /** Resolves with the answer's data when the step was done, else with undefined. */
  <T>(step: Step<T>): Promise<{ readonly data: T } | undefined>;
  /** The same, for the caller that must know why a step was not done. */
  outcome<T>(step: Step<T>): Promise<Outcome<T>>;
  /** A read in the middle of a flow. Resolves with its data; with nothing when it failed or the page was left. */
  load<T>(send: Step<T>['send'], expect?: Expectation<T>): Promise<T | undefined>;
  /** A read that the flow can do without: a refusal is shown in a toast, and then reads as an empty answer. */
  lookUp<T>(send: Step<T>['send'], busy?: Step<T>['busy']): Promise<T | undefined>;
  /**
   * Asks now what the step with this `once` would ask: before a busy layer around it, or before the same thing is done in
   * another way. Resolves with whether to go on.
   */
  mayRepeat(deed: Step<unknown>['once']): Promise<boolean>;
}

/** The shape of nearly every button: ask, send, tell. Needs an injection context: `readonly run = injectRun()`. */
export function injectRun(): Run {
  const alert = inject(AlertService);
  const authentication = inject(AuthenticationService);
  const doubts = inject(DoubtsService);
  const loader = inject(LoaderService);
  const state = inject(StateService);
  const storage = inject(StorageService);
  const toast = inject(ToastService);
  let isDestroyed = false;
  inject(DestroyRef).onDestroy(() => (isDestroyed = true));
  const isService = !inject(ElementRef, { optional: true });
  const isShown = isService ? () => true : injectIsShown();
  let isSubmitting = false;

  async function send<T>(step: Step<T>): Promise<Verdict<T>> {
    if (!isSubmit(step)) return judge(await step.send(), step.expect);
    isSubmitting = true;
    try {
      return judge(await step.send(), step.expect);
    } finally {
      isSubmitting = false;
    }
  }

  /** Tells later whether the page has been left. A service belongs to none, and works for the one that shows now. */
  function watchPage(): () => boolean {
    const page = state.currentRoute;
    return () => isDestroyed || !isShown() || (isService && page !== state.currentRoute);
  }

  async function perform<T>(step: Step<T>, isLeft: () => boolean): Promise<Outcome<T>> {
    const { done, refused = serverText, changes = [], stale = [] } = step;
    const attempt = () => unlessLost(() => send(step));
    toast.retry();
    const outcome = await (step.once ? doubts.during(step.once, attempt, ({ is }) => is !== 'lost') : attempt());

    if (outcome.is === 'lost') {
      const { lost = outcome.error } = step;
      const text = step.once || step.removes ? MAY_BE_DONE : lost;
      if (text !== null) toast.danger(text);
      // The page may show what is gone.
      if (step.removes && !isLeft()) void step.next?.([] as T);
    } else if (outcome.is === 'refused') {
      const text = typeof refused === 'function' ? refused(outcome.error, outcome.data) : refused;
      if (text !== null) toast.danger(text);
    } else if (outcome.is === 'done') {
      const text = typeof done === 'function' ? done(outcome.data) : done;
      if (text) toast.info(typeof done === 'function' ? serverHtml(text) : text);
      // It may send a request too, whose failure does not undo the step, nor replaces its toast.
      await unlessLost(() => step.then?.(outcome.data));
      state.changed(...changes);
      if (typeof stale === 'function') stale();
      else for (const slice of stale) slice.markStale();
      if (!isLeft()) void step.next?.(outcome.data);
    }
    return outcome;
  }

  async function outcome<T>(step: Step<T>): Promise<Outcome<T>> {
    const isLeft = watchPage();
    const isWanted = !step.ask || (await alert.confirm({ isDanger: step.removes, ...step.ask }));
    if (!isWanted) return { is: 'declined' };
    const isDoubleTap = () => (isSubmitting && isSubmit(step)) || (!!step.once && doubts.isUnderway(step.once));
    if (isDoubleTap() || !(await mayRepeat(step.once)) || isDoubleTap()) return { is: 'declined' };
    return step.busy === null ? perform(step, isLeft) : loader.hold(() => perform(step, isLeft), step.busy);
  }

  async function mayRepeat(deed: Step<unknown>['once']): Promise<boolean> {
    const doubt = deed && doubts.find(deed);
    if (!doubt) return true;
    const isWanted = await alert.confirm({
      header: 'Send again?',
      message: `An attempt at ${formatDate(new Date(doubt.time), 'h:mm a')} got no answer and may have gone through. Check that first, or it may count twice.`,
      yes: 'Send again',
      no: 'Cancel',
      isDanger: true,
    });
    if (isWanted) doubts.settle(deed);
    return !!isWanted;
  }

  async function run<T>(step: Step<T>) {
    const result = await outcome(step);
    return result.is === 'done' ? { data: result.data } : undefined;
  }

  /** An ended session leaves its lists empty, and the flow must not go on with those over the sign-in page. */
  async function whileHere<T>(read: () => Promise<T>): Promise<T | undefined> {
    const [token, isLeft] = [storage.getToken(), watchPage()];
    const data = await read();
    const isOver = !!token && (token !== storage.getToken() || authentication.isLoggingOut());
    return isLeft() || isOver ? undefined : data;
  }

  const load = <T>(send: Step<T>['send'], expect: Expectation<T> = anything) =>
    whileHere(async () => (await run({ send, expect, done: null }))?.data);

  function lookUp<T>(send: Step<T>['send'], busy?: Step<T>['busy']) {
    let empty: T | undefined;
    const refused = (error: string) => {
      empty = [] as T;
      return serverText(error);
    };
    return whileHere(async () => (await run({ send, expect: anything, done: null, refused, busy }))?.data ?? empty);
  }

  return Object.assign(run, { outcome, load, lookUp, mayRepeat });
}

/**
 * A screen awaits one answer of this kind at a time; a second request is a double tap. All other steps may overlap
 * (switches, rows of a list, parallel loads), and `then` and `next` may start any step.
 */
const isSubmit = <T>({ busy, next }: Step<T>) => busy !== null && !!next;

/** The toast after a lost answer. */
export const MAY_BE_DONE = 'There was no answer, so this may have gone through. Check that before you try again.';

const serverText = (error: string) => error || AppConstants.CLIENT_ERROR_MESSAGE;

/** A refusal may come as the error of `dataOf` too. */
async function unlessLost<R>(work: () => R | Promise<R>): Promise<R | Lost | Exclude<Verdict<never>, { is: 'done' }>> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof Refused) return { is: 'refused', error: error.message };
    if (error instanceof Unanswered)
      return error.isSessionOver ? { is: 'ended' } : { is: 'lost', error: error.message };
    throw error;
  }
}
