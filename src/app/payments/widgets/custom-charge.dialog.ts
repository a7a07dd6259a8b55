import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEmpty } from '#core/format/checks';
import { Amount, roundMoney, toCents } from '#core/format/money';
import { Client } from '#core/models/clients/client';
import { Transaction } from '#core/models/payments/transaction';
import { live } from '#core/state/live';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '../data/currency';
import { editorDay } from '../data/editor-day';
import { FinanceResult, FinancesService } from '../data/finances.service';
import { injectRemovals } from '../data/payment-steps';
import { injectRun } from '#core/feedback/run';

interface ChargeForm {
  client: Client | undefined;
  date: string;
  amount: Amount;
  description: string | undefined;
}

/** Adds, changes or deletes an amount that a client is charged by hand. */
@Component({
  selector: 'app-custom-charge-modal',
  imports: [
    Card,
    DateControlComponent,
    Field,
    Frame,
    IonButton,
    IonIcon,
    NgTemplateOutlet,
    NumberControlComponent,
    TapRow,
    TextDirective,
  ],
  template: `
    <ng-template #fields>
      <app-card>
        <app-tap-row
          label="Client"
          isRequired
          placeholder="Choose"
          [value]="form.client?.full_name"
          [disabled]="!allowSelectClient()"
          [isWrong]="marks.wrong().has('client')"
          (open)="openSelectClient()"
        />
      </app-card>
      <app-card>
        <div class="side-by-side">
          <app-field label="Charge date" isRequired [isWrong]="marks.wrong().has('date')">
            <app-date-control [(model)]="form.date" />
          </app-field>
          <app-field label="Charge amount" isRequired [isWrong]="marks.wrong().has('amount')">
            <app-number-control decimal [prefix]="currency.sign()" [(model)]="form.amount" />
          </app-field>
        </div>
        <app-field label="Charge notes" [isRequired]="isRequiredNotes()" [isWrong]="marks.wrong().has('description')">
          <textarea rows="5" maxlength="500" [(text)]="form.description"></textarea>
        </app-field>
      </app-card>
    </ng-template>

    @if (noHeader()) {
      <ng-container [ngTemplateOutlet]="fields" />
    } @else {
      <app-frame
        [title]="transaction().charge_id ? 'Edit charge' : 'Add charge'"
        action="Save"
        [isOff]="!form.client"
        (confirm)="onSave()"
      >
        @if (transaction().charge_id; as id) {
          <ion-button end color="danger" aria-label="Delete" (click)="onDelete(id)">
            <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
          </ion-button>
        }
        <ng-container [ngTemplateOutlet]="fields" />
      </app-frame>
    }
  `,
})
export class CustomChargeModalComponent implements OnInit {
  /** Never changed. */
  readonly transaction = input.required<Transaction>();
  readonly allowSelectClient = input(false);
  /** Only the fields, inside a dialog that calls `onSave`. */
  readonly noHeader = input(false, { transform: booleanAttribute });

  readonly dialog = inject<DialogRef<FinanceResult>>(DialogRef);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly finances = inject(FinancesService);
  private readonly pick = injectPickClients();
  private readonly remove = injectRemovals();
  private readonly run = injectRun();
  protected readonly currency = injectCurrency();

  readonly form = live<ChargeForm>({ client: undefined, date: '', amount: null, description: '' });
  protected readonly isRequiredNotes = signal(false);
  protected readonly marks = injectMarks<ChargeForm>([
    { field: 'client', isBroken: ({ client }) => !client?.id, message: 'Please choose received from!' },
    {
      field: 'description',
      isBroken: ({ description }) => this.isRequiredNotes() && isEmpty(description),
      message: 'Please enter charge notes!',
    },
    { field: 'amount', isBroken: ({ amount }) => !toCents(amount), message: 'Please enter charge amount!' },
    { field: 'date', isBroken: ({ date }) => !date, message: 'Please enter charge date!' },
  ]);

  ngOnInit(): void {
    const { client, date, amount, description } = this.transaction();
    Object.assign(this.form, { client, date: editorDay(date), amount, description });
    void this.clientAreaService.areNotesMandatory().then((isOn) => this.isRequiredNotes.set(isOn));
  }

  setClient(client: Client | undefined): void {
    if (client?.id) this.form.client = client;
  }

  onSave(): void {
    if (!this.marks.check(this.form)) return;
    const { charge_id: id } = this.transaction();
    const charge = new Transaction({
      ...this.form,
      charge_id: id,
      client_id: this.form.client?.id,
      amount: roundMoney(this.form.amount),
    });
    void this.run({
      once: !id && ['charge', this.form.client?.id],
      send: () => this.finances.saveClientCharge(charge),
      expect: id ? undefined : 'success',
      done: id ? 'Client charge has been updated!' : 'Create a new client charge success!',
      changes: ['money'],
      next: ({ success }) => this.dialog.close(id ? { role: 'updated', id } : { role: 'added', id: String(success) }),
    });
  }

  protected async onDelete(id: string): Promise<void> {
    const message = 'Are you sure you want to delete this custom charge?';
    if (await this.remove.charge(id, 'Delete custom charge', message)) this.dialog.close({ role: 'delete', id });
  }

  protected async openSelectClient(): Promise<void> {
    this.setClient((await this.pick.one(this.form.client?.id))?.client);
  }
}
