import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { EventService, ReconcileData } from '#calendar/data/event.service';
import { injectAttendees } from '#calendar/widgets/attendees';
import { isSameId } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Text } from '#core/format/markup';
import { injectRun, Step } from '#core/feedback/run';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { DateTime, DateTimePipe } from '#core/ui/display/date-time.pipe';
import { PricePipe } from '#core/ui/display/price.pipe';
import { Event } from '#core/models/calendar/event';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { ApiActionResult, content, orEmpty } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { ItemState } from '#core/state/item-state';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Hint } from '#core/ui/display/hint.directive';
import { Loaded } from '#core/ui/lists/loaded';
import { TextDirective } from '#core/ui/form/text.directive';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { ListRow } from '#core/ui/display/list-row';
import { Badge } from '#core/ui/display/badge';
import { isEventListRoute } from '#core/format/route-kinds';
import { EventHead } from '../event-head.widget';
import { injectReadEvent } from '../read-event';
import { EventReconcileClientComponent } from './reconcile-client.dialog';
import { EventReconcileFinishComponent } from './reconcile-finish.dialog';
import { isShortOfCredit, ReconcileParams } from './reconcile-form';
import { ReconcileRow, ReconcileView, shapeReconcile, Viewer } from './reconcile-shape';
import { restrictionText, unreconcileQuestion, withoutPrices } from './reconcile-texts';

type Reconciling = ReconcileView & { readonly restriction: string | undefined };

/** What the row of the event says about it. */
export interface RowDisplay {
  readonly title?: Text;
  readonly photo?: string;
  readonly first?: string;
  readonly last?: string;
}

/** Settles an event that has taken place, client by client, and then as a whole. */
@Component({
  selector: 'app-reconcile',
  imports: [
    Badge,
    Card,
    DateTimePipe,
    EventHead,
    Face,
    Frame,
    Hint,
    IonButton,
    IonIcon,
    ListRow,
    Loaded,
    PricePipe,
    ServerPipe,
    TextDirective,
  ],
  templateUrl: './reconcile.page.html',
  styleUrl: './reconcile.page.scss',
})
export class EventReconcilePage extends RouteEnterPage {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly chooseAttendees = injectAttendees();
  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly price = new PricePipe();
  private readonly readEvent = injectReadEvent();
  private readonly run = injectRun();
  private readonly state = inject(StateService);

  protected readonly DATE_TIME_PATTERN = DATE_TIME_PATTERN;
  protected readonly DateTime = DateTime;
  protected readonly NOTES = [
    { field: 'client', label: 'Client notes', badge: 'Visible to client' },
    { field: 'private', label: 'Private notes', badge: 'Hidden' },
  ] as const;

  private readonly handed = injectHandOver('/event-reconcile');
  protected readonly event = signal(this.handed.event);
  protected readonly eventDisplay = signal<RowDisplay>(this.handed.eventDisplay ?? {});
  protected readonly kind = computed(() => (this.event().is_class ? 'class' : 'session'));
  protected readonly hideBookingPrices = this.business.isBookingPriceHidden();

  protected readonly data = live(new ItemState<Reconciling>());
  protected readonly notes = live(notesOf(this.event()));
  protected readonly isShowNotes = signal(false);
  protected readonly openNote = signal('');

  ngOnEnter(): void {
    const { previousRoute = '' } = this.state;
    if (isEventListRoute(previousRoute)) this.state.mainPreviousRoute = previousRoute;
    // The editor hands back the event as it was saved.
    this.take(this.navParams.read('/event-reconcile').event ?? this.event());
    if (this.data.isInit) this.startAgain();
  }

  protected readonly load = async (): Promise<Reconciling> => {
    const { id } = this.event();
    const [data, restrictions] = await Promise.all([
      this.eventService.getReconcileData(id),
      this.eventService.getBookingRestrictions({ event_id: id }),
      this.renew(),
    ]);
    return {
      ...shapeReconcile(dataOf(data), this.viewer()),
      restriction: restrictionText(dataOf(orEmpty(restrictions))),
    };
  };

  private async renew(): Promise<void> {
    const current = await this.readEvent(this.event().id);
    if (!current) return;
    this.take(current.event);
    if (current.display) this.eventDisplay.set(current.display);
  }

  /** Notes that were typed here stay, whatever has changed in the event's editor or elsewhere. */
  private take(event: Event): void {
    const [former, current] = [notesOf(this.event()), notesOf(event)];
    this.event.set(event);
    for (const { field } of this.NOTES) {
      if (this.notes[field] === former[field]) this.notes[field] = current[field];
    }
  }

  protected readonly goBack = () => this.navigation.navigateBack(this.state.mainPreviousRoute || '/tabs/dashboard');

  protected edit(): void {
    void this.navParams.open('/event', { event: new Event(this.event()) });
  }

  protected async chooseClients(): Promise<void> {
    if (await mayHaveChanged(this.chooseAttendees(this.event()))) this.startAgain();
  }

  protected toggleNote(field: string, box: HTMLTextAreaElement): void {
    if (this.openNote() !== field) return box.focus();
    this.openNote.set('');
    box.blur();
  }

  // One client

  protected async onClientClick(client: ReconcileRow): Promise<void> {
    if (client.is_reconciled) return this.unreconcile(client);
    await this.dialogs.open(EventReconcileClientComponent, {
      client,
      reconcile: this.data.setting,
      isClass: this.event().is_class,
      isCancelled: this.event().cancelled,
      hideBookingPrices: this.hideBookingPrices,
      reload: () => this.refreshClient(client),
      save: (params: ReconcileParams) => this.reconcile(client, params),
    });
  }

