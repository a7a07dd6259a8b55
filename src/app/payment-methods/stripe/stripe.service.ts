import { Service } from '@angular/core';
import { loadScript } from '#core/native/load-script';
import { Environment } from '#core/base/environment';

export const STRIPE_UNREACHABLE = 'Unable connect to stripe.com.';

interface StripeAnswer {
  readonly error?: { readonly message?: string };
}

export interface TokenAnswer extends StripeAnswer {
  readonly token?: { readonly id?: string; readonly bank_account?: unknown };
}

export interface CardElement {
  mount(container: HTMLElement): void;
  on(event: 'change' | 'ready', listener: (event: StripeAnswer) => void): void;
  /** Also ends its listeners. */
  destroy(): void;
}

export interface Stripe {
  elements(): { create(kind: 'card', options?: object): CardElement };
  createToken(card: CardElement): Promise<TokenAnswer>;
  createToken(kind: 'bank_account', details: Readonly<Record<string, string>>): Promise<TokenAnswer>;
}

const host = globalThis as { Stripe?: (key: string, options?: object) => Stripe };

/** Stripe.js, loaded on first use. Card numbers stay inside its own field: the app only ever sees tokens. */
@Service()
export class StripeService {
  /** Rejects when the library can't be loaded or refuses the key; the next call tries again. */
  async setPublishableKey(key: string, options?: object): Promise<Stripe> {
    if (!host.Stripe) await loadScript(Environment.STRIPE_SCRIPT_URL);
    if (!host.Stripe) throw new Error('Stripe.js did not define Stripe');
    return host.Stripe(key, options);
  }
}
