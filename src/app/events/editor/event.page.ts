import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, fromEvent, race, timer } from 'rxjs';
import { EventService } from '../../calendar/data/event.service';
import { NotifyClientsService } from '../../core/data/notify-clients.service';
import { AlertService } from '../../core/feedback/alert.service';
import { AppConstants } from '../../core/feedback/app-constants';
import { ToastService } from '../../core/feedback/toast.service';
import { DateTime, DateTimePipe } from '../../core/format/date-time.pipe';
import { Client } from '../../core/models/client';
import { Event } from '../../core/models/event';
import { Timeslot } from '../../core/models/timeslot';
import { canLeave, CanLeave } from '../../core/page/can-leave';
import { NavParamsService } from '../../core/page/nav-params.service';
import { RouteEnterPage } from '../../core/page/route-enter-page';
import { AlreadyTold, judge } from '../../core/remote/api-reply';
import { BusinessService } from '../../core/rules/business.service';
import { StateService } from '../../core/state/state.service';
import { StorageService } from '../../core/storage/storage.service';
import { Face } from '../../core/ui/face';
import { Hint } from '../../core/ui/hint.directive';
import { EventDetailsComponent } from './event-details';
import { EventForm, eventForm } from './event-form';
import { injectEventLoaders } from './event-loaders';
import { isEventChanges } from './event-payload';
import { defaultMinutes, newEvent, savedEvent, SessionRequest } from './event-start';
import { templateFields } from './event-template';
import { eventHead, windowHead } from './head-lines';
import { notifyList } from './notify-clients';
import { injectReferences, NO_REFERENCES } from './references';
import { injectSaveEvent } from './save-event';
import { EventAvailabilityComponent } from './tabs/availability';
import { EventNotesComponent } from './tabs/event-notes.widget';
import { EventWaitingListComponent } from './tabs/waiting-list';
import { injectWindowEditor } from './tabs/window-editor';
import { EventWorkoutComponent } from './tabs/workouts';

const SESSION_TAB = 'session_tab';
const CLASSS_TAB = 'class_tab';
const AVAILABILITY_TAB = 'availability_tab';

const MAIN_TABS = [
  { key: SESSION_TAB, title: 'Book Session' },
  { key: CLASSS_TAB, title: 'Book Class' },
  { key: AVAILABILITY_TAB, title: 'Set Availability' },
] as const;

/** What other pages hand over. Without an event or a window that has an id, something new is made. */
interface HandOver {
  readonly event?: Event;
  readonly defaultTab?: string;
  readonly timeslot?: Timeslot;
  readonly date?: Date;
  /** The date has a time that was chosen. */
  readonly isHourSegment?: boolean;
  readonly clientId?: string;
  readonly sessionApproved?: SessionRequest;
}

