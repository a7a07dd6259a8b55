import { Component, computed, effect, inject, input, OnInit, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Room } from '#calendar/data/event.service';
import { EventRestrictBookingModalComponent } from '#calendar/widgets/event-restrict-booking.dialog';
import { ManageRoomComponent } from '#calendar/widgets/manage-room.dialog';
import type { LoadClients } from '#clients/widgets/client-picker.widget';
import { ClientSelectionComponent } from '#clients/widgets/client-selection.dialog';
import { NotifyClientsWidget } from '#clients/widgets/notify-clients.widget';
import { findById, isSameId } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { businessNow } from '#core/format/business-time';
import { parseDate } from '#core/format/dates';
import { plainText } from '#core/format/plain-text';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { Trainer } from '#core/models/account/trainer';
import { toInt, toPhotoUrl } from '#core/models/value-parsers';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Hint } from '#core/ui/display/hint.directive';
import { List } from '#core/ui/lists/list';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Row } from '#core/ui/lists/row.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { Tick } from '#core/ui/form/tick';
import { TapRow } from '#core/ui/form/tap-row';
import { ListRow } from '#core/ui/display/list-row';
import { clientDefaults } from './client-defaults';
import { detailsRules } from './details-rules';
import { EventForm, ReconciledRow } from './event-form';
import { injectEventLoaders } from './event-loaders';
import { isSubscriptionDisabled } from './event-payload';
import { templateFields } from './event-template';
import { followClients } from './follow-clients';
import { References } from './opening';
import { EventRateOverrides } from './rate-overrides.widget';
import { EventRecurringModalComponent } from './recurring.dialog';
import { EventSpecifyServiceModalComponent } from './tabs/specify-service.dialog';
import { withModes } from './trainer-rates';

/** Everything that describes one session or class. It edits the event of the page in place, and saves nothing itself. */
@Component({
  selector: 'app-event-details-component',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    EventRateOverrides,
    Field,
    Hint,
    IonIcon,
    List,
    ListRow,
    NotifyClientsWidget,
    NumberControlComponent,
    Row,
    ServerPipe,
    Switch,
    TapRow,
    TextDirective,
    Tick,
  ],
  templateUrl: './event-details.widget.html',
  styleUrl: './event-details.widget.scss',
})
export class EventDetailsComponent implements OnInit {
  readonly event = input.required<EventForm>();
  /** Empty until they have loaded. */
  readonly clients = input.required<readonly Client[]>();
  readonly loadClients = input.required<LoadClients>();
  /** The same, once they have loaded. If that fails it shows a toast, and resolves with `undefined`. */
  readonly knownClients = input.required<() => Promise<readonly Client[] | undefined>>();
  readonly references = input.required<References>();
  readonly errorFields = input.required<ReadonlySet<string>>();

  private readonly business = inject(BusinessService);
  private readonly dialogs = inject(DialogService);
  private readonly loaders = injectEventLoaders();
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  protected readonly state = inject(StateService);

