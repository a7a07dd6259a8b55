import { Signal, signal } from '@angular/core';
import { Timeslot } from '../../../core/models/timeslot';
import { Trainer } from '../../../core/models/trainer';
import { live } from '../../../core/state/live';

/** What the event page needs of an availability window. The page draws its head and its foot. */
export interface WindowEditor {
  readonly timeslot: Signal<Timeslot>;
  /** False while the details of an existing window load. */
  readonly isReady: Signal<boolean>;
  /** The trainers to choose from, those of the calendar's filter first. */
  readonly trainers: Signal<readonly Trainer[]>;
  readonly errorFields: Signal<ReadonlySet<string>>;
  /** Of an existing window, against what was loaded. A new one never counts as changed. */
  isChanged(): boolean;
  /** An existing window, or a new one on `date` ("yyyy-MM-dd"). `trainers`: those whom the user may edit. */
  open(timeslot: Timeslot | undefined, date: string, trainers: readonly Trainer[]): Promise<void>;
  /** Both resolve with whether it was done; the page leaves then. */
  save(isFuture?: boolean): Promise<boolean>;
  remove(): Promise<boolean>;
}

export function injectWindowEditor(): WindowEditor {
  return {
    timeslot: signal(live(new Timeslot())),
    isReady: signal(false),
    trainers: signal([]),
    errorFields: signal(new Set<string>()),
    isChanged: () => false,
    open: async () => {},
    save: async () => false,
    remove: async () => false,
  };
}