/** Where a trainer makes and changes sessions, classes and availability windows. */
@Component({
  selector: 'app-event',
  imports: [
    DateTimePipe,
    EventAvailabilityComponent,
    EventDetailsComponent,
    EventNotesComponent,
    EventWaitingListComponent,
    EventWorkoutComponent,
    Face,
    Hint,
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonFooter,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
  ],
  templateUrl: './event.page.html',
  styleUrl: './event.page.scss',
})
export class EventPage extends RouteEnterPage implements CanLeave {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly eventService = inject(EventService);
  private readonly loaders = injectEventLoaders();
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly notifyClientsService = inject(NotifyClientsService);
  private readonly router = inject(Router);
  private readonly saving = injectSaveEvent();
  private readonly source = injectReferences();
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);

  protected readonly EVENT_DATE = DateTime.EVENT_DATE;
  protected readonly MAIN_TABS = MAIN_TABS;
  protected readonly Event = Event;

  private readonly content = viewChild(IonContent);
  private readonly waitingList = viewChild(EventWaitingListComponent);
  private readonly workouts = viewChild(EventWorkoutComponent);

  protected readonly event = signal(eventForm());
  protected readonly references = signal(NO_REFERENCES);
  protected readonly clients = signal<readonly Client[]>([]);
  protected readonly availability = injectWindowEditor();
  protected readonly errorFields = this.saving.errorFields;
  protected readonly isInitCompleted = signal(false);
  protected readonly isFailed = signal(false);
  protected readonly mainActiveTab = signal<string>(SESSION_TAB);
  protected readonly subActiveTab = signal<string>(Event.FORM_DETAILS_TAB);
  /** Where the page was opened from, and where it leads back to. */
  private readonly origin = signal('/tabs/dashboard');
  /** The event as the service has it, for the pages and flows that go on with it. */
  private readonly coreEvent = signal(new Event());
  /** There is nothing left to ask about. */
  private readonly isDone = signal(false);

  protected readonly isWindow = computed(() => this.mainActiveTab() === AVAILABILITY_TAB);
  protected readonly isNew = computed(() => !this.event().id && !this.availability.timeslot().id);
  protected readonly isHeld = computed(() => !!this.event().prevent_editing_past_reconciled_bookings);
  protected readonly head = computed(() => {
    if (!this.isInitCompleted()) return undefined;
    return this.isWindow() ? windowHead(this.availability.timeslot()) : eventHead(this.event());
  });
  protected readonly templates = computed(() =>
    this.event().is_class ? this.references().classTemplates : this.references().sessionTemplates,
  );
  protected readonly subTabs = computed(() => {
    const { id, is_class, classUnlimited, disabled_edition } = this.event();
    const isOpen = !!id && !disabled_edition;
    return [
      { key: Event.FORM_DETAILS_TAB, title: 'Details', isShown: true },
      { key: Event.FORM_NOTES_TAB, title: 'Notes', isShown: true },
      { key: Event.FORM_WORKOUT_TAB, title: 'Workout', isShown: isOpen },
      { key: Event.FORM_WAITING_LIST_TAB, title: 'Waiting list', isShown: isOpen && is_class && !classUnlimited },
    ].filter(({ isShown }) => isShown);
  });
  protected readonly isShowPlusFab = computed(() => {
    if (this.isHeld() || this.isWindow()) return false;
    const tab = this.subActiveTab();
    return (
      tab === Event.FORM_WAITING_LIST_TAB || (tab === Event.FORM_WORKOUT_TAB && !!this.event().workouts.items.length)
    );
  });

  constructor() {
    super();
    // Whatever changes the client list, these follow.
    effect(() => {
      const [event, clients] = [this.event(), this.clients()];
      void event.clientSelected;
      if (this.isInitCompleted()) untracked(() => this.listNotified(event, clients));
    });
    effect(() => {
      const event = this.event();
      void [event.clientSelected, event.is_class, event.date];
      if (this.isInitCompleted()) untracked(() => void this.loaders.getSpecifyServiceToDeduct(event));
    });
  }

  ngOnEnter(): void {
    const handed = this.navParams.state as HandOver | null;
    if (!handed) return this.navParams.backRouter();
    this.origin.set(this.state.previousRoute ?? '/tabs/dashboard');
    void this.open(handed);
  }

  protected async open(handed = this.navParams.state as HandOver): Promise<void> {
    const { globalState } = this.state;
    this.isDone.set(false);
    this.isFailed.set(false);
    this.isInitCompleted.set(false);
    this.subActiveTab.set(handed.defaultTab ?? Event.FORM_DETAILS_TAB);
    globalState.isLoadingScreen = true;
    try {
      if (handed.event?.id) await this.openEvent(handed.event);
      else await this.openNew(handed);
      this.isInitCompleted.set(true);
      void this.loadClients();
    } catch (error) {
      if (!(error instanceof AlreadyTold)) throw error;
    } finally {
      this.isFailed.set(!this.isInitCompleted());
      globalState.isLoadingScreen = false;
    }
  }

  private async openEvent(handed: Event): Promise<void> {
    const reply = await this.eventService.getById(handed.id);
    const verdict = judge(reply, 'answer');
    if (verdict.is === 'refused') this.toast.danger(verdict.error || AppConstants.CLIENT_ERROR_MESSAGE);
    const record = reply?.data ?? handed;
    const event = savedEvent(record);
    event.hide_booking_prices = this.business.isBookingPriceHidden();
    this.references.set(await this.source.load(event));
    this.coreEvent.set(record);
    this.mainActiveTab.set(event.is_class ? CLASSS_TAB : SESSION_TAB);
    this.event.set(event);
    if (event.is_class) void this.loaders.getBookingRestrictions(event);
  }

  /** A session, a class and a window: the tabs lead from one to the other. */
  private async openNew({
    event: handed,
    timeslot,
    clientId,
    sessionApproved,
    ...handedDate
  }: HandOver): Promise<void> {
    const { date = new Date(), isHourSegment = false } = handedDate;
    const isClass = !!handed?.is_class && !sessionApproved;
    const references = await this.source.load(eventForm());
    const event = newEvent({
      ...{ date, isClass, isHourSegment },
      ...references,
      clients: clientId ? [clientId] : [],
      request: sessionApproved,
      user: this.storage.getUser(),
      editor: this.source.editor(),
      filter: this.state.calendarState.trainerIds,
    });
    event.hide_booking_prices = this.business.isBookingPriceHidden();
    this.references.set(references);
    this.event.set(event);
    this.mainActiveTab.set(timeslot?.id ? AVAILABILITY_TAB : isClass ? CLASSS_TAB : SESSION_TAB);
    await this.availability.open(timeslot, event.date, await this.source.windowTrainers());
    // A window that could not be read must not be saved over.
    if (!this.availability.isReady()) throw new AlreadyTold(0);
    if (timeslot?.id) return;
    if (isClass) void this.loaders.getBookingRestrictions(event);
    if (!event.clientSelected.length) void this.readNotifyDefaults(event);
  }

  /** The form does not wait for the clients, who can be thousands. */
  protected readonly loadClients = async (): Promise<readonly Client[]> => {
    const clients = await this.source.clientsOf(this.event());
    this.clients.set(clients);
    return clients;
  };

  private async readNotifyDefaults(event: EventForm): Promise<void> {
    const { email, sms } = await this.notifyClientsService.getNotifyClients();
    event.fill({ notify_clients: email, notify_clients_sms: sms });
    // Who was chosen meanwhile is ticked as the switches are now.
    event.notifyInfo = notifyList(event, this.clients());
  }

  private listNotified(event: EventForm, clients: readonly Client[]): void {
    for (const form of [event, event.saved]) form.notifyInfo = notifyList(form, clients, form.notifyInfo);
  }

  protected onMainTabChange(tab: string): void {
    this.mainActiveTab.set(tab);
    this.errorFields.set(new Set());
    if (tab !== AVAILABILITY_TAB) this.turnInto(tab === CLASSS_TAB);
    this.scrollUp();
  }

  /** What holds for one kind of event does not for the other: these fields begin anew. */
  private turnInto(isClass: boolean): void {
    const event = this.event();
    if (event.is_class === isClass) return;
    event.is_class = isClass;
    const [none] = this.templates();
    const user = this.storage.getUser();
    Object.assign(event, none && templateFields(none, isClass, this.references()), {
      durationM: defaultMinutes(user, isClass),
      cost: Number(user.default_cost) || 0,
    });
    if (isClass) void this.loaders.getBookingRestrictions(event);
  }

  protected onSubTabChange(tab: string): void {
    this.subActiveTab.set(tab);
    this.scrollUp();
  }

  private scrollUp(): void {
    void this.content()?.scrollToTop(500);
  }

  protected onPlusFabClick(): void {
    if (this.subActiveTab() === Event.FORM_WORKOUT_TAB) void this.workouts()?.openWorkout();
    else void this.waitingList()?.openClient();
  }

  protected async onSave(saveFuture = false): Promise<void> {
    // A number that is being typed counts when its field is left, which a tap on a button may not do.
    (document.activeElement as HTMLElement | null)?.blur();
    const saved = await this.saving.save(this.event(), this.clients(), saveFuture);
    if (!saved) return;
    this.coreEvent.set(saved);
    this.leave();
  }

  protected async onSaveAvailability(saveFuture = false): Promise<void> {
    if (await this.availability.save(saveFuture)) this.leave();
  }

  protected async onDeleteAvailability(): Promise<void> {
    if (await this.availability.remove()) this.leave();
  }

  protected async onCancel(isCancel: boolean): Promise<void> {
    if (await this.eventService.openCancelConfirm(this.coreEvent(), isCancel)) this.leave();
  }

  protected async onDelete(): Promise<void> {
    if (await this.eventService.openDeleteConfirm(this.coreEvent())) this.leave();
  }

  private leave(): void {
    this.isDone.set(true);
    this.onPreBack();
  }

  protected onPreBack(): void {
    void this.navigation.navigateBack(this.origin());
  }

  /** Asked by the router, so that the browser's back button asks too. */
  async canLeave(): Promise<boolean> {
    const isBackButton = this.router.currentNavigation()?.trigger === 'popstate';
    if (!this.isDone() && this.isChanged()) {
      const isSaved = await this.alert.confirm({ message: 'Would you like to save the changes?' });
      if (isSaved) void this.saveBeforeLeaving(isBackButton);
      if (isSaved !== false) return false;
    }
    this.navParams.state = this.origin().includes('event-reconcile') ? { event: this.coreEvent() } : null;
    return true;
  }

  private async saveBeforeLeaving(isBackButton: boolean): Promise<void> {
    // The page stays for now, and the router takes the step back that the button made in the history. A save that is
    // done before would leave the page into the middle of that.
    if (isBackButton) await firstValueFrom(race(fromEvent(window, 'popstate'), timer(1000)));
    if (this.isWindow()) await this.onSaveAvailability();
    else await this.onSave(this.event().isEditRecurringSchedule);
  }

  private isChanged(): boolean {
    if (!this.isInitCompleted()) return false;
    const event = this.event();
    if (event.id) return !this.isHeld() && !event.disabled_edition && isEventChanges(event);
    return !!this.availability.timeslot().id && this.availability.isChanged();
  }
}

export const EventPageModule: Routes = [{ path: '', component: EventPage, canDeactivate: [canLeave] }];
