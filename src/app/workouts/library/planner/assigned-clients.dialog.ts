/*
 * Lists the clients who hold the given plan and leads from a tapped row to that client's training
 * page. The workout carries the ids of its clients, which are joined with the client list to get
 * names and pictures. A tap fetches the client by id, hands it to the client service, closes the
 * dialog and then opens the page, in that order.
 */
import { Component, inject, input, signal } from '@angular/core';
import { ClientBadges } from '#clients/widgets/client-badges.widget';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { VaccineService } from '#core/data/vaccine.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState, LoadPage } from '#core/state/list-state';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';

/** The clients who have a plan. A tap leads to the client's training page. */
@Component({
  selector: 'app-workout-assigned-clients-modal',
  imports: [ClientBadges, Frame, List, ListRow, Row],
  template: `
    <app-frame [title]="'Assigned Clients - ' + workout().name">
      <app-list [load]="load" emptyText="No clients found">
        <app-list-row
          *appRow="let client of displayClients"
          [person]="personOf(client)"
          [title]="client.first + ' ' + client.last"
          isButton
          (open)="gotoClientMenu(client.id)"
        >
          <app-client-badges end [client]="client" [hasVaccine]="enableVaccineVerified()" />
        </app-list-row>
      </app-list>
    </app-frame>
  `,
})
export class WorkoutAssignedClientsModalComponent {
  readonly workout = input.required<Workout>();
  readonly dialog = inject(DialogRef);

  private readonly clientService = inject(ClientService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  protected readonly displayClients = listState<Client>({ pageSize: 0 });
  /**
   * Starts as false, so the badges are drawn without the vaccine state until the service has
   * answered in the constructor.
   */
  protected readonly enableVaccineVerified = signal(false);
  protected readonly personOf = personOf;

  protected readonly load: LoadPage<Client> = async ({ isForced }) => {
    const clients = await this.clientService.getList(isForced);
    // Rows follow the order of assigned_clients. An id without a matching client is dropped,
    // because flatMap flattens the empty array away: ids 3, 7 and 9 with no record for 7 give two
    // rows, though the badge in the plan list counts three. A workout without the field gives an
    // empty list.
    return (this.workout().assigned_clients ?? []).flatMap(({ id }) => findById(clients, id) ?? []);
  };

  constructor() {
    // Not awaited, so the list can load in the meantime; the signal updates the badges later.
    void inject(VaccineService)
      .isEnabled()
      .then((isEnabled) => this.enableVaccineVerified.set(isEnabled));
  }

  protected async gotoClientMenu(id: string): Promise<void> {
    const client = await this.loader.hold(() => this.clientService.getByIdAsync(id));
    // Without a client the dialog stays open and nothing is opened.
    if (!client) return;
    // Must come before the page opens, since its path carries no client id.
    this.clientService.refreshCurrentClientManage(client);
    this.dialog.close();
    await this.navParams.open('/clients-training');
  }
}
