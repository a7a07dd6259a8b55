/*
 * Takes the two deposited amounts and sends them for verification, while showing how many attempts
 * are left. Success closes the dialog. A refusal keeps it open with the server's new count, and at
 * zero the fields and the action are locked. A lost answer closes it as well, because the attempt
 * may have counted.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { StateService } from '#core/state/state.service';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';

/** Confirms a US bank account by the two small amounts that were paid into it. */
@Component({
  selector: 'app-payment-gateway-ach-verify-form-component',
  imports: [Card, Field, Frame, NumberControlComponent],
  template: `
    @let isLocked = leftAttemps() === 0;
    <app-frame title="ACH bank account verification" action="Verify" [isOff]="isLocked" (confirm)="onVerify()">
      <p class="notify notify-danger">
        When entering these amounts, be aware that the limit is {{ maxAttemps }} failed verification attempts. If this
        limit is exceeded, the bank account can’t be verified.<br />
        <b>You have {{ leftAttemps() }} attempts left.</b>
      </p>
      <app-card>
        <app-field label="Amount of first microdeposit">
          <app-number-control fullWidth controlId="verify-first-microdeposit" [disabled]="isLocked" [(model)]="first" />
        </app-field>
        <app-field label="Amount of second microdeposit">
          <app-number-control
            decimal
            fullWidth
            controlId="verify-second-microdeposit"
            [disabled]="isLocked"
            [(model)]="second"
          />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class PaymentGatewayAchVerifyFormComponent {
  readonly source_id = input.required<string>();
  readonly failedAttemps = input(0);
  readonly dialog = inject<DialogRef>(DialogRef);

  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  protected readonly maxAttemps = PaymentGateway.MAX_ATTEMPS_ACH;
  /**
   * Starts from the failures known to the caller and can be overwritten by the server's count
   * until that input changes. If the maximum were 10, 3 failures would leave 7, and 12 would give
   * 0 instead of -2. The floor matters because the template locks the form at exactly 0.
   */
  protected readonly leftAttemps = linkedSignal(() => Math.max(0, this.maxAttemps - this.failedAttemps()));
  protected readonly first = signal<number | null>(0);
  protected readonly second = signal<number | null>(0);

  protected async onVerify(): Promise<void> {
    // A cleared field holds null and is sent as 0.
    const amounts = { first_microdeposit: this.first() ?? 0, secont_microdeposit: this.second() ?? 0 };
    const outcome = await this.run.outcome({
      send: () => this.paymentGatewayService.onVerifyACH({ source_id: this.source_id(), ...amounts }),
      expect: 'success',
      done: null,
      lost: MAY_BE_DONE,
      changes: ['method'],
      next: () => this.dialog.close(),
    });
    // It may have used up an attempt, which the reloaded account tells.
    if (outcome.is === 'lost') this.dialog.close();
    // Only a refusal is searched for a remaining count. The test is on the type and not on
    // truthiness, so that a count of 0 passes and locks the form.
    const left = outcome.is === 'refused' ? outcome.data?.attempts_left : undefined;
    if (typeof left !== 'number') return;
    this.leftAttemps.set(left);
    // A failed attempt changes the stored account too.
    this.state.changed('method');
  }
}
