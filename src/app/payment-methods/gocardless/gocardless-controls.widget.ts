/*
 * Edits and saves the bank account behind a client's direct debit. The scheme derived from the
 * settings decides which fields apply, and the typed values live in one entry object that the
 * validation, the leave guard and the saving share. Submitting goes through validation, a bank
 * lookup where the entry calls for one, the confirmation popup and a holder name check before
 * anything is sent. A finished save emits to the host, which can then close its dialog.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { live } from '#core/state/live';
import { Hint } from '#core/ui/display/hint.directive';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { bsbBoxes, DigitBoxes, newZealandBoxes } from '../fields/digit-boxes.widget';
import { injectProblems } from '../fields/problems';
import {
  accountBody,
  bankNameQuery,
  entryOf,
  entryProblems,
  hasHolderField,
  isHolderName,
  schemeOf,
} from './account-entry';
import { PaymentMethodGocardlessConfirmationComponent } from './gocardless-confirmation.dialog';
import { GocardlessNotes } from './gocardless-notes.widget';
import { mandateStatus } from './mandate-status';

/** The account fields of the client's direct-debit scheme with their saving, or the stored account read-only. */
@Component({
  selector: 'app-payment-gateway-gocardless-controls-component',
  imports: [Card, DigitBoxes, Field, GocardlessNotes, Hint, IonIcon, TextDirective, Tick],
  templateUrl: './gocardless-controls.widget.html',
})
export class PaymentGatewayGocardlessControlsComponent {
  readonly clientId = input('');
  readonly settings = input.required<GocardlessSettings>();
  readonly isAdd = input(false);
  readonly isOnlyView = input(false);
  readonly triggerClose = output<true>();

  protected readonly NEW_ZEALAND = newZealandBoxes('bankCode', 'branchCode');
  /**
   * A read-only account shows the fixed texts XXX and YYY in the BSB boxes in place of digits.
   */
  protected readonly bsb = computed(() => (this.isOnlyView() ? bsbBoxes('XXX', 'YYY') : bsbBoxes()));
  /**
   * Built again from the settings whenever they or the view mode change, so a new settings record
   * replaces what was typed.
   */
  protected readonly card = computed(() => live(entryOf(this.settings(), this.isOnlyView())));
  protected readonly scheme = computed(() => schemeOf(this.settings()));
  protected readonly hasHolder = computed(() => hasHolderField(this.settings()));
  protected readonly status = computed(() => mandateStatus(this.settings().gocardless_info?.mandate_status));
  /**
   * Takes a function, so the problems are worked out from the current entry, settings and add mode
   * rather than from those at creation.
   */
  protected readonly marks = injectProblems(() => entryProblems(this.card(), this.settings(), this.isAdd()));
  /**
   * Email belongs to every scheme; the rest depend on the scheme's flags. A UK scheme without an
   * address gives branch code and email, in that order.
   */
  protected readonly contactFields = computed(() => {
    const { isNz, isUk, hasAddress } = this.scheme();
    const fields = [
      { key: 'phone', label: 'Phone', keypad: 'tel', when: isNz },
      { key: 'branchCode', label: 'Branch code', keypad: 'text', when: isUk },
      { key: 'email', label: 'Email', keypad: 'email', when: true },
      { key: 'address', label: 'Address', keypad: 'text', when: hasAddress },
      { key: 'city', label: 'City', keypad: 'text', when: hasAddress },
      { key: 'zip', label: 'Zip/post code', keypad: 'text', when: hasAddress },
    ] as const;
    return fields.filter(({ when }) => when);
  });

  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly dialogs = inject(DialogService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  constructor() {
    // Compares the entry with a fresh one made from the same settings, so the unsaved state needs
    // no flag of its own.
    injectMayLeave(() => isEdited(this.card(), entryOf(this.settings(), this.isOnlyView())));
  }

  /**
   * Public because the form dialog's Save action calls it through a template reference.
   */
  async onSubmit(): Promise<void> {
    if (!this.marks.check()) return;
    // Held across the awaits below, so the popup and the request body work on the same entry and
    // settings even if the inputs change meanwhile.
    const [card, settings] = [this.card(), this.settings()];
    const query = bankNameQuery(card, settings);
    const bank = query && (await this.run.lookUp(() => this.paymentGatewayService.getGoCardlessBankName(query)));
    // No query means that no lookup is needed and the flow goes on. A query without a bank as its
    // answer stops here, before the popup.
    if (query && !bank) return;
    const inputs = { settings, card, bankName: bank?.bank_name };
    // Dismissing the popup gives a falsy result and ends the submission with nothing sent.
    if (!(await this.dialogs.open(PaymentMethodGocardlessConfirmationComponent, inputs, { shape: 'popup' }))) return;
    if (!isHolderName(card.accountHolderName)) return this.toast.danger('The account holder name is incorrect');
    // Only adding passes a `once` key, made of the client's id; replacing passes false.
    await this.run({
      once: this.isAdd() && ['bank account', this.clientId()],
      send: () =>
        this.paymentGatewayService.saveGocardlessCard(accountBody(this.clientId(), card, settings), this.isAdd()),
      expect: 'success',
      done: this.isAdd() ? 'Bank Account has been added successfully' : 'Bank Account has been replaced successfully',
      refused: (error) => error || 'Unable to Add  Bank Account',
      changes: ['method'],
      // The form dialog hands this `true` on to its own close call.
      next: () => this.triggerClose.emit(true),
    });
  }
}
