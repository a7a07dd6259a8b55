/*
 * Runs the editor for one event or one availability window. Entering reads what the previous page
 * handed over; `open` loads it and publishes the event through the `opened` signal, from which the
 * form, the tabs and most of the head are derived. The clients load beside that, and a save waits
 * for them only if it has to notify somebody. Saving and deleting mark the page as done before it
 * goes back; otherwise `canLeave` asks about unsaved edits.
 */
import { Component, computed, effect, inject, linkedSignal, signal, untracked, viewChild } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { format } from 'date-fns';
import { EventService } from '#calendar/data/event.service';
import type { LoadClients } from '#clients/widgets/client-picker.widget';
import { AlertService } from '#core/feedback/alert.service';
import { ClockService } from '#core/data/clock.service';
import { LoaderService } from '#core/feedback/loader.service';
import { businessNow } from '#core/format/business-time';
import { DAY_PATTERN } from '#core/format/dates';
import { DateTime, DateTimePipe } from '#core/ui/display/date-time.pipe';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { canLeave, CanLeave } from '#core/page/can-leave';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { Unanswered } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { Face } from '#core/ui/layout/face';
import { Hint } from '#core/ui/display/hint.directive';
import { injectReveal } from '#core/ui/layout/reveal';
import { EventDetailsComponent } from './event-details.widget';
import { injectEventLoaders } from './event-loaders';
import { isEventChanges } from './event-payload';
import { firstStart } from './event-start';
import { AVAILABILITY_TAB, CLASSS_TAB, MAIN_TABS, SESSION_TAB, subTabsOf } from './event-tabs';
import { followList } from './follow-clients';
import { eventHead, windowHead } from './head-lines';
import { EditorHandOver, injectOpening, nothingOpened, Opened } from './opening';
import { injectSaveEvent } from './save-event';
import { EventAvailabilityComponent } from './tabs/availability.widget';
import { EventNotesComponent } from '#calendar/widgets/event-notes.widget';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Frame } from '#core/ui/layout/frame';
import { EventWaitingListComponent } from './tabs/waiting-list.widget';
import { injectWindowEditor } from './tabs/window-editor';
import { EventWorkoutComponent } from './tabs/workout.widget';

