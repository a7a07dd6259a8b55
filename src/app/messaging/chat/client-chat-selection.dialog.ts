import { Component, inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { listState, LoadPage } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';

@Component({
  selector: 'app-client-chat-selection',
  imports: [Frame, List, ListRow, Row, Search],
  template: `
    <app-frame title="Clients Selection">
      <app-search below placeholder="Enter search text" [(text)]="clients.searchStr" />
      <app-list
        [load]="load"
        [textsOf]="textsOf"
        [step]="10"
        moreText="Loading more clients..."
        emptyText="No clients found"
        emptyImage="assets/img/client_workouts_empty.svg"
      >
        <app-list-row
          *appRow="let client of clients"
          isButton
          [title]="client.full_name"
          (open)="dialog.close({ selectedClient: client.id })"
        />
      </app-list>
    </app-frame>
  `,
})
export class ClientChatSelectionComponent {
  readonly dialog = inject<DialogRef<{ readonly selectedClient: string }>>(DialogRef);

  private readonly clientService = inject(ClientService);
  protected readonly clients = listState<Client>({ pageSize: 0 });
  protected readonly load: LoadPage<Client> = ({ isForced }) => this.clientService.getList(isForced);
  protected readonly textsOf = (client: Client) => [client.full_name];
}
