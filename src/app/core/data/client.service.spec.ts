import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { noNetwork, serve } from '../../../testing/service';
import { notice } from '../../../testing/words';
import { AlertService } from '../feedback/alert.service';
import { Client } from '../models/clients/client';
import { User } from '../models/account/user';
import { StateService } from '../state/state.service';
import { StorageService } from '../storage/storage.service';
import { ClientService } from './client.service';

const records = [
  { id: '1', first: 'Ann', trainer_id: '7', custom_qr_code: '2' },
  { id: '2', first: 'Bo', trainer_id: '8' },
  { id: '3', first: 'Cy', trainer_id: '8' },
];
const confirm = vi.fn<AlertService['confirm']>();
const navigation = { navigateBack: vi.fn(), navigateRoot: vi.fn() };

/** The list of clients lies on the device already. */
async function open(user: object = {}) {
  localStorage.clear();
  document.body.replaceChildren();
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: AlertService, useValue: { confirm } },
      { provide: NavController, useValue: navigation },
    ],
  });
  const storage = TestBed.inject(StorageService);
  storage.setUser(new User(user));
  await storage.set(Client.CODE, records);
  await storage.setLatestUpdateTime(Client.CODE, Date.now());
  const kept = async () => (await storage.get<Client[]>(Client.CODE))?.map(({ id, first }) => `${id} ${first}`);
  return { service: TestBed.inject(ClientService), state: TestBed.inject(StateService), kept };
}

const onlyOwn = { trainer_id: '7', trainer_permissions: { ONLY_SHOW_ASSIGNED_CLIENTS_INFO: 1 } };

it('changes one client of the kept list, and leaves those there that the trainer may not see', async () => {
  const { service, kept } = await open(onlyOwn);
  const [ann, ...others] = await service.getAll();
  expect(others).toEqual([]);

  await service.updateInStorage(Object.assign(new Client(ann), { first: 'Anna' }));
  await service.updateInStorage(new Client({ id: '4', first: 'Di' }));
  expect(await kept()).toEqual(['4 Di', '1 Anna', '2 Bo', '3 Cy']);

  await service.deleteInStorage('1');
  await service.deleteInStorage('99');
  expect(await kept()).toEqual(['4 Di', '2 Bo', '3 Cy']);
});

it('reloads the list after the main account of a family was removed', async () => {
  const { service } = await open();
  await service.updateInStorage(new Client({ id: '4', first: 'Di', parent_family_account_id: '1' }));
  await service.deleteInStorage('1');
  serve({ clients: () => [{ id: '4', first: 'Di' }] });
  expect((await service.getAll()).map(({ first }) => first)).toEqual(['Di']);
});

it('does not keep a list that was asked for before a client changed', async () => {
  const { service, kept } = await open();
  const late = Promise.withResolvers<object[]>();
  const asked = serve({ clients: () => late.promise });
  const loading = service.getAll(false, undefined, undefined, true);
  await expect.poll(() => asked).toHaveLength(1);
  await service.refreshStorage();
  await service.updateInStorage(new Client({ id: '1', first: 'Anna' }));
  late.resolve(records);
  expect(await loading).toHaveLength(3);
  expect(await kept()).toEqual(['1 Anna', '2 Bo', '3 Cy']);
  await service.getAll();
  expect(asked).toHaveLength(2);
});

it('finds a client by id before another one by the code of a card', async () => {
  const { service } = await open();
  const clients = await service.getAll();
  expect(service.getById(clients, '2')?.first).toBe('Bo');
  expect(service.getById(clients.slice(0, 1), '2')?.first).toBe('Ann');
});

it('opens a client with empty pages of its own and the payment tab of the business', async () => {
  const { service, state } = await open({ payment_gateway: 'stripe_and_gocardless' });
  const { management } = state.clientsState;
  const { notes } = management;
  service.refreshCurrentClientManage(new Client({ id: '1', force_clientpay_type: 'gocardless' }));
  expect(management.currentItem).toMatchObject({
    gatewayName: 'GoCardless',
    gatewayRoute: 'stripe-gocardless',
    paymentGateway: 'gocardless',
  });
  expect(management.notes).not.toBe(notes);
});

it('updates how a client pays, without opening that client again', async () => {
  const { service, state } = await open({ payment_gateway: 'stripe_and_gocardless' });
  const { management } = state.clientsState;
  const [ann, bo] = (await service.getAll()) as [Client, Client];
  service.refreshCurrentClientManage(ann);
  service.refreshClientPay(ann, false, false, 'gocardless');
  expect(management.currentItem).toMatchObject({ id: '1', force_clientpay_type: 'gocardless' });

  // The method is removed, and one at the other gateway takes its place.
  service.refreshClientPay(management.currentItem!, true);
  service.refreshClientPay(management.currentItem!, false, true, 'stripe');
  expect(management.currentItem).toMatchObject({ force_clientpay_type: 'stripe', gatewayName: 'Stripe' });

  service.refreshClientPay(bo, false, true, 'stripe');
  expect(management.currentItem?.id).toBe('1');
  await vi.waitFor(async () =>
    expect((await service.getAll()).map((client) => client.force_clientpay_type)).toEqual([
      'stripe',
      'stripe',
      undefined,
    ]),
  );
});

it.each([
  [{ gocardless_info: {} }, { cards: [{ id: '1' }] }, 'stripe', 'Stripe'],
  [{ gocardless_info: {} }, { cards: [] }, 'gocardless', 'GoCardless'],
  [undefined, {}, 'stripe-gocardless', 'Payments'],
])('with GoCardless %j and Stripe %j opens %s', async (gocardless, stripe, route, title) => {
  const { service, state } = await open();
  const { finances } = state.clientsState.management;
  finances.tabs = [
    { key: 'transactions', title: 'Transactions' },
    { key: 'x', title: 'Payments' },
  ];
  service.onSetupStripeGocardlessTab(gocardless, stripe);
  expect(navigation.navigateRoot.mock.calls[0]?.[0]).toBe(`/clients-payments/${route}`);
  expect(finances.tabs.map((tab) => tab.title)).toEqual(['Transactions', title]);
});

it.each([
  ['yes', true, { success: 1 }, 2, 'Client has been removed successfully', 1],
  ['yes, and is refused', true, Response.json({ error: 'No permission' }), 3, 'Unable to remove client', 0],
  ['cancel', false, { success: 1 }, 3, '', 0],
  ['nothing', undefined, { success: 1 }, 3, '', 0],
])('asked whether to remove a client, the user says %s', async (_, said, answer, left, told, opened) => {
  const { service, kept } = await open();
  confirm.mockResolvedValue(said);
  serve({ client: answer });
  await service.onDelete('1');
  expect(await kept()).toHaveLength(left);
  expect(notice()).toBe(told);
  expect(navigation.navigateBack).toHaveBeenCalledTimes(opened);
});

it('reloads the list after a removal whose answer was lost', async () => {
  const { service } = await open();
  confirm.mockResolvedValue(true);
  serve({ client: noNetwork, clients: records.slice(1) });
  await service.onDelete('1');
  expect((await service.getAll()).map(({ id }) => id)).toEqual(['2', '3']);
});
