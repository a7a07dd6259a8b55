import { effect, linkedSignal, Signal, untracked } from '@angular/core';
import { keepSame } from '../base/keep-same';
import { listOf } from '../format/lists';
import { injectMayLeave } from './may-leave';
import { injectRun, Step } from './run';
import { ApiReply } from '../models/api-reply';
import { itemState, ItemState } from '../state/item-state';
import { live } from '../state/live';
import { keepFresh } from '../page/keep-fresh';

interface DraftSource<T> {
  /** Keeps the record between visits, so that the page shows it at once. Without one it lives with the page. */
  readonly slice?: ItemState<T>;
  /** The record as the server has it now: `formOf(await this.notes().renew(this.note()))` for one of a list. */
  readonly load: () => Promise<T>;
  /** The copy that the page was opened with, which shows until the record has loaded. */
  readonly first?: () => T;
  /** Values that the page starts with whatever is loaded, as if the user had entered them. */
  readonly preset?: Partial<T>;
  /** What is asked about before it goes; by default every change. For an editor that sets some fields by itself. */
  readonly isTyped?: (record: T, before: T) => boolean;
}

interface SaveStep<T, R> extends Omit<Step<R>, 'send'> {
  readonly send: (record: T) => Promise<ApiReply<R> | undefined>;
}

export interface Draft<T> {
  /** For `app-loaded`, as is `load`, where nothing can show before the record has loaded. */
  readonly slice: ItemState<T>;
  readonly load: () => Promise<T>;
  /** The live working copy: controls write into its fields. */
  readonly record: Signal<T>;
  isChanged(): boolean;
  /**
   * `run` with a copy of the record, which the slice keeps after success. The record is read once more before that: only
   * what was edited here is laid over what others have saved meanwhile. A list is edited as a whole: where somebody else
   * has added to the same one, the first try says so, and the next replaces theirs.
   */
  save<R>(step: SaveStep<T, R>): Promise<{ readonly data: R } | undefined>;
}

const GROWN = 'Somebody else has added to the same list meanwhile. Save again to replace it by yours.';

/**
 * The stored record that a page or dialog edits: the one way to do so, since an editor that sends back a copy of the
 * record undoes what others have changed. It loads whenever the page is opened, and again when the phone is taken up
 * later; an answer that comes while the user is editing updates the other fields and leaves the edited ones alone.
 */
export function injectDraft<T extends object>({
  slice = itemState<T>(),
  load: read,
  first,
  preset,
  isTyped = isEdited,
}: DraftSource<T>): Draft<T> {
  const run = injectRun();
  /** The server's record when the edits began: a reload since may have brought what others have added. */
  let begun: T | undefined;
  const load = async () => {
    const now = await read();
    if (!begun || !isChanged()) begun = now;
    return now;
  };
  untracked(() => slice.expire());
  if (first) {
    // Only when the copy itself has changed: what has loaded since is newer than the one from before.
    const copy = linkedSignal<T, T>({ source: first, computation: (now, before) => keepSame(before?.value, now) });
    effect(() => {
      const opened = copy();
      untracked(() => {
        slice.hold(opened);
        slice.expire();
      });
    });
  }
  keepFresh(
    () => slice,
    () => slice.load(load),
    () => false,
  );

  const record = linkedSignal<T, T>({
    source: () => slice.setting,
    computation: (loaded, previous) =>
      untracked(() => {
        const edits = previous && changedFields(previous.value, { ...previous.source, ...preset });
        return live(Object.assign(copyOf(loaded), preset, edits));
      }),
  });
  const isChanged = () => slice.isInit && isEdited(record(), slice.setting);
  injectMayLeave(() => slice.isInit && isTyped(record(), slice.setting));

  return {
    slice,
    load,
    record: record.asReadonly(),
    isChanged,
    save: async (step) => {
      const renew = async () => {
        slice.hold(await load());
        const edits = Object.keys(changedFields(record(), slice.setting)) as (keyof T)[];
        // By their number alone: what the rows say may differ with each answer.
        const hasGrown = edits.some((name) => rowsIn(slice.setting[name]) > rowsIn(begun![name]));
        // Told once is enough, and after a lost answer the new rows are the user's own.
        begun = undefined;
        return hasGrown ? ({ error: GROWN } as const) : ({ result: true } as const);
      };
      if (!(await run({ send: renew, busy: step.busy, done: null }))) return undefined;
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
  };
}

/** How many rows a list has, with those of the lists in it. */
function rowsIn(value: unknown): number {
  if (!(value instanceof Object)) return 0;
  return Object.values(value).reduce<number>((count, part) => count + rowsIn(part), listOf(value).length);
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

export const isEdited = <T extends object>(record: T, before: T): boolean =>
  Object.keys(changedFields(record, before)).length > 0;
