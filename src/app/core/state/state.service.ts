import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { Event } from '../models/calendar/event';
import { Client } from '../models/clients/client';
import { StorageService } from '../storage/storage.service';
import { live } from './live';
import { patchEvent } from './patch-event';
import { Brand } from './slices/brand';
import { CalendarState } from './slices/calendar';
import { ClientsState } from './slices/clients';
import { DashboardState } from './slices/dashboard';
import { GlobalState } from './slices/global';
import { MessagingState } from './slices/messaging';
import { ProfileState } from './slices/profile';
import { ServicesState } from './slices/services';
import { StoreState } from './slices/store';
import { countChange, countUnanswered, Topic } from './topics';

/** Creates the initial slices. Its keys are the fields of the store that a sign-out replaces. */
const slices = () => ({
  globalState: live(new GlobalState()),
  profileState: live(new ProfileState()),
  dashboardState: live(new DashboardState()),
  calendarState: live(new CalendarState()),
  clientsState: live(new ClientsState()),
  servicesState: live(new ServicesState()),
  storeState: live(new StoreState()),
  messagingState: live(new MessagingState()),
});

type Slices = ReturnType<typeof slices>;

export interface StateService extends Slices {}

/**
 * What the app holds in memory for the whole run: one live slice for each feature. Take the slice before the first
 * `await` and use only that one afterwards: after a sign-out or a change of client, the store holds another.
 */
@Service()
export class StateService {
  private readonly storage = inject(StorageService);

  /** Emits to make the open pages reload. With an `eventId`, the list that holds this event opens it. */
  readonly triggerState = new Subject<{ readonly eventId: string } | undefined>();

  brand = live(new Brand());
  previousRoute: string | undefined = undefined;
  currentRoute: string | undefined = undefined;
  /** The list from which a flow over several pages started, and to which it returns. */
  mainPreviousRoute: string | undefined = undefined;

  constructor() {
    Object.assign(this, slices());
    live(this);
    this.setStartUpDataGlobal();
  }

  initialState(isBrandKept = false): void {
    Object.assign(this, slices());
    this.setStartUpDataGlobal();
    if (!isBrandKept) this.brand = live(new Brand());
  }

  /** After a change: whatever follows these topics loads again. */
  changed(...topics: readonly Topic[]): void {
    countChange(topics);
    if (!topics.includes('method')) return;
    // The cached list of clients holds each one's pay type.
    void this.storage.setLatestUpdateTime(Client.CODE, 0);
  }

  /** After a change that got no answer: all that was loaded before it may be old, and loads again. */
  unanswered(): void {
    countUnanswered();
    this.storage.expireAll();
  }

  /** Changes an event in every list that holds it; null takes it out of them. Its place in a list stays. */
  patchEvent(id: string, changes: Partial<Event> | null): void {
    patchEvent(this, id, changes);
  }

  setStartUpDataGlobal(): void {
    const { globalState } = this;
    const user = this.storage.getUser();
    globalState.user = user;
    globalState.dateFormat = user.date_format;
    globalState.currencySign = user.currency_sign;
  }

  // No screen uses what follows.

  subPreviousRoute: string | undefined = undefined;
}
