/*
 * Loads the Plaid script, then asks the global it defines for a handler. The caller receives that
 * handler unopened and is responsible for opening and destroying it.
 */
import { Service } from '@angular/core';
import { loadScript } from '#core/native/load-script';
import { Environment } from '#core/base/environment';

export interface PlaidMetadata {
  readonly accounts?: readonly unknown[];
  readonly institution?: unknown;
}

interface PlaidConfiguration {
  readonly token: string;
  readonly onSuccess: (publicToken: string, metadata: PlaidMetadata) => void;
}

export interface PlaidHandler {
  open(): void;
  exit(): void;
  destroy(): void;
}

/**
 * Plaid is optional here because it doesn't exist until the script has run, so it is looked up at
 * each call.
 */
const host = globalThis as { Plaid?: { create(configuration: PlaidConfiguration): PlaidHandler } };

/** Plaid Link, loaded on first use. A failed load is tried again by the next call. */
@Service()
export class PlaidLinkService {
  loadPlaid = () => loadScript(Environment.PLAID_SCRIPT_URL);

  async createPlaid(configuration: PlaidConfiguration): Promise<PlaidHandler> {
    await this.loadPlaid();
    if (!host.Plaid) throw new Error('Plaid Link did not define Plaid');
    return host.Plaid.create(configuration);
  }
}
