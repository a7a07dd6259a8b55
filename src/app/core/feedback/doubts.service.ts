import { inject, Service } from '@angular/core';
import { StorageKeys } from '../storage/storage-keys';
import { StorageService } from '../storage/storage.service';

const ONE_DAY = 24 * 60 * 60 * 1000;

type Subject = string | number | null | undefined;

/**
 * What is done, and for which client or on what: one id, or several. It is stored on the device, so it never holds a
 * name or anything of a card.
 */
export type Deed = readonly [what: string, of?: Subject | readonly Subject[]];

interface Doubt {
  readonly account: string;
  readonly deed: string;
  readonly time: number;
  /** Of a payment made elsewhere, whose outcome can be asked for. */
  readonly order?: string;
}

function keysOf([what, of]: Deed): readonly string[] {
  return [of].flat().map((id) => `${what} ${id ?? ''}`.trim());
}

/**
 * What this account has sent in the last day without learning whether it was done. A deed is noted before it is sent,
 * and kept on the device: people close a dialog to look whether it was done, and the app may end before the answer.
 */
@Service()
export class DoubtsService {
  private readonly storage = inject(StorageService);
  private readonly underway = new Set<string>();

  /** The last attempt without an answer, except those under way now. */
  find(deed: Deed): Doubt | undefined {
    const keys = keysOf(deed).filter((key) => !this.underway.has(key));
    const account = this.account();
    return this.all().findLast((doubt) => doubt.account === account && keys.includes(doubt.deed));
  }

  note(deed: Deed, order?: string): void {
    const [account, time] = [this.account(), Date.now()];
    const doubts = keysOf(deed).map((key) => ({ account, deed: key, time, order }));
    this.storage.setNativeStorage(StorageKeys.DOUBTS_KEY, [...this.all(), ...doubts]);
  }

  isUnderway = (deed: Deed): boolean => keysOf(deed).some((key) => this.underway.has(key));

  async during<T>(deed: Deed, send: () => Promise<T>, isKnown: (outcome: T) => boolean): Promise<T> {
    const [keys, account] = [keysOf(deed), this.account()];
    this.note(deed);
    for (const key of keys) this.underway.add(key);
    try {
      const outcome = await send();
      // Of what another account has ended, nobody knows the outcome.
      if (isKnown(outcome) && account === this.account()) this.settle(deed);
      return outcome;
    } finally {
      for (const key of keys) this.underway.delete(key);
    }
  }

  /** For an outcome that is known, or no longer matters. */
  settle(deed: Deed): void {
    const [keys, account] = [keysOf(deed), this.account()];
    const others = this.all().filter((doubt) => doubt.account !== account || !keys.includes(doubt.deed));
    this.storage.setNativeStorage(StorageKeys.DOUBTS_KEY, others);
  }

  private account(): string {
    return `${this.storage.getModule()} ${this.storage.getUser().id}`;
  }

  private all(): readonly Doubt[] {
    const doubts = this.storage.getNativeStorage<readonly Doubt[]>(StorageKeys.DOUBTS_KEY) ?? [];
    return doubts.filter(({ time }) => time > Date.now() - ONE_DAY);
  }
}
