import { computed, inject } from '@angular/core';
import { ServiceCateService } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';
import { injectManagedClient } from '#core/page/managed-client';
import { BusinessService } from '#core/rules/business.service';
import { ClientServiceItemsState } from '#core/state/slices/client-services';

export const LIST_TABS = [
  { key: 'active', title: 'Active' },
  { key: 'history', title: 'History' },
];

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

/** The chosen one of the active list and the history. */
export function chosenList<T>(slice: () => ClientServiceItemsState<T>) {
  const isActive = computed(() => slice().activeTab !== 'history');
  return {
    isActive,
    mode: computed(() => (isActive() ? 'active' : 'history')),
    list: computed(() => (isActive() ? slice().active : slice().history)),
    choose: (mode: string) => (slice().activeTab = mode),
  };
}
