import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { serve } from '../../../testing/service';
import { Client } from '../models/clients/client';
import { NavParamsService } from '../page/nav-params.service';
import { StateService } from '../state/state.service';
import { ServiceCateService } from './service-cate.service';

const navigation = { navigateBack: vi.fn(), navigateForward: vi.fn() };

function open() {
  vi.clearAllMocks();
  TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: navigation }] });
  return { service: TestBed.inject(ServiceCateService), state: TestBed.inject(StateService) };
}

it.each([
  ['the categories', [{ id: '3', name: 'Yoga' }], '/services-categories', null],
  ['the list itself while there are none', [], '/services-product-list', 'otherId'],
  ['nothing when refused', Response.json({ error: 'No permission' }), undefined, null],
])('opens %s, asking once', async (_, answer, route, category) => {
  const { service, state } = open();
  const asked = serve({ service_categories: answer });
  await service.getServiceCategories('product', '/services-product-list');
  expect(navigation.navigateForward.mock.calls[0]?.[0]).toBe(route);
  expect(state.servicesState.product.currentCategoryId).toBe(category);
  if (route) await service.getServiceCategories('product', '/services-product-list');
  expect(asked).toHaveLength(1);
});

it('asks for the categories again after a change that got no answer', async () => {
  const { service, state } = open();
  const asked = serve({ service_categories: [{ id: '3', name: 'Yoga' }] });
  await service.getServiceCategories('product', '/services-product-list');
  state.unanswered();
  await service.getServiceCategories('product', '/services-product-list');
  expect(asked).toHaveLength(2);
});

it('goes back to the client that something was assigned to, whose list is loaded again', () => {
  const { service, state } = open();
  const { active } = state.clientsState.management.packages;
  active.lastestUpdateTime = 5;
  const navParams = TestBed.inject(NavParamsService);
  navParams.hand('/clients-details', { client: new Client() });
  service.onBackRoute('package', true);
  expect(navigation.navigateBack).toHaveBeenLastCalledWith('/clients-services/packages');
  expect(active.lastestUpdateTime).toBe(0);

  navParams.clear();
  service.onBackRoute('package');
  expect(navigation.navigateBack).toHaveBeenLastCalledWith('/tabs/services');
});