  private async reconcile(client: ReconcileRow, params: ReconcileParams): Promise<boolean> {
    // The private note is sent with each client, and a colleague may have changed it.
    const renew = async () => {
      await this.renew();
      return { result: true } as const;
    };
    if (!(await this.run({ send: renew, done: null }))) return false;
    const { id, reconcile_private_notes } = this.event();
    return this.settle(client, {
      once: ['reconcile', `${id} ${client.client_id}`],
      send: () =>
        this.eventService.reconcileClient({ ...params, ...(reconcile_private_notes && { reconcile_private_notes }) }),
      refused: (error) => error || 'Unable to reconcile event client, please save screenshot and conact support',
    });
  }

  private async unreconcile(client: ReconcileRow): Promise<void> {
    // The question names the charge, which a colleague may have changed or taken back.
    const data = await this.run.load(() => this.readClient(client), content);
    const current = data && this.takeClient(client, data);
    if (!current?.is_reconciled) return;
    const isSure = await this.alert.confirm(unreconcileQuestion(current, this.kind(), this.hideBookingPrices));
    const send = () => this.eventService.unreconcileClient(current.event_client_id ?? '');
    if (isSure) await this.settle(client, { send });
  }

  /**
   * Changes one client. Afterwards its row shows what the service holds, whatever came of the request: one without an
   * answer may have done its work. Resolves with whether the client is reconciled.
   */
  private async settle(
    client: ReconcileRow,
    step: Pick<Step<ApiActionResult>, 'send'> & Partial<Step<ApiActionResult>>,
  ): Promise<boolean> {
    const isDone = !!(await this.run({
      ...step,
      expect: 'success',
      done: null,
      changes: ['money', 'holdings'],
      then: async () => void (await this.refreshClient(client)),
    }));
    return isDone || !!(await this.refreshClient(client))?.is_reconciled;
  }

  /** Its failure does not replace what the step before it has told; all rows load again then. */
  private async refreshClient(client: ReconcileRow): Promise<ReconcileRow | undefined> {
    const silently = { done: null, refused: null, lost: null };
    const answer = await this.run({ send: () => this.readClient(client), expect: content, ...silently });
    return this.takeClient(client, answer?.data);
  }

  private readonly readClient = ({ client_id }: ReconcileRow) =>
    this.eventService.getReconcileData(this.event().id, client_id);

  private takeClient({ client_id }: ReconcileRow, data: ReconcileData | undefined): ReconcileRow | undefined {
    const isTheirs = (row: ReconcileRow) => isSameId(row.client_id, client_id);
    const fresh = data && shapeReconcile(data, this.viewer()).clients.find(isTheirs);
    const { setting } = this.data;
    if (!fresh) return void this.data.markStale();
    this.data.setting = { ...setting, clients: setting.clients.map((row) => (isTheirs(row) ? fresh : row)) };
    return fresh;
  }

  // The whole event

  protected async onFinish(): Promise<void> {
    const { clients } = this.data.setting;
    if (clients.some((client) => client.not_enough_credits_strict)) {
      const message = "There are items above that can't be reconciled, you must address them first";
      return this.alert.info(message, 'Unable to reconcile');
    }
    if (clients.some((client) => !client.is_reconciled) && !(await this.isRestAccepted())) return;

    const known = notesOf(this.event());
    const isChanged = this.NOTES.some(({ field }) => this.notes[field] !== known[field]);
    const isSaved =
      isChanged &&
      (await this.alert.confirm({
        header: 'Save notes',
        message: "Would you like to save the notes you've already typed before closing?",
        yes: 'Yes, save notes',
        no: 'No, close',
      }));
    if (isSaved === undefined || (isSaved && !(await this.saveNotes()))) return;

    const event = this.event();
    await this.run({
      send: () => this.eventService.finishReconcile(event.id),
      expect: 'success',
      done: event.is_class ? 'Class has been reconciled' : 'Session has been reconciled',
      refused: (error) => error || 'Unable to reconcile event, please save screenshot and conact support',
      changes: ['events', 'money'],
      next: this.goBack,
    });
  }

  /** Tells what finishing means for the clients who are left. */
  private async isRestAccepted(): Promise<boolean> {
    let finishData = (await this.run.load(() => this.eventService.getFinishReconcileData(this.event().id)))
      ?.finish_data;
    if (!finishData) return false;
    const isStaff = !!this.state.globalState.user.trainer_id;
    const isBlocked =
      isStaff &&
      this.data.setting.clients.some(
        (client) => !client.use_package && !client.use_membership && isShortOfCredit(client),
      );
    if (this.hideBookingPrices) {
      finishData = { ...finishData, clients_titles: withoutPrices(finishData.clients_titles) };
    }
    return !!(await this.dialogs.open(EventReconcileFinishComponent, { finishData, isBlocked }));
  }

  private async saveNotes(): Promise<boolean> {
    return !!(await this.run({
      send: async () => {
        // Both are sent, and a colleague may have changed the other one.
        await this.renew();
        return this.eventService.saveReconciledNotes(this.event().id, this.notes.client, this.notes.private);
      },
      done: null,
      then: () => {
        const { client: notes, private: reconcile_private_notes } = this.notes;
        this.event.update((event) => Object.assign(new Event(event), { notes, reconcile_private_notes }));
      },
    }));
  }

  private startAgain(): void {
    this.data.isInit = false;
    this.data.markStale();
  }

  private viewer(): Viewer {
    return {
      isClass: this.event().is_class,
      isCancelled: this.event().cancelled,
      hideBookingPrices: this.hideBookingPrices,
      price: (amount) => this.price.transform(amount),
    };
  }
}

const notesOf = ({ notes, reconcile_private_notes }: Event) => ({
  client: notes ?? '',
  private: reconcile_private_notes ?? '',
});

export const EventReconcilePageModule: Routes = [{ path: '', component: EventReconcilePage }];
