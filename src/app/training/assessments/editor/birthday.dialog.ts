import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientRecord } from '#clients/data/client-record';
import { ClientService } from '#core/data/client.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { FUTURE_BIRTHDAY_MESSAGE, isFutureBirthday, isYearUnknown, splitBirthday } from '#core/format/birthday';
import { Client } from '#core/models/clients/client';
import { injectDraft } from '#core/feedback/draft';
import { StorageService } from '#core/storage/storage.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { Popup } from '#core/ui/layout/popup';
import { OwnUserService } from '#session/data/own-user.service';
import { AssessmentService } from '../assessment.service';

const CHANGED = "Client's info has been changed!";

const hasYear = (client: ClientRecord) => !isYearUnknown(client, client.shownBirthday, client.birthday);

/** The birthday belongs to the client, so it is saved at once. Closes with true then. */
@Component({
  selector: 'app-edit-client-info-modal',
  imports: [DateControlComponent, Field, IonButton, Popup],
  template: `
    @let form = draft.record();
    <app-popup title="Edit client info">
      <app-field label="Birthday" [isWrong]="marks.wrong().has('birthday')">
        <app-date-control controlId="client-birthday" [(model)]="form.birthday" />
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class EditClientInfoModalComponent {
  readonly client = input.required<Client>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly assessmentService = inject(AssessmentService);
  private readonly clientService = inject(ClientService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly ownUser = inject(OwnUserService);

  protected readonly draft = injectDraft({
    first: () => new ClientRecord(this.client()),
    load: async () => new ClientRecord(await this.clientService.read(this.client())),
  });
  protected readonly marks = injectMarks<ClientRecord>([
    { field: 'birthday', isBroken: ({ birthday }) => !birthday, message: 'Please enter a birthday' },
    {
      field: 'birthday',
      isBroken: (client) => hasYear(client) && isFutureBirthday(client.birthday),
      message: FUTURE_BIRTHDAY_MESSAGE,
    },
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    if (this.isClientApp) this.saveOwn();
    else this.saveClient();
  }

  private saveOwn(): void {
    const dayOf = (client: ClientRecord) => (hasYear(client) ? client.birthday : `0000${client.birthday.slice(4)}`);
    void this.draft.save({
      send: (client) => this.assessmentService.setClientBirthDay(dayOf(client)),
      done: CHANGED,
      then: () => this.ownUser.saved({ birthday: dayOf(this.draft.record()) }),
      next: () => this.dialog.close(true),
    });
  }

  private saveClient(): void {
    void this.draft.save({
      send: (client) => {
        const { id: cid, gender, email } = client;
        const parts = { ...splitBirthday(client.birthday), ...(!hasYear(client) && { birthday_year: null }) };
        return this.clientService.save({ cid, ...parts, gender, email });
      },
      expect: ({ new_client }) => new_client,
      done: CHANGED,
      refused: (error) => error || 'Unable to edit client',
      then: ({ new_client }) => this.clientService.updateInStorage(new Client(new_client)),
      next: () => this.dialog.close(true),
    });
  }
}
