import { keepSame } from '../base/keep-same';
import { live } from './live';
import { LoadedState } from './loaded-state';

/** One loaded record, with its age. */
export class ItemState<T> extends LoadedState {
  setting: T = {} as T;
  activeTab: string | null = null;

  constructor(initial?: Partial<ItemState<T>>) {
    super();
    this.begin(initial);
  }

  protected get held(): T {
    return this.setting;
  }

  /** Takes a record that has just come in another way than by `load`. */
  hold(record: T): void {
    this.setting = keepSame(this.setting, record);
    this.markLoaded();
  }

  /** `summary.load(async () => dataOf(await this.clientService.getSummary(id)))` */
  load(load: () => Promise<T>): Promise<void> {
    return this.reload(load, (record) => (this.setting = keepSame(this.setting, record)));
  }
}

export const itemState = <T>(initial?: Partial<ItemState<T>>) => live(new ItemState<T>(initial));
