import { inject } from '@angular/core';
import { ServiceCateService } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';
import { injectManagedClient } from '#core/data/managed-client';
import { BusinessService } from '#core/rules/business.service';

export const LIST_TABS = [
  { key: 'active', title: 'Active' },
  { key: 'history', title: 'History' },
] as const;

/** What the three tabs of a client's services share: the way into the catalogue. */
export function injectHoldingsTab(type: 'package' | 'membership' | 'product') {
  const business = inject(BusinessService);
  const catalogue = inject(ServiceCateService);
  const managed = injectManagedClient();

  return {
    addLabel: () => (business.trainerAllowed(Trainer.CLIENTS_PACKAGES_MEMBERSHIPS_PERMISSION) ? `Assign ${type}` : ''),
    add: () => void catalogue.getServiceCategories(type, `/services-${type}-list`, managed.client()),
  };
}