  protected readonly POLICY_UNITS = Event.CANCEL_POLICY_TYPES.map(({ key }) => ({ id: key, name: key }));
  protected readonly optionsOf = optionsOf;
  protected readonly isSubscriptionDisabled = isSubscriptionDisabled;
  protected readonly rooms = signal<readonly Room[]>([]);
  protected readonly eventRosterBlocksError = signal('');
  protected readonly isAllowEditAllCalendar = this.business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION);
  protected readonly rules = computed(() => detailsRules(this.event(), this.isAllowEditAllCalendar));
  protected readonly trainerOptions = computed(() =>
    this.references().trainers.map(({ id, fullName, deactiveStr = '' }) => ({
      id,
      name: `${fullName} ${deactiveStr}`,
    })),
  );
  private readonly templates = computed(() =>
    this.event().is_class ? this.references().classTemplates : this.references().sessionTemplates,
  );
  protected readonly templateOptions = computed(() => optionsOf(this.templates()));
  protected readonly locationOptions = computed(() => optionsOf(this.references().locations));
  private readonly ownCategories = computed(() =>
    this.references().categories.filter(({ is_class }) => is_class === this.event().is_class),
  );
  protected readonly categoryOptions = computed(() => optionsOf(this.ownCategories()));
  protected readonly categoryColor = computed(() => findById(this.ownCategories(), this.event().category_id)?.color);
  /** Late cancellations stay on the list, with a place of their own that is not on offer. */
  private readonly lateCancellations = computed(() => toInt(this.event().count_cancelled_outside_allowed_time));
  protected readonly spaces = computed(() => Math.max(0, this.event().class_max_number - this.lateCancellations()));
  protected readonly attendees = computed(() =>
    this.event().event_clients.map(({ client_id: id, client_info }) => ({
      id,
      first: client_info?.first,
      last: client_info?.last,
      photo: toPhotoUrl(client_info?.photo_filename_webpath),
    })),
  );
  protected readonly loadReconciled: LoadPage<ReconciledRow> = () => this.loaders.reconciledClients(this.event());

  constructor() {
    followClients(this.event, this.clients);
    effect((onCleanup) => {
      const { date, time, trainer_id, disabled_edition } = this.event();
      const isFree = disabled_edition || trainer_id === Trainer.NO_ASSIGNED_TRAINER.id || !date;
      let isLatest = true;
      onCleanup(() => (isLatest = false));
      void (
        isFree ? Promise.resolve('') : this.loaders.rosterAndBlocksCheck(`${date} ${time || '00:00'}:00`, trainer_id)
      ).then((warning) => {
        if (isLatest && warning !== undefined) this.eventRosterBlocksError.set(warning);
      });
    });
  }

  ngOnInit(): void {
    void this.readRooms();
  }

  onTemplateChange(id: string): void {
    const template = this.templates().find((candidate) => isSameId(candidate.id, id));
    if (template) Object.assign(this.event(), templateFields(template, this.event().is_class, this.references()));
  }

  protected onClassMaxNumberChange(spaces: number): void {
    this.event().class_max_number = spaces + this.lateCancellations();
  }

  protected onPriceChange(price: number): void {
    const event = this.event();
    if (event.is_class) event.class_rate = price;
    else event.cost = price;
  }

  protected async openClientSelection(): Promise<void> {
    const event = this.event();
    const cancelled = event.event_clients.filter(({ checkin_attendance }) => checkin_attendance === 'cancelled');
    const result = await this.dialogs.open(ClientSelectionComponent, {
      loadClients: this.loadClients(),
      selectedIds: event.clientSelected,
      cancelledClients: Object.fromEntries(cancelled.map(({ client_id }) => [client_id, true])),
    });
    if (result?.isChanges) this.onClientListChange(result.selectedIds);
  }

  private onClientListChange(ids: readonly string[]): void {
    const event = this.event();
    event.clientSelected = ids;
    const client = ids.length === 1 && findById(this.clients(), ids[0]);
    if (!client) return;
    const mayChooseTrainer =
      this.isAllowEditAllCalendar && this.business.trainerAllowed(Trainer.CALENDAR_OWN_EDIT_PERMISSION);
    const ownerId = this.storage.getUser().account_owner_trainer_id;
    const choice = { trainers: this.references().trainers, mayChooseTrainer, ownerId };
    Object.assign(event, clientDefaults(client, event, choice));
  }

  protected async openSpecifyService(): Promise<void> {
    const event = this.event();
    if (!event.clientSelected.length) return this.toast.danger('Please select a client');
    if (!Object.keys(event.servicesToDeduct ?? {}).length) {
      return this.toast.danger('No packages or membership available');
    }
    const clients = await this.knownClients()();
    const chosen = clients && (await this.dialogs.open(EventSpecifyServiceModalComponent, { event, clients }));
    if (chosen) event.clientsSpecify = chosen;
  }

  protected async changeManage(): Promise<void> {
    await this.dialogs.open(ManageRoomComponent, { rooms: this.rooms() });
    await this.readRooms();
  }

  private async readRooms(): Promise<void> {
    const rooms = await this.loaders.rooms();
    if (rooms) this.rooms.set(rooms);
  }

  protected async openBookingRestrictions(): Promise<void> {
    const event = this.event();
    const restrictions = await this.dialogs.open(EventRestrictBookingModalComponent, {
      rate: event.class_rate,
      bookingOpt: event.restrict_booking_opts,
      packageIds: event.restrict_booking_package_ids,
      packages: event.bookingRestrictions?.packages,
      membershipIds: event.restrict_booking_membership_ids,
      memberships: event.bookingRestrictions?.memberships,
    });
    // From here on the template's own restrictions no longer hold.
    if (restrictions) Object.assign(event, restrictions, { isClassTemplateChanges: false });
  }

  protected onRecurringChange(isRecurring: boolean): void {
    this.event().isRecurring = isRecurring;
    if (isRecurring) void this.openRecurringSchedule();
  }

  protected async openRecurringSchedule(): Promise<void> {
    const event = this.event();
    const names = event.clientSelected.flatMap((id) => {
      const client = findById(this.clients(), id);
      return client ? plainText(`${client.first} ${client.last}`) : [];
    });
    const isPast = parseDate(`${event.date} ${event.time}`, 'yyyy-MM-dd HH:mm') < businessNow();
    const result = await this.dialogs.open(EventRecurringModalComponent, { event, warningClients: names, isPast });
    if (!result) return;
    const { isUpdate, ...schedule } = result;
    // A saved series whose schedule is not to change keeps it, whatever was tried before.
    const { repeat_type, repeatDays, repeat_on, repeat_end, repeat_unlimited, frequency } =
      event.id && !isUpdate ? event.saved : schedule;
    Object.assign(event, {
      ...{ repeat_type, repeatDays, repeat_on, repeat_end, repeat_unlimited, frequency },
      isEditRecurringSchedule: isUpdate,
    });
  }

  protected initDataRateOverrides(isOn: boolean): void {
    Object.assign(this.event(), { trainer_rate_overrides: isOn, ...(isOn && withModes(this.event())) });
  }
}
