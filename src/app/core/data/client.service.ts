import { inject, Service } from '@angular/core';
import { AlertService } from '../feedback/alert.service';
import { injectRun } from '../feedback/run';
import { listOf } from '../format/lists';
import { Client } from '../models/clients/client';
import { PaymentGateway } from '../models/payments/payment-gateway';
import { Raw } from '../models/record';
import { Trainer } from '../models/account/trainer';
import { User } from '../models/account/user';
import { GocardlessRecord, StripeRecord } from '../models/payments/gateway-records';
import { openOutside } from '../native/open-outside';
import { BusinessService } from '../rules/business.service';
import { rowsOf } from '../state/list-state';
import { dataOf } from '../state/loaded-state';
import { managedClientSlices } from '../state/slices/clients';
import { StorageKeys } from '../base/storage-keys';
import { ClientActions } from './client-actions';
import { clientsFor, ClientView, PaymentTab, paymentTab, payType } from './client-rules';
import { findById, isSameId, withoutRecord, withRecord } from '../base/records-by-id';

const storedClients = (isForced: boolean) => [Client.CODE, StorageKeys.TIME_REFRESH_15MINS, {}, isForced] as const;

/**
 * The clients of the business: their list, kept for 15 minutes; the managed client, whose pages are open; and the
 * requests about a client's record.
 */
@Service()
export class ClientService extends ClientActions {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly run = injectRun();
  private lastChange = Promise.resolve();

  // The list of clients

  /**
   * Staff who may see only their own clients get no others. With `isAssignedView` the clients of other trainers than
   * `trainerId` are included, but disabled; if `keptIds` is given, only those of them.
   */
  async getAll(
    isAssignedView = false,
    trainerId?: string,
    keptIds?: readonly string[],
    isForced = false,
  ): Promise<Client[]> {
    const records = await this.getStorageData<readonly Raw[]>(...storedClients(isForced));
    return clientsFor(listOf(records), isAssignedView ? { assignedTo: trainerId, keptIds } : this.ownView());
  }

  /** The same for a list on the screen: a refusal is thrown, so that it is not shown as a business without clients. */
  async getList(isForced = false, view: ClientView = this.ownView()): Promise<Client[]> {
    return clientsFor(rowsOf(await this.getStored<readonly Raw[]>(...storedClients(isForced))), view);
  }

  /** By id, and by the code of a check-in card only when no id matches: a code may equal the id of somebody else. */
  getById(clients: readonly Client[], key: string): Client | undefined {
    return findById(clients, key) ?? clients.find(({ custom_qr_code }) => isSameId(custom_qr_code, key));
  }

  getByIdAsync = async (id: string) => findById(await this.getAll(), id);
  getPhotoById = (clients: readonly Client[], id: string) => findById(clients, id)?.photo_filename_webpath || null;
  getByStatus = (clients: readonly Client[] = [], status: string) =>
    clients.filter((client) => client.status === status);

  getActiveClients = async () => this.getByStatus(await this.getAll(), Client.ACTIVE_STATUS);
  getMasterClients = async () => (await this.getAll()).filter((client) => !client.parent_family_account_id);

  refreshStorage = () => this.refreshStorageTime(Client.CODE);
  updateInStorage = (client: Client) => this.changeList((list) => withRecord(list, client, 'first'));
  deleteInStorage = async (id: string) => {
    let isFamily = false;
    await this.changeList((list) => {
      isFamily = list.some((client) => isSameId(client.parent_family_account_id, id));
      return withoutRecord(list, id);
    });
    // Whether the members go with their main account is up to the server.
    if (isFamily) await this.refreshStorage();
  };

  // The managed client

  /** Sets the managed client, and discards the state of the previous one. */
  refreshCurrentClientManage(client: Client): void {
    const { management } = this.state.clientsState;
    management.record.hold(this.setClientPaymentInfo(client));
    // It shows at once, but comes from a list that may be old.
    management.record.expire();
    Object.assign(management, managedClientSlices());
  }

  async readManaged(): Promise<Client | null> {
    const { currentItem } = this.state.clientsState.management;
    return currentItem && this.read(currentItem);
  }

  /** The client as the server has it now. A signed-in client reads their own record. */
  async read(client: Client): Promise<Client> {
    const record = this.storage.isClientApp()
      ? await this.getStorageData<object>(User.USER_LOGINED_CODE)
      : dataOf(await this.getClientInfo(client.id));
    return this.setClientPaymentInfo(new Client(Object.assign({}, client, record)));
  }

