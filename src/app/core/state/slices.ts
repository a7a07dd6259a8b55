import { Subject } from 'rxjs';
import { Calendar } from '../models/calendar/calendar';
import { Client } from '../models/clients/client';
import { ClientAssessment } from '../models/training/client-assessment';
import { ClientSettings } from '../models/settings/client-settings';
import { Event } from '../models/calendar/event';
import { KioskSettings } from '../models/clients/kiosk-settings';
import { Message } from '../models/messaging/message';
import { NotificationSettings } from '../models/settings/notification-settings';
import { StoreSetting } from '../models/services/store-setting';
import { Timeslot } from '../models/calendar/timeslot';
import { User } from '../models/account/user';
import { StorageKeys } from '../storage/storage-keys';
import { ListState, listState } from './list-state';
import { live } from './live';
import { LoadedState } from './loaded-state';

type Fields = Record<string, unknown>;

/** One loaded record, with its age. */
export class ItemState<T = Fields, R = Fields> extends LoadedState {
  setting: T = {} as T;
  /** A loaded summary beside the record. */
  report: R = {} as R;
  isForceUpdate = false;
  activeTab: string | null = null;
  lastestUpdateTime2 = 0;

  constructor(initial?: Partial<ItemState<T, R>>) {
    super();
    Object.assign(this, initial);
  }

  protected get held(): T {
    return this.setting;
  }

  override isStale(now = Date.now()): boolean {
    return this.isForceUpdate || super.isStale(now);
  }

  /** `summary.load(async () => dataOf(await this.clientService.getSummary(id)))` */
  load(load: () => Promise<T>): Promise<void> {
    this.isForceUpdate = false;
    return this.reload(load, (record) => (this.setting = record));
  }
}

export const itemState = <T = Fields, R = Fields>(initial?: Partial<ItemState<T, R>>) =>
  live(new ItemState<T, R>(initial));

export class GlobalState {
  user = new User();
  clientSettings = new ClientSettings();
  mobileKioskSettings = new KioskSettings();
  dateFormat: string | undefined = undefined;
  currencySign: string | undefined = undefined;
  /** A form is being submitted: its button is off and turns. */
  isLoading = false;
  /** The busy layer covers the screen. */
  isLoadingScreen = false;
  /** The busy layer also hides the page, while the brand loads. */
  isShowLoadingCover = false;
}

export class ProfileState {
  personal = itemState();
  pushNoti = itemState();
  notifications = itemState<NotificationSettings>();
  paymentMethods = itemState();
  invoices = itemState({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS });
  sharedDoc = listState();
}

export class AvailableClassesState extends ListState<Event> {
  currentEvents: readonly Event[] = [];
  events: readonly Event[] = [];
  trainerIds: readonly string[] = [];
  weeKEventsGroupDate: Readonly<Record<string, readonly Event[]>> = {};
  currentDate = new Date();
  mode: string | null = null;
  startTime: Date | null = null;
  endTime: Date | null = null;
  startView: Date | null = null;
  endView: Date | null = null;
  isWeekInit = false;
  isNoWeekEvent = false;
  lastestUpdateListTime = 0;
  lastestUpdateCalendarTime = 0;
  /** The day that was tapped in the week's header, or nothing: the week's list scrolls there. */
  readonly weekSub = new Subject<{ readonly date: Date } | undefined>();
}

export class DashboardSummaryState {
  report: Fields | null = null;
  chart: Fields | null = null;
  store: Fields | null = null;
  isNoChart = false;
  lastestReportUpdateTime = 0;
  lastestChartUpdateTime = 0;
  lastestStoreUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
}

/** What a booking page keeps while it sends the client to the store. */
export class BookingInfoState {
  event: Event | null = null;
  permission: Fields | null = null;
  bookingItems: readonly Event[] = [];
  session: Fields | null = null;
  sessionTemplate: Fields | null = null;
  date: string | null = null;
  timeSlots: readonly Fields[] = [];
}

export class DashboardState {
  upcoming = listState<Event>();
  past = listState<Event>();
  reminders = listState();
  booking = listState<Event>();
  availableClasses = live(new AvailableClassesState());
  summary = live(new DashboardSummaryState());
  bookingInfo = live(new BookingInfoState());
  isShowMyBookingFab = true;
}

export class ClientAssessmentsState extends ListState<ClientAssessment> {
  clientSelected = new Client();
  assessmentSelected = new ClientAssessment();
}

export class ClientEventsState {
  upcoming = listState<Event>();
  past = listState<Event>();
  activeTab: string | null = null;
}

export class ClientServiceItemsState {
  active = listState();
  history = listState();
  activeTab: string | null = null;
}

