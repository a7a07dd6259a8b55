import { linkedSignal, WritableSignal } from '@angular/core';

interface Offer {
  readonly ids: readonly string[];
  readonly usual: string;
}

/**
 * What is chosen from a loaded list. It stays while it is offered, whatever else has changed there. Until something is
 * chosen, and once that has gone, it is the usual one, by default the first.
 */
export function choiceAmong(offered: () => Offer['ids'], usual = () => offered()[0] ?? ''): WritableSignal<string> {
  return linkedSignal<Offer, string>({
    source: () => ({ ids: offered(), usual: usual() }),
    computation: ({ ids, usual }, before) =>
      before && before.value !== before.source.usual && ids.includes(before.value) ? before.value : usual,
  });
}
