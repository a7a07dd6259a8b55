import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it, vi } from 'vitest';
import { User } from '#core/models/account/user';
import { UserService } from '#session/data/user.service';
import { serve } from '../../../testing/service';
import { injectMenuFacts } from './menu-facts';

it.each([
  ['7', '7', '7 SMS credits remaining'],
  [0, '', '0 SMS credits remaining'],
  [{ error: 'Not now' }, '12', '12 SMS credits remaining'],
])('an SMS balance of 12, then the answer %j', async (answer, smsBalance, smsBalanceInfo) => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
  serve({ [User.SMS_BALANCES_CODE]: answer });
  const read = vi.spyOn(TestBed.inject(UserService), 'getSmsBalance');
  const { facts, load } = TestBed.runInInjectionContext(injectMenuFacts);
  Object.assign(facts(), { smsBalance: '12', smsBalanceInfo: '12 SMS credits remaining' });
  load();
  await Promise.allSettled([read.mock.results[0]?.value]);
  expect(facts()).toMatchObject({ smsBalance, smsBalanceInfo });
});
