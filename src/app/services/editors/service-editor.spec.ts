import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { StorageService } from '#core/storage/storage.service';
import { cardsOf } from '#core/ui/settings/cards';
import { serve } from '../../../testing/service';
import { ServiceEditor } from './service-editor';
import { serviceForm } from './service-form';
import { makePaymentRow } from './shared-rows';

const staff = (trainer_permissions: object) => ({ trainer_id: '2', trainer_permissions });

it.each([
  ['the owner', {}, true],
  ['staff who may take payments', staff({ MAKE_PAYMENT_ON_RECONCILE_FORM: 1 }), true],
  ['staff who may not', staff({ PRODUCTS: 1, CLIENTS_PACKAGES_MEMBERSHIPS: 1 }), false],
])('assigning offers a payment to %s: case %#', (_, user, isOffered) => {
  serve({});
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(StorageService).setUser(new User(user));
  const client = new Client({ id: '7', force_clientpay_type: 'stripe' });
  const editor = TestBed.runInInjectionContext(
    () =>
      new ServiceEditor(
        'product',
        { client, isNew: false },
        { id: '1' },
        {
          formOf: (item, opening) => ({
            ...serviceForm(item, opening),
            price: 20,
            isMakePayment: !!opening.paysAtOnce,
          }),
        },
      ),
  );
  TestBed.tick();
  const rows = cardsOf([makePaymentRow(editor)], editor.form);
  expect([editor.form.isMakePayment, rows.length > 0]).toEqual([isOffered, isOffered]);
});
