import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { injectClientChanges } from '#clients/data/client-changes';
import { ClientService } from '#core/data/client.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import {
  FUTURE_BIRTHDAY_MESSAGE,
  isFutureBirthday,
  isYearUnknown,
  joinBirthday,
  splitBirthday,
} from '#core/format/birthday';
import { Client } from '#core/models/clients/client';
import { StorageService } from '#core/storage/storage.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { Popup } from '#core/ui/layout/popup';
import { OwnUserService } from '#session/data/own-user.service';
import { AssessmentService } from '../assessment.service';

const CHANGED = "Client's info has been changed!";

/** The birthday belongs to the client, so it is saved at once. Closes with the changed client. */
@Component({
  selector: 'app-edit-client-info-modal',
  imports: [DateControlComponent, Field, IonButton, Popup],
  template: `
    <app-popup title="Edit client info">
      <app-field label="Birthday" [isWrong]="marks.wrong().has('birthday')">
        <app-date-control controlId="client-birthday" [(model)]="birthday" />
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class EditClientInfoModalComponent {
  readonly client = input.required<Client>();
  readonly dialog = inject<DialogRef<Client>>(DialogRef);

  private readonly assessmentService = inject(AssessmentService);
  private readonly clientChanges = injectClientChanges();
  private readonly clientService = inject(ClientService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly ownUser = inject(OwnUserService);
  private readonly run = injectRun();

  private readonly shown = computed(() => joinBirthday(this.client()));
  protected readonly birthday = linkedSignal(this.shown);
  protected readonly marks = injectMarks<{ birthday: string }>([
    { field: 'birthday', isBroken: ({ birthday }) => !birthday, message: 'Please enter a birthday' },
    {
      field: 'birthday',
      isBroken: ({ birthday }) => this.hasYear() && isFutureBirthday(birthday),
      message: FUTURE_BIRTHDAY_MESSAGE,
    },
  ]);

  protected onSave(): void {
    if (!this.marks.check(() => ({ birthday: this.birthday() }))) return;
    if (this.isClientApp) this.saveOwn();
    else this.saveClient();
  }

  private hasYear(): boolean {
    return !isYearUnknown(this.client(), this.shown(), this.birthday());
  }

  private saveOwn(): void {
    const birthday = this.hasYear() ? this.birthday() : `0000${this.birthday().slice(4)}`;
    void this.run({
      send: () => this.assessmentService.setClientBirthDay(birthday),
      done: CHANGED,
      then: () => this.ownUser.saved({ birthday }),
      next: () => this.dialog.close(Object.assign(new Client(this.client()), splitBirthday(birthday))),
    });
  }

  private saveClient(): void {
    const { id: cid, gender, email } = this.client();
    const parts = { ...splitBirthday(this.birthday()), ...(!this.hasYear() && { birthday_year: null }) };
    void this.run({
      send: () => this.clientService.save({ cid, ...parts, gender, email }),
      expect: ({ new_client }) => new_client,
      done: CHANGED,
      refused: (error) => error || 'Unable to edit client',
      then: async ({ new_client }) => {
        const saved = new Client(new_client);
        const { birthday_year, birthday_month, birthday_day } = saved;
        // The profile's editor would send the old birthday back.
        this.clientChanges.show(saved, { birthday_year, birthday_month, birthday_day });
        await this.clientService.updateInStorage(saved);
      },
      next: ({ new_client }) => this.dialog.close(new Client(new_client)),
    });
  }
}
