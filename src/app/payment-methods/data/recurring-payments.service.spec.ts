/*
 * Runs the resume action against a served error reply, with the confirmation already answered yes.
 * It follows one call from the question through the request to the notice on screen.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '#core/feedback/alert.service';
import { Client } from '#core/models/clients/client';
import { serve } from '../../../testing/service';
import { notice } from '../../../testing/words';
import { RecurringPaymentsService } from './recurring-payments.service';

const confirm = vi.fn<AlertService['confirm']>();

it('resumes a payment schedule, or says why not', async () => {
  // Clears the page first, so that the notice found later comes from this call.
  document.body.replaceChildren();
  TestBed.configureTestingModule({ providers: [{ provide: AlertService, useValue: { confirm } }] });
  const service = TestBed.inject(RecurringPaymentsService);
  const client = new Client({ first: '<a>Ann</a>', last: 'Lee' });
  confirm.mockResolvedValue(true);
  const asked = serve({ manage_recurring_payment: { error: 'The card has expired' } });
  // An error in the reply yields false rather than a rejected promise.
  expect(await service.onResume({ id: '5' }, client)).toBe(false);
  expect(notice()).toBe('The card has expired');
  expect(asked[0]?.body).toMatchObject({ manage_recurring_payment: { id: '5', mode: 'resume' } });
  // The client's name goes into a markup message, so its own tags must arrive escaped.
  expect(String(confirm.mock.calls[0]?.[0]?.message)).toContain('for &lt;a&gt;Ann&lt;/a&gt; Lee?');
});
