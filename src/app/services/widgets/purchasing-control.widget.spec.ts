/*
 * Checks when the purchasing control takes a template off sale, depending on the user's gateways
 * and on the template's type and price. The tests go through `show`, which holds back the
 * refreshed user until the first render is done, then releases it and waits again. The control
 * edits the record it is given, so the outcome is read from `service` and, in the last test, from
 * the rendered words too.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { User } from '#core/models/account/user';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { UserService } from '#session/data/user.service';
import { wordsOf } from '../../../testing/words';
import { ServicesPurchasingControlComponent } from './purchasing-control.widget';

/** A refused read gives no `refreshedUser`. */
async function show(user: object, type: string, template: object, refreshedUser: object | null = user) {
  const { globalState } = TestBed.inject(StateService);
  // Must come before the component is created, whose constructor reads this user to decide whether
  // to refresh at all.
  globalState.user = new User(user);
  // Stays a function that does nothing when no refresh is asked for, as with
  // `has_clientpay_no_paypal`, so calling it later does no harm.
  let answer = () => undefined as void;
  vi.spyOn(TestBed.inject(UserService), 'refreshUserLogined').mockImplementation(async () => {
    await new Promise<void>((resolve) => (answer = resolve));
    // What has not changed stays the same object.
    if (refreshedUser && refreshedUser !== user) globalState.user = new User(refreshedUser);
    return refreshedUser ? globalState.user : undefined;
  });
  // A live record, so that a later write such as `isFreeItem = false` reaches the control. The
  // given template is spread last and wins over the defaults.
  const service = live({
    allowDiscount: false,
    discounts_ids: [],
    allow_purchase: true,
    isFreeItem: false,
    ...template,
  });
  const fixture = TestBed.createComponent(ServicesPurchasingControlComponent);
  fixture.componentRef.setInput('service', service);
  fixture.componentRef.setInput('type', type);
  await fixture.whenStable();
  answer();
  // A timer fires after the pending promise callbacks, so the control has taken in the answer
  // before the last wait.
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
  return { service, fixture, element: fixture.nativeElement as HTMLElement };
}

// `has_paypal_clientpay` is enough for a package but not for a membership, which needs
// `has_clientpay_no_paypal`.
test.each([
  [{}, 'package', false],
  [{ has_paypal_clientpay: 1 }, 'package', true],
  [{ has_paypal_clientpay: 1 }, 'membership', false],
  [{ has_clientpay_no_paypal: 1 }, 'membership', true],
])('with %o a %s stays on sale: %s', async (user, type, isOnSale) => {
  expect((await show(user, type, {})).service.allow_purchase).toBe(isOnSale);
});

// The stored user has no gateway in both rows. The first refresh brings one; the second gives
// undefined, so the user never counts as read and nothing is locked.
test.each([
  ['a gateway that was connected on the website', { has_clientpay_no_paypal: 1 }],
  ['a profile that could not be read', null],
])('%s keeps a template on sale', async (_, refreshedUser) => {
  expect((await show({}, 'package', {}, refreshedUser)).service.allow_purchase).toBe(true);
});

test('without an integration, a free template goes off sale when it gets a price', async () => {
  const discounts_ids = [
    { id: '1', is_enabled: '1' },
    { id: '2', is_enabled: '0' },
  ];
  const { service, fixture, element } = await show({}, 'package', {
    isFreeItem: true,
    allowDiscount: true,
    discounts_ids,
  });
  expect(service.allow_purchase).toBe(true);
  expect(wordsOf(element)).toContain('1 codes selected');

  // The user has been read by now, so it is the change of the record alone that takes the template
  // off sale.
  service.isFreeItem = false;
  await fixture.whenStable();
  // The first switch is the locked one for purchasing, and a click on it brings up the
  // explanation.
  element.querySelector<HTMLElement>('app-switch')!.click();
  await fixture.whenStable();
  expect(service.allow_purchase).toBe(false);
  expect(wordsOf(element)).toContain('First you need to enable an online payment integration');
  // The codes disappear together with the sale, although `allowDiscount` is still true.
  expect(wordsOf(element)).not.toContain('codes selected');
});
