import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { Payment } from '#core/models/payments/payment';
import { StateService } from '#core/state/state.service';
import { serve } from '../../../testing/service';
import { formOf } from './payment-form';
import { injectTypeChoice } from './type-choice';

const staff = (trainer_permissions: object) => ({ trainer_id: '2', trainer_permissions });

it.each([
  ['the owner', {}, '', true],
  ['the owner, for a client who has one', {}, 'stripe', false],
  ['the owner of a business at Ezidebit', { payment_gateway: 'ezidebit' }, '', false],
  ['staff', staff({}), '', true],
  ['staff from whom payment methods are hidden', staff({ HIDE_PAYMENT_INTEGRATION_TAB: 1 }), '', false],
])('a payment offers to add a card to %s: case %#', async (_, user, force_clientpay_type, isOffered) => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(StateService).globalState.user = new User({ payment_gateway: 'stripe', ...user });
  serve({ payment_types: [] });
  const client = new Client({ id: '7', force_clientpay_type });
  const form = formOf(Payment.startFor(client), []);
  const { offerFor, isAddOffered } = TestBed.runInInjectionContext(() => injectTypeChoice(() => form));
  await offerFor(client);
  expect(isAddOffered()).toBe(isOffered);
});