export class PaymentMethodState {
  setting = itemState<Fields | null>({ setting: null });
  payments = listState();
  recurringPayments = listState();
  subAccounts = listState();
  activeTab: string | null = null;
}

export class ClientFinancesState {
  tabs: readonly { readonly key: string; readonly title: string }[] = [];
  activeTab: string | null = null;
  isTabChange = false;
  gocardlessSetting: Fields | null = null;
  stripeSetting: Fields | null = null;
}

/** What belongs to the managed client alone, and is thrown away whole when another one takes its place. */
export const managedClientSlices = () => ({
  summary: itemState(),
  notifications: itemState(),
  messaging: itemState({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS }),
  notes: listState(),
  family: listState(),
  invoices: listState(),
  products: listState(),
  files: listState(),
  onsiteCheckIn: listState({ pageSize: 10 }),
  events: live(new ClientEventsState()),
  memberships: live(new ClientServiceItemsState()),
  packages: live(new ClientServiceItemsState()),
  paymentMethod: live(new PaymentMethodState()),
  finances: live(new ClientFinancesState()),
});

type ManagedClientSlices = ReturnType<typeof managedClientSlices>;

export interface ClientManagementState extends ManagedClientSlices {}

export class ClientManagementState extends ListState<Client> {
  form = itemState();
  transactions = itemState();
  enableVaccineVerified = false;

  constructor() {
    super();
    Object.assign(this, managedClientSlices());
  }
}

export class ClientsState {
  assessments = live(new ClientAssessmentsState());
  management = live(new ClientManagementState());
}

/** Packages, memberships or products, with their categories. */
export class ServiceCategoryListState extends ListState {
  categories: readonly { readonly id: string; readonly name: string }[] = [];
  currentCategoryId: string | null = null;
  isInitCategories = false;
  lastestUpdateCategories = 0;
  isOnlyOneCategory = false;
  isNoOthers = false;
  currentPackage: Fields | null = null;
  currentMembership: Fields | null = null;
  currentProduct: Fields | null = null;
}

export class ServicesState {
  package = live(new ServiceCategoryListState());
  membership = live(new ServiceCategoryListState());
  product = live(new ServiceCategoryListState());
  sessionTemplate = listState();
  classTemplate = listState();
}

export class StoreState extends ItemState<StoreSetting> {
  package = live(new ServiceCategoryListState());
  membership = live(new ServiceCategoryListState());
  product = live(new ServiceCategoryListState());

  constructor() {
    super({ setting: new StoreSetting(), timeRefresh: StorageKeys.TIME_REFRESH_3MINS });
  }
}

export class CalendarState extends Calendar {
  currentEvents: readonly Event[] = [];
  events: readonly Event[] = [];
  weeKEventsGroupDate: Readonly<Record<string, readonly Event[]>> = {};
  trainerIds: readonly string[] = [];
  categoryIds: readonly string[] = [];
  locationIds: readonly string[] = [];
  clientIds: readonly string[] = [];
  trainerName = '';
  categoryName = '';
  locationName = '';
  clientName = '';
  rememberOtherFilter = false;
  isFullCategory = false;
  isFullLocation = false;
  isFullClient = false;
  mode: 'day' | 'week' | 'month' = 'day';
  currentDate = new Date();
  startTime: Date | null = null;
  endTime: Date | null = null;
  startView: Date | null = null;
  endView: Date | null = null;
  blockFrames: readonly Timeslot[] = [];
  currentBlockFrames: readonly Timeslot[] = [];
  currentBlockFramesDate: string | null = null;
  /** The first visit loads. */
  forceEventUpdate = true;
  forceBlockFrameUpdate = false;
  isInit = false;
  isWeekInit = false;
  isNoWeekEvent = false;
  lastestUpdateTime = 0;
  timeRefresh: number = StorageKeys.TIME_REFRESH_10MINS;
}

export class MessagingState {
  inbox = listState();
  sent = listState();
  activeTab: string = Message.INBOX_TYPE;
  filterId: string | null = null;
  unread = 0;
  lastestUpdateUnread = 0;
  timeUnreadRefresh: number = StorageKeys.TIME_REFRESH_5MINS;
}

export class Brand {
  /** Absent until the service knew the brand's name. */
  id: string | undefined = undefined;
  name = '';
  /** The app's own, until there is a brand. */
  logo = 'assets/img/logo.png';
  color = '';
  secondColor = '';
  loginColor = '';
  loginBackground = '';
  isDark = false;
  isMainSameLogin = false;
  isClientSignupDisabled: unknown = false;
  isSsoLoginEnabled: unknown = false;
  contact: unknown = undefined;

  constructor(initial?: Partial<Brand>) {
    Object.assign(this, initial);
  }
}
