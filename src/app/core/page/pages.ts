import type { Routes } from '@angular/router';

/** Each room's routes.ts adds its table here, so that any room can open any page, type-checked, without an import. */
export interface Rooms {}

type Table = Rooms[keyof Rooms];
type Key<T = Table> = T extends unknown ? keyof T : never;
/** A `:parameter` at the end of a path stands for any text. */
type Filled<K> = K extends `${infer Start}:${string}` ? `${Start}${string}` : K;
type EntryAt<K, T = Table> = T extends unknown ? T[K & keyof T] : never;

/** The address of a page. */
export type Path = Filled<Key>;

/** The record that the page at this path is handed; `undefined` when it takes none. */
export type HandOver<P extends Path> = P extends Key ? NonNullable<EntryAt<P>['handOver']>[0] : undefined;

/** The pages that can be opened without a record. */
export type PlainPath<P = Path> = P extends Path ? (undefined extends HandOver<P> ? P : never) : never;

export type Mode = 'trainer' | 'client';

export interface Access {
  readonly mode?: Mode;
  /** Staff need one of these: the same that the button to the page tests. Clients are not asked for any. */
  readonly permissions?: readonly string[];
  /** A permission that takes the page away from the staff who hold it. */
  readonly hiddenBy?: string;
}

/** Who may open a page: one mode, `both`, anybody (`public`), or anybody on the way into an account (`guest`). */
export type Audience = Mode | 'both' | 'public' | 'guest';

export type Load = () => Promise<Routes>;

interface Options extends Omit<Access, 'mode'> {
  /** The page is about the managed client, and goes back when there is none. */
  readonly needsClient?: boolean;
}

export interface PageEntry<H = unknown> extends Options {
  readonly audience: Audience;
  readonly load: Load;
  /** Members of the hand-over without which the page goes back, as after a reload. */
  readonly needs?: readonly string[];
  readonly isHost?: boolean;
  /** Never set: it only carries the type. */
  readonly handOver?: [H];
}

interface Needs<H> {
  readonly needs: readonly (keyof NonNullable<H> & string)[];
}

/** A record with required members must say by which of them it is recognised. */
type OptionsOf<H> = undefined extends H
  ? [Options?]
  : object extends H
    ? [(Options & Partial<Needs<H>>)?]
    : [Options & Needs<H>];

/** An entry of a room's routes.ts. `H` is the record that the page is handed; `H | undefined` where it is optional. */
export function page<H = undefined>(audience: Audience, load: Load, ...[options]: OptionsOf<H>): PageEntry<H> {
  return { audience, load, ...options };
}

/** A page with an outlet. It shows the pages below its path, whichever room they belong to. */
export function host<H = undefined>(audience: Audience, load: Load, ...options: OptionsOf<H>): PageEntry<H> {
  return { ...page<H>(audience, load, ...options), isHost: true };
}

export function accessOf({ audience, permissions, hiddenBy }: PageEntry): Access {
  return { mode: audience === 'trainer' || audience === 'client' ? audience : undefined, permissions, hiddenBy };
}
