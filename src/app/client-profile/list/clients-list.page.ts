import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientFamilyService, FamilyMember } from '#clients/data/client-family.service';
import { ClientsByGroupComponent } from '#clients/widgets/clients-by-group.dialog';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { VaccineService } from '#core/data/vaccine.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { LoadPage } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { clientFilter } from './client-filter';
import { ClientRow } from './client-row.widget';

/** The clients of the business by their status, searched and filtered on the device. */
@Component({
  selector: 'app-clients-list',
  imports: [ClientRow, Frame, IonButton, IonIcon, List, Pane, Row, Search, Tabbed],
  templateUrl: './clients-list.page.html',
})
export class ClientsListPage {
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly familyService = inject(ClientFamilyService);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();
  private readonly vaccineService = inject(VaccineService);

  protected readonly clients = inject(StateService).clientsState.management;
  protected readonly selectedGroupIds = signal<readonly string[]>([]);
  private readonly isSearching = computed(() => !!this.clients.searchStr);
  protected readonly tabs = computed(() =>
    Client.STATUS_ARRAY.map((tab) => ({
      ...tab,
      show: clientFilter(tab.key, this.selectedGroupIds(), this.isSearching()),
    })),
  );
  protected readonly textsOf = ({ full_name, email }: Client) => [full_name, email];
  /** A reused row would show the previous client's photo until the next one has loaded. */
  protected readonly trackBy = ({ id, photo_filename_webpath }: Client, place: number) =>
    photo_filename_webpath ? `client ${id}` : place;

  protected readonly familyIdActive = signal('');
  /** Emptied whenever another family is unfolded. */
  private readonly family = linkedSignal({
    source: this.familyIdActive,
    computation: (): readonly FamilyMember[] => [],
  });
  /** Taken from the list, which holds only the clients that this trainer may see. */
  protected readonly familyMembers = computed(() =>
    this.clients.items.filter(({ id }) => id !== this.familyIdActive() && findById(this.family(), id)),
  );

  protected readonly getClients: LoadPage<Client> = ({ isForced }) => {
    // The rows do not wait for their badges.
    void this.vaccineService.isEnabled().then((isOn) => (this.clients.enableVaccineVerified = isOn));
    return this.clientService.getList(isForced);
  };

  constructor() {
    this.clients.activeTab = injectHandOver('/clients-list')?.status ?? Client.ACTIVE_STATUS;
  }

  protected async onOpenClientsGroup(): Promise<void> {
    const choice = await this.dialogs.open(ClientsByGroupComponent, { selectedGroupIds: this.selectedGroupIds() });
    if (choice) this.selectedGroupIds.set(choice.selectedGroupIds);
  }

  protected onFamilyClick({ id }: Client): void {
    this.familyIdActive.update((unfolded) => (unfolded === id ? '' : id));
    if (!this.familyIdActive()) return;
    void this.run({
      send: () => this.familyService.getFamilyAccounts(id),
      done: null,
      next: (accounts) => id === this.familyIdActive() && this.family.set(accounts),
    });
  }

  protected gotoClientMenu(client: Client): void {
    this.clientService.refreshCurrentClientManage(client);
    void this.navParams.open('/clients-setting');
  }

  protected onAdd(): void {
    void this.navParams.open('/clients-details', { client: new Client() });
  }
}

export const ClientsListPageModule: Routes = [{ path: '', component: ClientsListPage }];
