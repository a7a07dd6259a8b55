import { computed, inject, linkedSignal } from '@angular/core';
import { Draft, injectDraft } from '#core/feedback/draft';
import { Refused } from '#core/models/api-reply';
import { StorageService } from '#core/storage/storage.service';
import { MethodSettings } from '#payments/data/gateway-forms';
import { Billing, billingOf } from './billing';

const CHANGED = 'The stored payment method has changed meanwhile. Please check the form, then save again.';

/**
 * What a provider asks of a client, with a draft of the billing fields. Only a trainer's form is read anew: a colleague may
 * have changed the address, or stored a method with a payment. A second payment would charge the client twice, so the form
 * first shows that there is one.
 */
export function injectBilling<S extends MethodSettings>(opened: () => S, read: () => Promise<S | undefined>) {
  const isClientApp = inject(StorageService).isClientApp();
  const settings = linkedSignal(opened);
  const draft = injectDraft({
    first: () => billingOf(opened().extraFields),
    load: async () => {
      const current = isClientApp ? undefined : await read();
      if (current) settings.set(current);
      return billingOf(settings().extraFields);
    },
  });
  const isKnown = linkedSignal(() => opened().hasMethod);
  const save: Draft<Billing>['save'] = (step) => {
    const send: typeof step.send = (billing) => {
      const { hasMethod } = settings();
      if (hasMethod !== isKnown()) {
        isKnown.set(hasMethod);
        throw new Refused(CHANGED);
      }
      return step.send(billing);
    };
    return draft.save({ ...step, send });
  };
  return { settings: computed(settings), record: draft.record, save };
}
