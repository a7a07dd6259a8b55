import { computed, inject, Service, signal } from '@angular/core';
import { StateService } from '../state/state.service';

/** The busy layer, the spinner in a form's button, or the busy layer's opaque cover. */
export type BusyFlag = 'isLoadingScreen' | 'isLoading' | 'isShowLoadingCover';

/** The only writer of the busy flags. They are counted: a flag is up until the last holder lets go. */
@Service()
export class LoaderService {
  private readonly state = inject(StateService);
  /** Per slice, so that nothing held in one session counts in the next. */
  private readonly holders = new WeakMap<object, Partial<Record<BusyFlag, number>>>();

  /** The requests that may take any time. */
  private readonly wanted = signal<readonly AbortController[]>([]);
  /** Ends what the user no longer wants to wait for; the busy layer offers it. */
  readonly giveUp = computed(() => {
    const requests = this.wanted();
    return requests.length ? () => requests.forEach((request) => request.abort()) : undefined;
  });

  /** Keeps the flag up until `work` settles. The layer covers dialogs too, so `work` must not wait for the user. */
  async hold<T>(work: () => T | Promise<T>, flag: BusyFlag = 'isLoadingScreen'): Promise<T> {
    const { globalState } = this.state;
    this.count(globalState, flag, 1);
    try {
      return await work();
    } finally {
      this.count(globalState, flag, -1);
    }
  }

  /** `work` gets the signal by which the user ends it. */
  async whileWanted<T>(work: (signal: AbortSignal) => Promise<T>): Promise<T> {
    const request = new AbortController();
    this.wanted.update((requests) => [...requests, request]);
    try {
      return await work(request.signal);
    } finally {
      this.wanted.update((requests) => requests.filter((other) => other !== request));
    }
  }

  /** Keeps the layer up until the sign-out has replaced the state. */
  holdUntilSignedOut(): void {
    this.count(this.state.globalState, 'isLoadingScreen', 1);
  }

  private count(flags: Record<BusyFlag, boolean>, flag: BusyFlag, change: 1 | -1): void {
    const counts = this.holders.get(flags);
    const count = (counts?.[flag] ?? 0) + change;
    this.holders.set(flags, { ...counts, [flag]: count });
    flags[flag] = count > 0;
  }
}
