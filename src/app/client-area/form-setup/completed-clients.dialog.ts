import { Component, inject, input } from '@angular/core';
import { ClientFormsService } from '#core/data/client-forms.service';
import { DialogService } from '#core/feedback/dialog.service';
import { ClientForm } from '#core/models/forms/client-forms';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientAnswersDialog, NamedClient } from '../submissions/client-answers.dialog';

@Component({
  selector: 'app-clients-completed-form',
  imports: [Frame, List, ListRow, Row],
  template: `
    <app-frame title="Clients who have completed this form">
      <app-list
        [load]="load"
        emptyText="The form don't have any client completed yet"
        emptyImage="assets/img/client_invoices_empty.svg"
      >
        <app-list-row
          *appRow="let client of clients"
          [person]="client"
          [title]="client.first + ' ' + client.last"
          isButton
          (open)="open(client)"
        />
      </app-list>
    </app-frame>
  `,
})
export class CompletedClientsDialog {
  readonly form = input.required<ClientForm>();

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly dialogs = inject(DialogService);

  protected readonly clients = listState<NamedClient>({ pageSize: 0 });
  protected readonly load = async () =>
    rowsOf(await this.clientFormsService.getClientsCompletedFormById(this.form().id));

  protected async open(client: NamedClient): Promise<void> {
    await this.dialogs.open(ClientAnswersDialog, { client });
    // The client's last answer to this form may have been removed in there.
    this.clients.markStale();
  }
}
