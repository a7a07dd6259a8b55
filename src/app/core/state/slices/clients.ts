import { SharedDocument } from '../../models/clients/shared-document';
import { Event } from '../../models/calendar/event';
import { Client, FamilyMember } from '../../models/clients/client';
import { OnsiteCheckInRecord } from '../../models/clients/onsite-check-in-record';
import { ClientNote } from '../../models/clients/client-note';
import type { CommunicationPreferences, ReminderForm } from '../../models/clients/client-notifications';
import type { SummaryReport } from '../../models/clients/summary-report';
import type { Flag } from '../../models/record';
import type { ClientMembershipDetail } from '../../models/services/client-membership';
import type { ClientPackage } from '../../models/services/client-package';
import type { Product } from '../../models/services/product';
import { StorageKeys } from '../../base/storage-keys';
import { itemState } from '../item-state';
import { ListState, listState } from '../list-state';
import { live } from '../live';
import { ClientFinancesState, PaymentMethodState } from './client-finances';
import { ClientServiceItemsState } from './client-services';
import { ClientAssessmentsState } from './training';

export class ClientEventsState {
  upcoming = listState<Event>({ endsOnEmptyPage: true, follows: ['events'] });
  past = listState<Event>({ endsOnEmptyPage: true, follows: ['events'] });
  activeTab: string | null = null;
}

/** The managed client's state, discarded whole when another client is opened. */
export const managedClientSlices = () => ({
  summary: itemState<SummaryReport>({ follows: ['money'] }),
  notifications: itemState<ReminderForm>({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS }),
  preferences: itemState<CommunicationPreferences>({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS }),
  messaging: itemState<{ readonly empty_sms_balance?: Flag }>({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS }),
  notes: listState<ClientNote>({ pageSize: 0 }),
  /** Every account of the family, the client's own included. */
  family: listState<FamilyMember>({ pageSize: 0 }),
  products: listState<Product>({ pageSize: 0, follows: ['holdings'] }),
  files: listState<SharedDocument>({ pageSize: 0 }),
  onsiteCheckIn: listState<OnsiteCheckInRecord>({ pageSize: 10 }),
  events: live(new ClientEventsState()),
  memberships: live(new ClientServiceItemsState<ClientMembershipDetail>()),
  packages: live(new ClientServiceItemsState<ClientPackage>()),
  paymentMethod: live(new PaymentMethodState()),
  finances: live(new ClientFinancesState()),
});

type ManagedClientSlices = ReturnType<typeof managedClientSlices>;

export interface ClientManagementState extends ManagedClientSlices {}

export class ClientManagementState extends ListState<Client> {
  override pageSize = 0;
  /** Read on every visit: other pages write their changes into the cached list, and reading that costs no request. */
  override timeRefresh = 0;
  enableVaccineVerified = false;
  /** The client whose pages are open. */
  record = itemState<Client | null>({ setting: null });

  constructor() {
    super();
    Object.assign(this, managedClientSlices());
  }

  get currentItem(): Client | null {
    return this.record.setting;
  }

  set currentItem(client: Client | null) {
    this.record.setting = client;
  }
}

export class ClientsState {
  assessments = live(new ClientAssessmentsState());
  management = live(new ClientManagementState());
}
