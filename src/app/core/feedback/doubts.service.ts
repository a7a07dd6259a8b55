import { inject, Service } from '@angular/core';
import { StorageKeys } from '../base/storage-keys';
import { StorageService } from '../storage/storage.service';

const ONE_DAY = 24 * 60 * 60 * 1000;

type Subject = string | number | null | undefined;

/**
 * Identifies an action that must not happen twice by mistake: what is done, and for which client or on what (one id, or
 * several). It is stored on the device, so it never holds a name or card data.
 */
export type Deed = readonly [what: string, of?: Subject | readonly Subject[]];

interface Doubt {
  readonly account: string;
  readonly what: string;
  readonly of: readonly string[];
  readonly time: number;
  /** The PayPal order of a payment, by which the server can be asked for its outcome. */
  readonly order?: string;
}

type Noted = Pick<Doubt, 'what' | 'of'>;

const noted = ([what, of]: Deed): Noted => ({ what, of: [of].flat().map((id) => String(id ?? '')) });
const isSame = (one: Noted, other: Noted) => one.what === other.what && one.of.some((id) => other.of.includes(id));

/**
 * The deeds of the last day whose outcome is unknown to this account, because no answer came. Each is stored on the
 * device before it is sent: the user may close the dialog, and the app may be closed, before the answer.
 */
@Service()
export class DoubtsService {
  private readonly storage = inject(StorageService);
  private readonly underway = new Set<Noted>();

  /** The last attempt without an answer. */
  find(deed: Deed): Doubt | undefined {
    const account = this.account();
    return this.all().findLast((doubt) => doubt.account === account && isSame(doubt, noted(deed)));
  }

  isUnderway(deed: Deed): boolean {
    return [...this.underway].some((other) => isSame(other, noted(deed)));
  }

  note(deed: Deed, order?: string): void {
    const doubt: Doubt = { ...noted(deed), account: this.account(), time: Date.now(), order };
    this.storage.setNativeStorage(StorageKeys.DOUBTS_KEY, [...this.all(), doubt]);
  }

  async during<T>(deed: Deed, send: () => Promise<T>, isKnown: (outcome: T) => boolean): Promise<T> {
    const [sent, token] = [noted(deed), this.storage.getToken()];
    this.note(deed);
    this.underway.add(sent);
    try {
      const outcome = await send();
      // The answer of an ended session is discarded unread, even when the same user has signed in again.
      if (isKnown(outcome) && token === this.storage.getToken()) this.settle(deed);
      return outcome;
    } finally {
      this.underway.delete(sent);
    }
  }

  /** For an outcome that is known, or no longer matters. Of several ids, the others stay in doubt. */
  settle(deed: Deed): void {
    const [account, known] = [this.account(), noted(deed)];
    const left = this.all().flatMap((doubt) => {
      if (doubt.account !== account || !isSame(doubt, known)) return [doubt];
      const of = doubt.of.filter((id) => !known.of.includes(id));
      return of.length ? [{ ...doubt, of }] : [];
    });
    this.storage.setNativeStorage(StorageKeys.DOUBTS_KEY, left);
  }

  private account(): string {
    return `${this.storage.getModule()} ${this.storage.getUser().id}`;
  }

  private all(): readonly Doubt[] {
    const doubts = this.storage.getNativeStorage<readonly Doubt[]>(StorageKeys.DOUBTS_KEY) ?? [];
    return doubts.filter(({ time }) => time > Date.now() - ONE_DAY);
  }
}
