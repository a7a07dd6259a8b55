/*
 * Shows the form for one charge, saves it and can delete it. The draft starts from the given
 * transaction, can be renewed from the statement around it, and holds what the fields edit;
 * `marks` tests that same record before anything is sent. A save or a removal closes the dialog
 * with a role and the charge's id, which tell the opener what happened. The form stands in a frame
 * of its own, or as bare fields inside another dialog, which then hands over the client and calls
 * `onSave` from outside.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEmpty } from '#core/format/checks';
import { roundMoney, toCents } from '#core/format/money';
import { Client } from '#core/models/clients/client';
import { Transaction } from '#core/models/payments/transaction';
import { injectDraft, isEdited } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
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

/** A new charge is one of today, also when its editor was opened yesterday. */
const formOf = ({ client, date, amount, description }: Transaction) => ({
  client,
  date: editorDay(date),
  amount,
  description,
});
type ChargeForm = ReturnType<typeof formOf>;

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
    @let form = draft.record();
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
  /** Without an id it is a new one. */
  readonly transaction = input.required<Transaction>();
  /** The statement that it stands in; none for a new one. */
  readonly rows = input<ListState<Transaction>>();
  /**
   * Governs the row that opens the picker. `setClient` changes the client regardless.
   */
  readonly allowSelectClient = input(false);
  /** Only the fields, inside a dialog that calls `onSave`. */
  readonly noHeader = input(false, { transform: booleanAttribute });

  /**
   * As bare fields the editor has no dialog of its own, and closes the one around it.
   */
  readonly dialog = inject<DialogRef<FinanceResult>>(DialogRef);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly finances = inject(FinancesService);
  private readonly pick = injectPickClients();
  private readonly remove = injectRemovals();
  protected readonly currency = injectCurrency();

  readonly draft = injectDraft({
    first: () => formOf(this.transaction()),
    // Without a statement, or when it yields no row, the given transaction is used again.
    load: async () => formOf((await this.rows()?.renew(this.transaction())) ?? this.transaction()),
    // The client may follow a payment beside it.
    isTyped: (form, before) => isEdited({ ...form, client: undefined }, { ...before, client: undefined }),
  });
  /**
   * False until the setting arrives, so notes count as optional before that.
   */
  protected readonly isRequiredNotes = signal(false);
  /**
   * The frame's own Save button is off without a client, but inside another dialog that button
   * doesn't exist, and the client rule is what stops the save. An amount that comes to 0 cents
   * counts as missing.
   */
  protected readonly marks = injectMarks<ChargeForm>([
    { field: 'client', isBroken: ({ client }) => !client?.id, message: 'Please choose received from!' },
    {
      field: 'description',
      // Reads the signal at each check, so a setting that arrives after the form has opened still
      // applies.
      isBroken: ({ description }) => this.isRequiredNotes() && isEmpty(description),
      message: 'Please enter charge notes!',
    },
    { field: 'amount', isBroken: ({ amount }) => !toCents(amount), message: 'Please enter charge amount!' },
    { field: 'date', isBroken: ({ date }) => !date, message: 'Please enter charge date!' },
  ]);

  ngOnInit(): void {
    void this.clientAreaService.areNotesMandatory().then((isOn) => this.isRequiredNotes.set(isOn));
  }

  /**
   * Called by the dialog around it on a tab change, and after a pick. A client without an id is
   * ignored, so an empty choice doesn't clear the one already set.
   */
  setClient(client: Client | undefined): void {
    if (client?.id) this.draft.record().client = client;
  }

  onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    // The id comes from the input, as the form doesn't hold it. With an id the charge is updated,
    // without one it is added, and the options below turn on that.
    const { charge_id: id } = this.transaction();
    void this.draft.save({
      once: !id && ['charge', this.draft.record().client?.id],
      // The client object is split off, so the new `Transaction` gets its `client_id` instead;
      // date and description pass through in `form`.
      send: ({ client, amount, ...form }) =>
        this.finances.saveClientCharge(
          new Transaction({ ...form, charge_id: id, client_id: client?.id, amount: roundMoney(amount) }),
        ),
      expect: id ? undefined : 'success',
      done: id ? 'Client charge has been updated!' : 'Create a new client charge success!',
      changes: ['money'],
      // For a new charge the reply's `success` is used as its id, which is why `expect` names that
      // member. A `success` of 57 closes with the role `added` and the id '57'; an update closes
      // with the id it already had.
      next: ({ success }) => this.dialog.close(id ? { role: 'updated', id } : { role: 'added', id: String(success) }),
    });
  }

  protected async onDelete(id: string): Promise<void> {
    const message = 'Are you sure you want to delete this custom charge?';
    // The dialog closes only when the removal resolves as true; otherwise the form stays open.
    if (await this.remove.charge(id, 'Delete custom charge', message)) this.dialog.close({ role: 'delete', id });
  }

  protected async openSelectClient(): Promise<void> {
    // If nothing is picked, `setClient` gets `undefined` and the former client stays.
    this.setClient((await this.pick.one(this.draft.record().client?.id))?.client);
  }
}
