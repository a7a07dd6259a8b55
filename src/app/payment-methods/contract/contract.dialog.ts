/*
 * Reports that a direct debit contract was created, links to its PDF and asks whether to go on
 * with the e-mail. The address field and the previewed text start from the client and the user's
 * business and can be edited. Proceeding needs a valid address and closes the dialog with true,
 * which is the whole result: the edited address and text stay in this component.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { isEmail } from '#core/format/checks';
import { fullName } from '#core/format/words';
import { Environment } from '#core/base/environment';
import { StateService } from '#core/state/state.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { RichEditor } from '#core/ui/rich-text/rich-editor';
import { ContractClient } from '../data/capture';

/** Asks before the contract is e-mailed. The server writes the mail itself, to the client's stored address. */
@Component({
  selector: 'app-payment-gateway-debitsuccess-contract-component',
  imports: [Card, Field, Frame, IonButton, IonIcon, PlainPipe, RichEditor, TextDirective],
  template: `
    <app-frame title="Email contract" action="Proceed" [hasBack]="false" (confirm)="onProceed()">
      <div class="notify">
        <p>Direct Debit Request successfully created.</p>
        <p>A PDF copy of this eDDR contract has been saved <a [href]="address()">(View here).</a></p>
        <p>
          An email including a copy of this PDF contract will be sent to {{ name() | plain }} along with the Service
          Agreement/Terms & Conditions.
        </p>
        <p>The email will be sent to {{ client().email }}</p>
      </div>
      <app-card>
        <app-field label="Please enter client email address (mandatory):" [isWrong]="marks.wrong().has('email')">
          <input type="email" [(text)]="email" />
        </app-field>
        <ion-button
          fill="clear"
          expand="block"
          [attr.aria-expanded]="isPreviewed()"
          (click)="isPreviewed.set(!isPreviewed())"
        >
          Preview email
          <ion-icon
            slot="end"
            aria-hidden="true"
            [name]="isPreviewed() ? 'chevron-up-outline' : 'chevron-down-outline'"
          />
        </ion-button>
        @if (isPreviewed()) {
          <div class="padded"><app-rich-editor placeholder="Enter text" [(text)]="body" /></div>
        }
      </app-card>
    </app-frame>
  `,
})
export class PaymentGatewayDebitsuccessContractComponent {
  readonly client = input.required<ContractClient>();
  /**
   * Only the first contract is linked; further ones are ignored.
   */
  readonly contracts = input.required<readonly { readonly id: string }[]>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly user = inject(StateService).globalState.user;

  protected readonly name = computed(() => fullName(this.client()));
  /**
   * Encoding keeps the id within one path segment, so an id like a/b becomes a%2Fb. With an empty
   * list the address simply ends after contract_id/, and computing it doesn't throw.
   */
  protected readonly address = computed(
    () =>
      `${Environment.DOCUMENTS_URL}/pts/clientpaycontracts/getcontractpdf/contract_id/${encodeURIComponent(this.contracts()[0]?.id ?? '')}`,
  );
  /**
   * Filled from the client's record and then free to edit; a new client input replaces what was
   * typed.
   */
  protected readonly email = linkedSignal(() => this.client().email ?? '');
  /**
   * The name of the country stands in when the user has no business name. A change of the client's
   * name rebuilds the text and discards edits.
   */
  protected readonly body = linkedSignal(() =>
    mailBody(this.name(), this.user.business_name || this.user.country_name),
  );
  /**
   * The editor exists only while this is true, but its text lives in the body signal, so edits
   * survive hiding and showing the preview.
   */
  protected readonly isPreviewed = signal(false);
  protected readonly marks = injectMarks<{ email: string }>([
    { field: 'email', isBroken: ({ email }) => !isEmail(email), message: 'Email is invalid' },
  ]);

  protected onProceed(): void {
    // A failed check leaves the dialog open, with the field marked through the same marks object
    // that the template reads.
    if (this.marks.check(() => ({ email: this.email() }))) this.dialog.close(true);
  }
}

/**
 * Returns markup as a plain string, because the editor is bound to text. For Ann and a business
 * called Gym it begins "Dear Ann," and names Gym twice, as the party the debit is for and as the
 * one to contact.
 */
function mailBody(name: string, business: string): string {
  // prettier-ignore
  return html`Dear ${name},<br/><br/>Your Direct Debit Request has been activated for ${business}, you can find a copy of the contract agreement details attached.<br/>If you wish to amend your Direct Debit Agreement please contact ${business}.`.toString();
}
