import { TestBed } from '@angular/core/testing';
import { AlertService } from '#core/feedback/alert.service';
import { Client } from '#core/models/clients/client';
import { ClientPackage } from '#core/models/services/client-package';
import { serve } from '../../../testing/service';
import { injectPackageActions } from './package-actions';

it.each([
  ['"Yes"', true, [{ renew: true, collect_pay_for_auto_renew: true }]],
  ['"No"', false, [{ renew: true, collect_pay_for_auto_renew: false }]],
  ['nothing', undefined, []],
])('a renewal collects from the stored card as %s answers', async (_, answer, sent) => {
  const prompt = async () => answer;
  TestBed.configureTestingModule({ providers: [{ provide: AlertService, useValue: { prompt } }] });
  const asked = serve({ package_management: { success: true } });
  const actions = TestBed.runInInjectionContext(() => injectPackageActions(() => undefined));
  await actions.switchRenewal(new ClientPackage({ id: '5' }), new Client({ id: '7', force_clientpay_type: 'stripe' }));
  expect(asked.map(({ body }) => body['package_management'])).toMatchObject(sent);
});
