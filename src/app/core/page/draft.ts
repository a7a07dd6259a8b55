import { linkedSignal, Signal, untracked } from '@angular/core';
import { injectMayLeave } from '../feedback/may-leave';
import { injectRun, Step } from '../feedback/run';
import { ApiReply } from '../remote/api-reply';
import { itemState, ItemState } from '../state/item-state';
import { live } from '../state/live';

interface DraftSource<T> {
  /** Keeps the record between visits, so that the page shows it at once. Without one it lives with the page. */
  readonly slice?: ItemState<T>;
  readonly load: () => Promise<T>;
  /** Values that the page starts with whatever is loaded, as if the user had entered them. */
  readonly preset?: Partial<T>;
}

interface SaveStep<T, R> extends Omit<Step<R>, 'send'> {
  readonly send: (record: T) => Promise<ApiReply<R> | undefined>;
}

export interface Draft<T> {
  /** For `app-loaded`, as is `load`. */
  readonly slice: ItemState<T>;
  readonly load: () => Promise<T>;
  /** The live working copy: controls write into its fields. */
  readonly record: Signal<T>;
  isChanged(): boolean;
  /**
   * `run` with a copy of the record, which the slice keeps after success. Does nothing unless the record is the one that
   * the server has: the frame takes `[slice]="draft.slice"`.
   */
  save<R>(step: SaveStep<T, R>): Promise<{ readonly data: R } | undefined>;
  /** Asks before unsaved changes are dropped: for the page's `canLeave` or a dialog's `guard`. */
  canLeave(): Promise<boolean>;
}

/**
 * A loaded record that a page edits. It loads whenever the page is opened; an answer that comes while the user is
 * editing updates the other fields and leaves the edited ones alone.
 */
export function injectDraft<T extends object>({ slice = itemState<T>(), load, preset }: DraftSource<T>): Draft<T> {
  const run = injectRun();
  untracked(() => slice.expire());

  const record = linkedSignal<T, T>({
    source: () => slice.setting,
    computation: (loaded, previous) =>
      untracked(() => {
        const edits = previous && changedFields(previous.value, { ...previous.source, ...preset });
        return live(Object.assign(copyOf(loaded), preset, edits));
      }),
  });
  const isChanged = () => slice.isInit && Object.keys(changedFields(record(), slice.setting)).length > 0;

  return {
    slice,
    load,
    record: record.asReadonly(),
    isChanged,
    save: (step) => {
      if (!slice.isCurrent) return Promise.resolve(undefined);
      const sent = copyOf(record());
      return run({
        ...step,
        send: () => step.send(sent),
        then: (data) => {
          slice.setting = sent;
          return step.then?.(data);
        },
      });
    },
    canLeave: injectMayLeave(isChanged),
  };
}

/** A record of the same class with plain fields. Lists are shared: they are replaced, never changed in place. */
function copyOf<T extends object>(record: T): T {
  const copy = Object.create(Object.getPrototypeOf(record) as object) as T;
  for (const key of Object.keys(record) as (keyof T)[]) {
    const value = record[key];
    copy[key] = value?.constructor === Object ? copyOf(value as typeof value & object) : value;
  }
  return copy;
}

/** The fields whose value is another than before. */
export function changedFields<T extends object>(record: T, before: T): Partial<T> {
  const isChanged = ([key, value]: [string, unknown]) =>
    JSON.stringify(value) !== JSON.stringify(before[key as keyof T]);
  return Object.fromEntries(Object.entries(record).filter(isChanged)) as Partial<T>;
}
