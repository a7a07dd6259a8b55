import { DestroyRef, inject } from '@angular/core';
import { AlreadyTold, ApiReply, judge } from '../remote/api-reply';
import { StateService } from '../state/state.service';
import { AlertService, Question } from './alert.service';
import { AppConstants } from './app-constants';
import { Text } from './markup';
import { ToastService } from './toast.service';

export interface Step<T> {
  /** Asked first. Anything but "Yes" ends the step without a word. */
  readonly ask?: Question;
  readonly send: () => Promise<ApiReply<T> | undefined>;
  /** `success`: the answer must say so; `answer`: any result will do. */
  readonly expect: 'success' | 'answer';
  /** The notice after success; null where the step says nothing. */
  readonly done: Text | null;
  /** The notice after a refusal, or how it follows from the text of the service, which is shown without one. */
  readonly refused?: Text | ((error: string) => Text);
  /** What is raised meanwhile: the busy layer, or the flag that turns a form's button. */
  readonly busy?: 'isLoadingScreen' | 'isLoading';
  /** Changes of data that follow from success. They happen even when the page was left meanwhile. */
  readonly then?: (data: T) => void | Promise<void>;
  /** What the page does next: a navigation, a dialog. Only while it still lives. */
  readonly next?: (data: T) => unknown;
}

export type Run = <T>(step: Step<T>) => Promise<boolean>;

/**
 * The shape of nearly every button: ask, send, tell. Call it where a component or a service is created:
 * `readonly run = injectRun()`. Resolves with whether the step was done; a failed request is a plain "no".
 */
export function injectRun(): Run {
  const alert = inject(AlertService);
  const state = inject(StateService);
  const toast = inject(ToastService);
  let isLeft = false;
  inject(DestroyRef).onDestroy(() => (isLeft = true));

  return async <T>({ ask, send, expect, done, refused, busy = 'isLoadingScreen', then, next }: Step<T>) => {
    if (ask && !(await alert.confirm(ask))) return false;
    const { globalState } = state;
    globalState[busy] = true;
    try {
      const verdict = judge(await quietly(send), expect);
      if (verdict.is === 'ended') return false;
      if (verdict.is === 'refused') {
        const { error } = verdict;
        toast.danger(
          (typeof refused === 'function' ? refused(error) : refused) ?? (error || AppConstants.CLIENT_ERROR_MESSAGE),
        );
        return false;
      }
      if (done) toast.info(done);
      // It may ask the service too, whose failure does not undo the step.
      await quietly(() => then?.(verdict.data));
      if (!isLeft) void next?.(verdict.data);
      return true;
    } finally {
      globalState[busy] = false;
    }
  };
}

/** A failed request has been shown to the user, and gives nothing here. */
async function quietly<R>(work: () => R | Promise<R>): Promise<R | undefined> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof AlreadyTold) return undefined;
    throw error;
  }
}
