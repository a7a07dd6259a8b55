import { afterNextRender, DestroyRef, effect, inject, untracked } from '@angular/core';
import { onAppResume } from '../native/app-resume';
import { injectIsShown, onEnter } from './on-enter';
import { LoadedState } from '../state/loaded-state';
import { Refreshable } from './refreshable';

/**
 * Loads what a block shows, and does so for all lists and records: on each visit when it is old, also when the phone is
 * taken out of the pocket with the page still open; at once when it has expired, when a step has changed it or when
 * another slice takes its place; and when its scroll container is pulled down. A failed load is tried again on the next
 * visit or by its button, never by itself.
 */
export function keepFresh(
  slice: () => LoadedState,
  reload: (isForced?: boolean) => Promise<void>,
  canPull = () => true,
): void {
  const loadIfOld = () => {
    if (slice().isDue || (!slice().isLoading && slice().isExpired())) void reload();
  };
  let shown: LoadedState | undefined;
  effect(() => {
    // Age alone counts only on a visit, or a slice with `timeRefresh` 0 would load without end.
    const isDue = slice().isDue || slice() !== shown;
    shown = slice();
    if (isDue) untracked(loadIfOld);
  });
  // The first visit happens before the slice input is set.
  const visit = () => shown && loadIfOld();
  onEnter(visit);
  const isShown = injectIsShown();
  // Also what is loading: an answer that was on its way when the phone was put away may never come.
  onAppResume(() => isShown() && shown && slice().isExpired() && slice().expire());

  const around = inject(Refreshable, { optional: true });
  if (!around) return;
  const pull = () => reload(true);
  afterNextRender(() => canPull() && around.refresh.set(pull));
  inject(DestroyRef).onDestroy(() => around.refresh.update((current) => (current === pull ? undefined : current)));
}
