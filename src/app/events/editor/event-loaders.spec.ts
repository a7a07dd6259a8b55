/*
 * Runs the loader for deductible services against a served reply and passes the filled form to
 * deductionsOf, so that reading the reply and showing it are checked together.
 */
import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { injectEventLoaders } from './event-loaders';
import { savedEvent } from './event-start';
import { deductionsOf } from './tabs/deductions';

it('reads the id of a package or membership that is "0" as none', async () => {
  const memberships = { 9: { membership_name_f: 'Monthly (-1 left from -1)' } };
  const packages = { 4: { package_name_f: 'Ten pack' } };
  serve({
    specify_service_to_deduct: { 31: { packages, memberships, client_package_id: '0', membership_owing_id: 9 } },
  });
  // A client has to be on the event: with none chosen, the loader settles on an empty result
  // without a request.
  const event = savedEvent({ id: '40', date: '2026-03-10 09:00:00', event_clients: [{ client_id: 31 }] });
  await TestBed.runInInjectionContext(injectEventLoaders).getSpecifyServiceToDeduct(event);
  const [row] = deductionsOf(event, [{ id: '31', first: 'Dana' }] as never);
  // The text "0" is truthy in JavaScript, so a plain `|| ''` would let it through as an id.
  expect(row?.value).toMatchObject({ use_package: false, use_membership: true, membership_owing_id: 9 });
  expect(row?.services.memberships).toEqual([{ id: '9', name: expect.objectContaining({}) as unknown }]);
});
