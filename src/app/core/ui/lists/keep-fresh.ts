import { afterNextRender, DestroyRef, effect, inject, untracked } from '@angular/core';
import { onEnter } from '../../page/on-enter';
import { LoadedState } from '../../state/loaded-state';
import { Refreshable } from './refreshable';

/**
 * Loads what a block shows: on each visit when it is stale, at once when it is marked stale or another slice takes its
 * place, and when the scrolling part around it is pulled down. A failed load is tried again on the next visit or by its
 * button, never by itself.
 */
export function keepFresh(slice: () => LoadedState, reload: () => Promise<void>): void {
  const load = () => {
    const { lastestUpdateTime, isLoading } = slice();
    if (!lastestUpdateTime || (!isLoading && slice().isStale())) void reload();
  };
  let isShown = false;
  effect(() => {
    // Read here, so that this runs again when either changes.
    void slice().lastestUpdateTime;
    isShown = true;
    untracked(load);
  });
  // The first visit comes before there is a slice to look at.
  onEnter(() => isShown && load());

  const around = inject(Refreshable, { optional: true });
  if (!around) return;
  afterNextRender(() => around.refresh.set(reload));
  inject(DestroyRef).onDestroy(() => around.refresh.update((shown) => (shown === reload ? undefined : shown)));
}
