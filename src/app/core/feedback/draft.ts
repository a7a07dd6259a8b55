import { effect, linkedSignal, Signal, untracked } from '@angular/core';
import { keepSame } from '../base/keep-same';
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
   * has changed the same one, the first try says so, and the next replaces theirs.
   */
  save<R>(step: SaveStep<T, R>): Promise<{ readonly data: R } | undefined>;
}

const CHANGED_TOO = 'The same list has been changed meanwhile. Save again to replace it by yours.';

/**
 * The stored record that a page or dialog edits: an editor that sends back a copy of the record would undo what others
 * have changed. It loads whenever the page is opened, and again when the phone is taken up later; an answer that comes
 * while the user is editing updates the other fields and leaves the edited ones alone.
 */
export function injectDraft<T extends object>({
  slice = itemState<T>(),
  load: read,
  first,
  preset,
  isTyped = isEdited,
}: DraftSource<T>): Draft<T> {
  const run = injectRun();
  /** The lists that were edited here and have changed on the server too. */
  let contested: readonly string[] = [];
  /** What the server sent last, until the next save. */
  let last: T | undefined;
  const load = async () => {
    const now = await read();
    const before = last;
    last = now;
    // What an editor has written into the stored record by itself is nobody else's change.
    if (!before || isEdited(slice.setting, before)) return now;
    const isContested = ([name, ours]: [string, unknown]) => {
      const [theirs, known] = [now, before].map((from) => unsigned(from[name as keyof T]));
      return Array.isArray(ours) && theirs !== known && theirs !== unsigned(ours);
    };
    const edits = Object.entries(changedFields(record(), slice.setting));
    contested = [...contested, ...edits.filter(isContested).map(([name]) => name)];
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
        const edits = changedFields(record(), slice.setting);
        const isLost = contested.some((name) => name in edits);
        // Told once is enough, and after a lost answer the change may be the user's own.
        [contested, last] = [[], undefined];
        return isLost ? ({ error: CHANGED_TOO } as const) : ({ result: true } as const);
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

/** Without what follows the "?" of an address: servers sign those of pictures anew in each answer. */
const unsigned = (value: unknown) => JSON.stringify(value)?.replace(/(https?:[^"?\\\s]*)\?[^"\\\s]*/g, '$1');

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
