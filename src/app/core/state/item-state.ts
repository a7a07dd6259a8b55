import { live } from './live';
import { LoadedState } from './loaded-state';

/** A record whose type its room has yet to state. */
export type Fields = Record<string, unknown>;

/** One loaded record, with its age. */
export class ItemState<T = Fields, R = Fields> extends LoadedState {
  setting: T = {} as T;
  /** A loaded summary beside the record. */
  report: R = {} as R;
  isForceUpdate = false;
  activeTab: string | null = null;
  lastestUpdateTime2 = 0;

  constructor(initial?: Partial<ItemState<T, R>>) {
    super();
    Object.assign(this, initial);
  }

  protected get held(): T {
    return this.setting;
  }

  override isStale(now = Date.now()): boolean {
    return this.isForceUpdate || super.isStale(now);
  }

  /** `summary.load(async () => dataOf(await this.clientService.getSummary(id)))` */
  load(load: () => Promise<T>): Promise<void> {
    this.isForceUpdate = false;
    return this.reload(load, (record) => (this.setting = record));
  }
}

export const itemState = <T = Fields, R = Fields>(initial?: Partial<ItemState<T, R>>) =>
  live(new ItemState<T, R>(initial));