/** Where a trainer makes and changes sessions, classes and availability windows. */
@Component({
  selector: 'app-event',
  imports: [
    EventAvailabilityComponent,
    EventDetailsComponent,
    EventNotesComponent,
    EventWaitingListComponent,
    EventWorkoutComponent,
    Face,
    Frame,
    Hint,
    IonButton,
    IonIcon,
    TabStrip,
  ],
  providers: [DateTimePipe],
  templateUrl: './event.page.html',
})
export class EventPage extends RouteEnterPage implements CanLeave {
  private readonly alert = inject(AlertService);
  private readonly clock = inject(ClockService);
  private readonly dateTime = inject(DateTimePipe);
  private readonly eventService = inject(EventService);
  private readonly loaders = injectEventLoaders();
  private readonly loader = inject(LoaderService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly opening = injectOpening();
  private readonly reveal = injectReveal();
  private readonly router = inject(Router);
  private readonly saving = injectSaveEvent();
  private readonly state = inject(StateService);

  protected readonly NO_PERMISSION = 'No permission to change';
  protected readonly MAIN_TABS = MAIN_TABS;
  protected readonly Event = Event;

  /**
   * These are undefined while their part of the template is not rendered, hence the optional calls
   * on them.
   */
  private readonly frame = viewChild(Frame);
  private readonly waitingList = viewChild(EventWaitingListComponent);
  private readonly workouts = viewChild(EventWorkoutComponent);

  /**
   * Form, references and record are replaced in one step, so a form does not meet the references
   * of another event.
   */
  private readonly opened = signal(nothingOpened());
  protected readonly event = computed(() => this.opened().event);
  protected readonly references = computed(() => this.opened().references);
  protected readonly clients = signal<readonly Client[]>([]);
  protected readonly availability = injectWindowEditor();
  protected readonly errorFields = this.saving.errorFields;
  /**
   * Goes back to false when an opening starts and turns true once all of it has succeeded. The
   * foot and the question about unsaved changes depend on it.
   */
  protected readonly isInitCompleted = signal(false);
  protected readonly isFailed = signal(false);
  protected readonly mainActiveTab = signal<string>(SESSION_TAB);
  protected readonly subActiveTab = signal<string>(Event.FORM_DETAILS_TAB);
  /**
   * `canLeave` compares this object by identity with the navigation state, so it has to be kept as
   * it was received, not copied.
   */
  private readonly handed = signal(injectHandOver('/event'));
  /** Where the page was opened from, and where it leads back to. */
  private readonly origin = signal('/tabs/dashboard');
  private readonly isReconciling = computed(() => this.origin().includes('event-reconcile'));
  /** The event as the service has it, for the pages and flows that go on with it. */
  private readonly coreEvent = linkedSignal(() => this.opened().record);
  /** The first load of the clients, or the latest try. */
  private readonly arriving = signal<Promise<unknown>>(Promise.resolve());
  /** Saved or removed, so leaving the page asks no question. */
  private readonly isDone = signal(false);

  protected readonly isWindow = computed(() => this.mainActiveTab() === AVAILABILITY_TAB);
  /**
   * Both ids count, because a new event and a new window are prepared together.
   */
  protected readonly isNew = computed(() => !this.event().id && !this.availability.timeslot().id);
  protected readonly isLocked = computed(() => !!this.event().prevent_editing_past_reconciled_bookings);
  private readonly head = computed(() => {
    // There is no head before the opening is complete, except for an event whose id is already
    // known.
    if (!this.isInitCompleted() && !this.event().id) return undefined;
    return this.isWindow() ? windowHead(this.availability.timeslot()) : eventHead(this.event());
  });
  protected readonly title = computed(() => {
    const date = this.head()?.date;
    return date ? this.dateTime.transform(date, DateTime.EVENT_DATE) : this.kind();
  });
  /**
   * The title shows the date once there is one, so the kind of a saved item moves here, in front
   * of time and length. For a new item the kind is left out, and missing parts leave no separator
   * behind.
   */
  protected readonly subTitle = computed(() => {
    const { date, time, length } = this.head() ?? {};
    return [date && !this.isNew() && this.kind(), time, length].filter(Boolean).join(' · ');
  });
  private readonly kind = computed(() => (this.isWindow() ? 'Set Availability' : this.event().modeUC));
  /**
   * A locked event keeps its foot even where editing is disabled, since it still offers a save.
   */
  protected readonly hasFoot = computed(
    () => this.isInitCompleted() && (this.isLocked() || !this.event().id || !this.event().disabled_edition),
  );
  /**
   * The order matters: the window tab comes before the state of the event, and the lock before the
   * check for a recurring schedule. A saved event whose recurring schedule is edited gets no
   * single action here.
   */
  protected readonly action = computed(() => {
    const { id, is_class, isEditRecurringSchedule } = this.event();
    if (!this.hasFoot()) return undefined;
    if (this.isWindow()) return this.availability.timeslot().id ? 'Save' : 'Set availability';
    if (this.isLocked()) return 'Save';
    if (!id) return is_class ? 'Book class' : 'Book session';
    return isEditRecurringSchedule ? undefined : 'Save';
  });
  protected readonly goBack = () => this.onPreBack();
  protected readonly subTabs = computed(() => subTabsOf(this.event()));
  protected readonly isShowPlusFab = computed(() => {
    if (this.isLocked() || this.isWindow()) return false;
    const tab = this.subActiveTab();
    return (
      tab === Event.FORM_WAITING_LIST_TAB || (tab === Event.FORM_WORKOUT_TAB && !!this.event().workouts.items.length)
    );
  });
  /** Of the tab that shows: what the add button adds starts from who, or which plans, are there already. */
  protected readonly isListCurrent = computed(() => {
    // The waiting list tab depends on two lists, and one stale list is enough to make it count as
    // not current.
    const { workouts, waitingList, waitingListFailed } = this.event();
    const lists = this.subActiveTab() === Event.FORM_WORKOUT_TAB ? [workouts] : [waitingList, waitingListFailed];
    return lists.every(({ isCurrent }) => isCurrent);
  });

  constructor() {
    super();
    // What is new may be left open overnight.
    effect(() => {
      // Reading the day out here is what makes the effect run again when it changes. The rest is
      // untracked, so that typing in the form or a new hand-over does not reset the start.
      this.clock.today();
      untracked(() => {
        const handed = this.handed();
        const start = firstStart({ ...handed, request: handed.sessionApproved });
        // An id marks what is already saved, and that keeps its own date and time.
        if (!this.event().id) this.event().fill(start);
        if (!this.availability.timeslot().id) this.availability.moveTo(start.date);
      });
    });
  }

  ngOnEnter(): void {
    // Has to be set before `open`, which takes what it loads from here.
    this.handed.set(this.navParams.read('/event'));
    this.origin.set(this.state.previousRoute ?? '/tabs/dashboard');
    void this.open();
  }

  protected async open(): Promise<void> {
    const handed = this.handed();
    this.isDone.set(false);
    this.isFailed.set(false);
    this.isInitCompleted.set(false);
    this.subActiveTab.set(handed.defaultTab ?? Event.FORM_DETAILS_TAB);
    // Takes the former opening away before the load begins, so that its form cannot be edited or
    // saved meanwhile.
    this.opened.set(nothingOpened(handed.event));
    try {
      await this.loader.hold(async () => {
        // A window with an id wins over an event with an id; anything else starts something new.
        if (handed.timeslot?.id) await this.openWindow(handed);
        else if (handed.event?.id) this.start(await this.opening.openEvent(handed.event));
        else await this.openNew(handed);
      });
      this.isInitCompleted.set(true);
    } catch (error) {
      // A missing answer ends as the failed state and goes no further. Other errors are thrown on,
      // and `finally` marks the page as failed for them too.
      if (!(error instanceof Unanswered)) throw error;
    } finally {
      this.isFailed.set(!this.isInitCompleted());
    }
  }

  private async openWindow({ timeslot, date = businessNow() }: EditorHandOver): Promise<void> {
    this.mainActiveTab.set(AVAILABILITY_TAB);
    await this.availability.open(timeslot, format(date, DAY_PATTERN), await this.opening.windowTrainers());
    // What could not be read must not be saved over.
    if (!this.availability.isReady()) throw new Unanswered(0);
  }

  /** Prepares both an event and an availability window, since the tabs switch between them. */
  private async openNew(handed: EditorHandOver): Promise<void> {
    const opened = await this.opening.openNew(handed);
    // The window has to be opened before `start`, because it switches to the availability tab and
    // `start` then sets the tab of the event's kind. If the window fails, the new event is not
    // published either.
    await this.openWindow(handed);
    this.start(opened);
  }

  private start(opened: Opened): void {
    this.opened.set(opened);
    this.mainActiveTab.set(opened.event.is_class ? CLASSS_TAB : SESSION_TAB);
    // Not awaited, so the form of a class can be used before its restrictions arrive.
    if (opened.event.is_class) void this.loaders.getBookingRestrictions(opened.event);
    // The form does not wait for the clients, who can be thousands. After a failure the next use asks again, and reports it.
    this.askForClients().catch(() => undefined);
  }

  /** The pickers load through the page, so that it knows a client who was added there. */
  protected readonly loadClients: LoadClients = async (isForced) => {
    const clients = await this.opening.clientsOf(this.event(), isForced);
    this.clients.set(clients);
    return clients;
  };

  /**
   * Keeps the promise and not just its result, so that `knownClients` can wait for a load that is
   * under way, or start another after a failure.
   */
  private askForClients(): Promise<unknown> {
    const clients = this.loadClients(false);
    this.arriving.set(clients);
    return clients;
  }

  /** Waits for the clients: until then nobody knows whom to notify of the event. */
  protected readonly knownClients = async (): Promise<readonly Client[] | undefined> => {
    // After a failure this asks once more, and that try replaces `arriving`, so a later call waits
    // for the newest one.
    await this.loader.hold(() => this.arriving().catch(() => this.askForClients()));
    return this.clients();
  };

  protected onMainTabChange(tab: string): void {
    this.mainActiveTab.set(tab);
    this.saving.clearErrors();
    this.scrollUp();
    const [event, isClass] = [this.event(), tab === CLASSS_TAB];
    // Going to the availability tab leaves the kind of the event alone, so coming back to the same
    // kind converts nothing.
    if (tab === AVAILABILITY_TAB || event.is_class === isClass) return;
    this.opening.turnInto(event, isClass, this.references());
    if (isClass) void this.loaders.getBookingRestrictions(event);
  }

  protected onSubTabChange(tab: string): void {
    this.subActiveTab.set(tab);
    this.scrollUp();
  }

  private scrollUp(): void {
    this.frame()?.scrollToTop();
  }

  protected onPlusFabClick(): void {
    if (this.subActiveTab() === Event.FORM_WORKOUT_TAB) void this.workouts()?.openWorkout();
    else void this.waitingList()?.openClient();
  }

  protected async onSave(saveFuture = false): Promise<void> {
    const event = this.event();
    // The clients are needed only if somebody is chosen and at least one way of notifying is on;
    // other saves do not wait for them.
    if (event.clientSelected.length && (event.notify_clients || event.notify_clients_sms)) {
      const clients = await this.knownClients();
      if (!clients) return;
      followList(event, clients);
    }
    // Without a result the page stays open. If fields are in error, the details tab is brought up,
    // because the other tabs do not show them.
    const saved = await this.saving.save(event, this.clients(), saveFuture);
    if (saved) {
      // Set before leaving, because `canLeave` may hand this record to the reconcile page.
      this.coreEvent.set(saved);
      this.leave();
    } else if (this.errorFields().size) {
      this.subActiveTab.set(Event.FORM_DETAILS_TAB);
      this.reveal('.has-error');
    }
  }

  protected async onSaveAvailability(saveFuture = false): Promise<void> {
    if (await this.availability.save(saveFuture)) this.leave();
  }

  protected async onDeleteAvailability(): Promise<void> {
    if (await this.availability.remove()) this.leave();
  }

  protected async onCancel(cancelled: boolean): Promise<void> {
    const cancellation = this.eventService.openCancelConfirm(this.coreEvent(), cancelled);
    if (!(await mayHaveChanged(cancellation))) return;
    if (await cancellation) {
      // `fill` takes the new state in without making it an edit, so the way back asks just about
      // what the trainer changed.
      this.event().fill({ cancelled });
      // A new `Event` is made because a signal tells its readers of a new reference, not of a
      // change inside the old one.
      this.coreEvent.update((event) => Object.assign(new Event(event), { cancelled }));
    }
    // This asks about other edits.
    this.onPreBack();
  }

  protected async onDelete(): Promise<void> {
    if (!(await mayHaveChanged(this.eventService.openDeleteConfirm(this.coreEvent())))) return;
    // The reconcile page of a removed event has nothing to show.
    if (this.isReconciling()) this.origin.set(this.state.mainPreviousRoute || '/tabs/dashboard');
    this.leave();
  }

  private leave(): void {
    // Has to come before the way back, or `canLeave` would ask about changes that were just saved.
    this.isDone.set(true);
    // The user may have gone to another page without waiting for the answer.
    if (this.router.url === '/event') this.onPreBack();
  }

  protected onPreBack(): void {
    void this.navigation.navigateBack(this.origin());
  }

  /** Asked by the router, so that the browser's back button asks too. */
  async canLeave(): Promise<boolean> {
    if (!this.isDone() && this.isChanged()) {
      const isSaved = await this.alert.confirm({ message: 'Would you like to save the changes?' });
      if (isSaved)
        void (this.isWindow() ? this.onSaveAvailability() : this.onSave(this.event().isEditRecurringSchedule));
      // A yes starts the save and stays, since a successful save leaves by itself and a failed one
      // needs the form. A dialog closed without an answer stays too; a plain no lets the
      // navigation go on.
      if (isSaved !== false) return false;
    }
    // Otherwise a tapped notification has handed something over to the next page.
    if (this.isReconciling() && this.navParams.state === this.handed())
      this.navParams.hand('/event-reconcile', { event: this.coreEvent() });
    return true;
  }

  private isChanged(): boolean {
    // An opening that failed or is still under way has nothing to save.
    if (!this.isInitCompleted()) return false;
    const event = this.event();
    if (event.id) return !this.isLocked() && !event.disabled_edition && isEventChanges(event);
    // Reached without an event id: here a saved window alone can count as changed, so a new event
    // or a new window is left without a question.
    return !!this.availability.timeslot().id && this.availability.isChanged();
  }
}

export const EventPageModule: Routes = [{ path: '', component: EventPage, canDeactivate: [canLeave] }];
