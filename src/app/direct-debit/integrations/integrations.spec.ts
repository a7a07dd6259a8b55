/*
 * Checks the rules for merging, availability and the business's gateway, and how a provider's
 * reply is judged. The raw records go through the real merge first, so the cases cover the
 * conversion of flags as well.
 */
import { judge } from '#core/models/api-reply';
import { checkAvailableGateways, gatewayOf, isSavedAt, mergePaymentIntegrationData as merge } from './integrations';

/**
 * Flags are texts here and numbers in `CONNECTED`; '0' has to come out as false for the cases to
 * hold.
 */
const ALLOWED = { is_allowed: '1', is_connected: '0' };
const CONNECTED = { is_allowed: 1, is_connected: 1 };
const ALL = { stripe: ALLOWED, gocardless: ALLOWED, debitsuccess: ALLOWED, ezidebit: ALLOWED, paysmart: ALLOWED };

describe('payment integrations', () => {
  it.each([
    ['nothing allowed', {}, {}, '', 'stripe'],
    ['all allowed', ALL, {}, '', 'stripe gocardless debitsuccess ezidebit paysmart'],
    ['Stripe connected', { ...ALL, stripe: CONNECTED }, {}, 'stripe', 'stripe gocardless'],
    ['GoCardless connected', { ...ALL, gocardless: CONNECTED }, {}, 'gocardless', 'stripe gocardless'],
    ['Ezidebit connected', { ...ALL, ezidebit: CONNECTED }, {}, 'ezidebit', 'ezidebit'],
    [
      'a DebitSuccess login',
      ALL,
      { debitsuccess: { clientpay_debitsuccess_username: 'x' } },
      'debitsuccess',
      'debitsuccess',
    ],
    ['Paysmart enabled', ALL, { paysmart: { enabled: '1' } }, 'paysmart', 'paysmart'],
    ['details of a gateway that is not offered', {}, { paysmart: { enabled: 1 } }, '', 'stripe'],
  ])('with %s', (_, settings, details, gateway, usable) => {
    const available = Object.entries(checkAvailableGateways(merge(settings, details), gateway));
    // The names are joined in the order in which `checkAvailableGateways` lists its keys, so
    // reordering that object breaks these cases.
    expect(available.flatMap(([name, isUsable]) => (isUsable ? name : [])).join(' ')).toBe(usable);
  });

  it.each([
    [{ stripe: CONNECTED, gocardless: CONNECTED }, 'stripe_and_gocardless'],
    [{ stripe: ALLOWED, gocardless: CONNECTED, paypal: CONNECTED }, 'gocardless'],
    [{ ...ALL, paysmart: CONNECTED }, 'paysmart'],
    [{ ...ALL, paypal: CONNECTED }, ''],
  ])('with %j the business is served by "%s"', (settings, gateway) => {
    // In the second case Stripe is only allowed, so the answer is 'gocardless', although the
    // merged `stripe_and_gocardless` is true.
    expect(gatewayOf(merge(settings, {}))).toBe(gateway);
  });

  it.each([
    [{ ezidebit: true }, 'done'],
    [{ ezidebit: { save_result: true } }, 'done'],
    [{ ezidebit: { save_result: false } }, 'refused'],
    [{ paysmart: true }, 'refused'],
    [true, 'refused'],
  ])('reads the success %j of an Ezidebit change as %s', (success, verdict) => {
    // A bare `true` is refused, because it does not stand under the provider's name.
    expect(judge({ result: {}, data: { success } }, isSavedAt('ezidebit')).is).toBe(verdict);
  });
});
