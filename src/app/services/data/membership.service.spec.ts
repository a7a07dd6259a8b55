import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { AlertService } from '#core/feedback/alert.service';
import { User } from '#core/models/account/user';
import { StateService } from '#core/state/state.service';
import { serve } from '../../../testing/service';
import { MembershipService } from './membership.service';

function setUp(answers: Record<string, unknown>, payment_gateway = 'stripe') {
  const asked = serve({ membership_management: { success: true }, manage_paysmart: { success: true }, ...answers });
  TestBed.inject(StateService).globalState.user = new User({ payment_gateway });
  const confirm = vi.spyOn(TestBed.inject(AlertService), 'confirm').mockResolvedValue(true);
  const questions = () => confirm.mock.calls.map(([question]) => String(question?.message));
  return { asked, questions, service: TestBed.inject(MembershipService) };
}

test.each([
  ['no warning', undefined, 'stripe', []],
  ['a warning', { need_also_change_payment_message: 1 }, 'stripe', [expect.stringMatching(/^Please note/)]],
  ['Paysmart', { need_also_change_payment_message: 1 }, 'paysmart', [expect.stringContaining('Paysmart Payments')]],
])('cancelling with %s', async (_, check, gateway, expected) => {
  const { asked, questions, service } = setUp({ checking_before_edit_membership: check }, gateway);
  expect(await service.onCancelConfirm({ id: '5', clientpay_connected: true }, '2030-01-01')).toBe(true);
  expect(questions()).toEqual(expected);
  expect(asked.at(-1)?.body['membership_management']).toEqual({
    membership_client_id: '5',
    mode: 'cancel',
    schedule_cancellation_date: '2030-01-01',
  });
});

test('nothing is cancelled after a refused check', async () => {
  const { asked, service } = setUp({ checking_before_edit_membership: { error: 'No permission' } });
  expect(await service.onCancelConfirm({ id: '5' })).toBe(false);
  expect(asked).toHaveLength(1);
});

test.each([
  [{}, 'now'],
  [{ recurring_items: { 1: { from: +new Date(2020, 0, 6) / 1000 } } }, 'now'],
  [{ recurring_items: { 1: { from: +new Date(2090, 0, 6) / 1000 } } }, '06 January, 2090'],
])('with %j it resumes from %s', async (membership_payment_periods, text) => {
  const { questions, service } = setUp({ membership_payment_periods });
  await service.onResume({ id: '5' }, { first: 'Dana', last: 'Ray' });
  expect(questions()[0]).toContain(`for Dana Ray? Starting from ${text},`);
});

test.each([
  [true, 'classes'],
  [false, 'sessions'],
])('credits are stored for their own kind: a class, %s', async (isClass, event_type) => {
  const { asked, service } = setUp({});
  await service.saveCredits('5', 3, isClass);
  expect(asked[0]?.body['membership_management']).toMatchObject({ event_type, credits_count: 3 });
});

test('a Paysmart business unlinks at Paysmart, whatever the wording', async () => {
  const { asked, service } = setUp({}, 'paysmart');
  await service.onRemoveLinkedPaymentSchedule({ id: '5' }, { id: '9' }, 'Stripe');
  expect(asked[0]?.body['manage_paysmart']).toMatchObject({ action: 'disconnect_membership', client_id: '9' });
});