  /** Returns a copy with the title, route and gateway of its payment tab. */
  setClientPaymentInfo(client: Client): Client {
    const { payment_gateway } = this.state.globalState.user;
    const copy = Object.assign(new Client(client), {
      gatewayName: 'Payment Integration',
      gatewayRoute: 'payment-integration',
    });
    if (!payment_gateway) return copy;
    const { name, route, gateway } = paymentTab(payment_gateway, client);
    return Object.assign(copy, {
      gatewayName: name,
      gatewayRoute: route || copy.gatewayRoute,
      paymentGateway: gateway || payment_gateway,
    });
  }

  getClientPaymentGatway = (gateway: string, client?: Client): PaymentTab => paymentTab(gateway, client);

  /**
   * Updates how a client pays, after the stored method was read, and returns the changed copy. Where the business has
   * two gateways, `gateway` is the one that holds the method.
   */
  refreshClientPay(client: Client, hasNoMethod: boolean, isCard = false, gateway?: string): Client {
    const { management } = this.state.clientsState;
    const type = payType(this.state.globalState.user.payment_gateway, isCard, gateway);
    const changed = this.setClientPaymentInfo(
      Object.assign(new Client(client), { force_clientpay_type: hasNoMethod ? '' : type }),
    );
    // Another client may have been opened while the method was read.
    if (isSameId(management.currentItem?.id, client.id)) management.currentItem = changed;
    void this.updateInStorage(changed);
    return changed;
  }

  /** Opens the payment page that fits a client of a business with Stripe and GoCardless. */
  onSetupStripeGocardlessTab(gocardless?: GocardlessRecord | null, stripe?: StripeRecord | null): void {
    const { paymentMethod } = this.state.clientsState.management;
    paymentMethod.activeTab = null;
    Object.assign(paymentMethod.setting, { setting: null, isInit: false });
    paymentMethod.setting.expire();
    const hasCard = listOf(stripe?.cards).length > 0;
    const gateway = hasCard ? PaymentGateway.STRIPE : gocardless?.gocardless_info ? PaymentGateway.GOCARDLESS : '';
    if (gateway) this.onPaymentTab(gateway);
    void this.navigation.navigateRoot(`/clients-payments/${gateway || 'stripe-gocardless'}`, {
      animated: false,
      replaceUrl: true,
    });
  }

  /** Puts the tab of one gateway in the place of the last tab, and opens it. */
  onPaymentTab(gateway: string): void {
    const { finances } = this.state.clientsState.management;
    const title = gateway === PaymentGateway.STRIPE ? 'Stripe' : 'GoCardless';
    finances.tabs = [...finances.tabs.slice(0, -1), { key: gateway, title }];
    finances.activeTab = gateway;
  }

  async onCall(phone: string | null | undefined): Promise<void> {
    if (!phone) return;
    const message = `Are you sure you want to call this client with phone number ${phone}`;
    if (await this.alert.confirm({ message })) await openOutside(`tel:${String(phone).replace(/\s/g, '')}`);
  }

  async onDelete(id: string | null | undefined): Promise<void> {
    if (!id) return;
    await this.run({
      removes: true,
      ask: {
        header: 'Remove Client',
        message:
          "Warning: By deleting this client, it will remove all related information including their session history and statistics. Only continue if you are certain you wish to permanently remove the client rather than keep them in an 'inactive' state which will still hold their historic data. Do you still wish to continue?",
        yes: 'Delete',
        no: 'Cancel',
      },
      send: () => this.delete(id),
      done: 'Client has been removed successfully',
      refused: 'Unable to remove client',
      then: () => this.deleteInStorage(id),
      changes: ['money', 'holdings', 'events'],
      stale: [this.state.clientsState.management],
      next: () => this.navigation.navigateBack('/clients-list'),
    });
  }

  private ownView(): ClientView {
    const isOwnOnly = this.business.trainerAllowed(Trainer.CLIENTS_ONLY_SHOW_ASSIGNED_CLIENTS_INFO_PERMISSION);
    return { onlyOf: isOwnOnly ? this.storage.getUser().trainer_id : undefined };
  }

  /** Queued, so that each change starts from the result of the previous one. */
  private changeList(change: (list: Client[]) => Client[]): Promise<void> {
    this.lastChange = this.lastChange
      .catch(() => undefined)
      .then(() => this.patchStorageData<Client>(Client.CODE, change));
    return this.lastChange;
  }

  // No screen uses what follows.

  getAgeById = (clients: readonly Client[], id: string) => this.getById(clients, id)?.age ?? null;
  getActiveMasterClients = async () => this.getByStatus(await this.getMasterClients(), Client.ACTIVE_STATUS);
}
