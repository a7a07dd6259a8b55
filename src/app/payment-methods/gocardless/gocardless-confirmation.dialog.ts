/*
 * Works out what the payer reads before a direct-debit mandate is saved: scheme, creditor, account
 * and payee. The account controls open this popup with the settings, the typed entry and a bank
 * name, and the computed values are derived from those. Who counts as payee depends on which app
 * is running. The controls go on to save only when the popup gives back a truthy result.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { fullName } from '#core/format/words';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Popup } from '#core/ui/layout/popup';
import { AccountEntry, accountFacts, creditorFacts, schemeOf } from './account-entry';

/** The mandate, as the payer confirms it. */
@Component({
  selector: 'app-payment-method-gocardless-confirmation-component',
  imports: [Facts, IonButton, PlainPipe, Popup],
  templateUrl: './gocardless-confirmation.dialog.html',
  styles: `
    app-facts {
      --inset: var(--space-3);
      display: block;
      margin-bottom: var(--space-3);
      border: 1px solid var(--line);
      border-radius: var(--round-s);
    }
  `,
})
export class PaymentMethodGocardlessConfirmationComponent {
  readonly settings = input.required<GocardlessSettings>();
  readonly card = input.required<AccountEntry>();
  /**
   * Stays undefined when the entry needed no bank lookup, since the controls then have no name to
   * pass.
   */
  readonly bankName = input<string>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  /**
   * User and app kind are read once, as the popup is created; the inputs stay reactive.
   */
  private readonly user = inject(StateService).globalState.user;
  private readonly isClientApp = inject(StorageService).isClientApp();

  protected readonly scheme = computed(() => schemeOf(this.settings()));
  protected readonly creditor = computed(() => creditorFacts(this.settings()));
  protected readonly account = computed(() => accountFacts(this.card(), this.settings(), this.bankName()));
  /** The signed-in client is the payer, so there the payee is the business. */
  protected readonly payee = computed(() =>
    this.isClientApp ? this.settings().gc_name || this.user.business_name : fullName(this.user),
  );
}
