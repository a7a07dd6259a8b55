import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  OnInit,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientService } from '#core/data/client.service';
import { VaccineService } from '#core/data/vaccine.service';
import { DialogService } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { Client } from '#core/models/clients/client';
import { BusinessService } from '#core/rules/business.service';
import { listState, LoadPage } from '#core/state/list-state';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Tick } from '#core/ui/form/tick';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { choiceOf, ClientsChoice, idSet, withTicks } from '../data/choice';
import { nameOf } from '../data/client-name';
import { ClientBadges } from './client-badges.widget';
import { ClientsByGroupComponent } from './clients-by-group.dialog';
import { injectNewClient } from './new-client';

/** What differs between the client pickers. */
export interface PickerKind {
  readonly title: string;
  readonly noun: 'client' | 'member';
  readonly placeholder: string;
  readonly step: number;
  readonly isMany: boolean;
  readonly hasTabs: boolean;
  readonly hasGroups: boolean;
  /** A choice of groups replaces the ticks made so far, in place of adding to them. */
  readonly isResetByGroups?: boolean;
  readonly hasAddButton: boolean;
  readonly canPull: boolean;
  /** Follows the name of a lead. */
  readonly leadNote: string;
  readonly hasNotes: boolean;
  readonly hasVaccine: boolean;
}

/** Gives the list to choose from; `isForced` after a pull and after a new client. */
export type LoadClients = (isForced: boolean) => Promise<readonly Client[]>;

/** The screen of all three client pickers. Open them through `injectPickClients`. */
@Component({
  selector: 'app-client-picker',
  imports: [
    AvatarRandomComponent,
    ClientBadges,
    Frame,
    IonButton,
    List,
    ListRow,
    PlainPipe,
    Row,
    Search,
    TabStrip,
    Tick,
  ],
  templateUrl: './client-picker.widget.html',
  styles: `
    .cancelled {
      filter: grayscale(1);
    }
  `,
})
export class ClientPicker implements OnInit {
  readonly kind = input.required<PickerKind>();
  /** What is listed until it is reloaded. Without it the picker loads the clients itself. */
  readonly clients = input<readonly Client[]>();
  readonly loadClients = input<LoadClients>();
  readonly selectedIds = input<readonly string[]>([]);
  /** Ticked at first, where that differs from `selectedIds`. */
  readonly tickedIds = input<readonly string[]>();
  readonly cancelled = input<Readonly<Record<string, boolean>>>({});
  readonly hasAllRow = input(false);
  readonly hasBack = input(true);
  readonly isReadOnly = input(false);
  /** The label of the button at the foot. */
  readonly action = input<string>();
  /** A row of a picker of one client was tapped. */
  readonly picked = output<ClientsChoice>();
  readonly confirm = output<ClientsChoice>();
  /** Left by the back arrow, with the choice as it was. */
  readonly left = output<ClientsChoice>();

  private readonly business = inject(BusinessService);
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly newClient = injectNewClient();
  private readonly vaccineService = inject(VaccineService);
  private readonly list = viewChild.required<List<Client>>(List);

  readonly slice = listState<Client>({ pageSize: 0 });
  private readonly before = computed(() => idSet(this.selectedIds()));
  readonly ticks = linkedSignal(() => idSet(this.tickedIds() ?? this.selectedIds()));
  private readonly reloaded = signal<readonly Client[] | undefined>(undefined);
  private readonly groupIds = signal<readonly string[]>([]);
  protected readonly enableVaccineVerified = signal(false);
  protected readonly status = signal<string>(Client.ACTIVE_STATUS);

  protected readonly EVERYBODY = { photo: User.DEFAULT_ALL_USERS_AVATAR };
  protected readonly STATUSES = Client.STATUS_ARRAY;
  protected readonly nameOf = nameOf;
  protected readonly personOf = personOf;
  protected readonly textsOf = (client: Client) => [nameOf(client)];
  protected readonly canAdd = computed(
    () => !this.isReadOnly() && this.business.trainerAllowed(Trainer.CLIENTS_PERMISSION),
  );
  protected readonly isListed = computed(() => {
    const tab = this.kind().hasTabs && this.status();
    return ({ status }: Client) => !tab || status === tab;
  });
  /** Ticked clients come first whenever the list is rebuilt, but ticking a row does not move it. */
  protected readonly isFirst = computed(() => {
    void [this.slice.items, this.slice.searchStr, this.status(), this.groupIds()];
    const ticks = untracked(this.ticks);
    return ({ id }: Client) => ticks.has(String(id));
  });
  protected readonly isAllTicked = computed(() =>
    this.list()
      .rows()
      .every(({ id }) => this.ticks().has(String(id))),
  );

  protected readonly load: LoadPage<Client> = async ({ isForced = false }) => {
    const given = this.reloaded() ?? this.clients();
    if (given && !isForced) return given;
    const clients = await (this.loadClients()?.(isForced) ?? this.clientService.getList(isForced));
    if (isForced) {
      this.reloaded.set(clients);
      this.slice.searchStr = '';
    }
    return clients;
  };

  protected readonly leave = () => this.left.emit(this.choice(this.before()));

  ngOnInit(): void {
    if (this.kind().hasVaccine)
      void this.vaccineService.isEnabled().then((isOn) => this.enableVaccineVerified.set(isOn));
  }

  choice(ticks = this.ticks()): ClientsChoice {
    return { ...choiceOf(this.before(), ticks), clients: this.reloaded() };
  }

  protected noteOf({ id, status }: Client): string {
    return `${status === Client.LEAD_STATUS ? this.kind().leadNote : ''} ${this.cancelled()[id] ? '(cancelled)' : ''}`.trim();
  }

  protected pick(id?: string): void {
    this.ticks.set(idSet(id && [id]));
    this.picked.emit(this.choice());
  }

  protected tick(clients: readonly Client[], isTicked: boolean): void {
    const ids = clients.map(({ id }) => id);
    this.ticks.update((ticks) => withTicks(ticks, ids, isTicked));
  }

  protected async chooseGroups(): Promise<void> {
    const choice = await this.dialogs.open(ClientsByGroupComponent, {
      selectedGroupIds: this.groupIds(),
      hideGroupStatus: false,
      showEmptyGroups: false,
    });
    if (!choice) return;
    // A group may hold clients that this picker does not offer, and that nobody could untick.
    const inGroups = idSet(choice.clientIds);
    const offered = this.slice.items.filter(({ id, disabled }) => !disabled && inGroups.has(String(id)));
    if (this.kind().isResetByGroups) this.ticks.set(this.before());
    this.tick(offered, true);
    this.groupIds.set(choice.selectedGroupIds);
    this.slice.searchStr = '';
  }

  protected async addClient(): Promise<void> {
    const id = await this.newClient();
    if (!id) return;
    this.ticks.update((ticks) => withTicks(this.kind().isMany ? ticks : new Set(), [id], true));
    await this.list().reload(true);
  }
}
