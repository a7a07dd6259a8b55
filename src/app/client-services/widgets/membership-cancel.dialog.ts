import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { ClientMembership } from '#core/models/services/client-membership';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Popup } from '#core/ui/layout/popup';

/** Asks for the day on which a membership ends. Its opener sends the cancellation. */
@Component({
  selector: 'app-membership-cancel',
  imports: [DateControlComponent, Field, IonButton, Popup],
  template: `
    <app-popup title="Cancel membership">
      <app-field label="Membership cancellation date"><app-date-control [(model)]="cancellationDate" /></app-field>
      <p>
        Are you sure you want to cancel this assigned membership on the date above? It will be moved to the history
        area.
      </p>
      @if (membership().clientpay_recurring_payment_id) {
        <p class="text-danger">
          Note: All payments that are processed will not be automatically cancelled. You need to contact the payment
          provider to cancel/refund the payment
        </p>
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Close</ion-button>
      <ion-button foot color="danger" (click)="onAccept()">Accept</ion-button>
    </app-popup>
  `,
})
export class MembershipCancelComponent {
  readonly membership = input.required<ClientMembership>();
  readonly dialog = inject<DialogRef<{ readonly isConfirm: true; readonly cancellationDate: string }>>(DialogRef);

  private readonly toast = inject(ToastService);
  protected readonly cancellationDate = linkedSignal(
    () => toDay(this.membership().schedule_cancellation_date) || formatDate(),
  );

  protected onAccept(): void {
    const cancellationDate = this.cancellationDate();
    // An empty date fails too: sent, it would cancel at once.
    if (cancellationDate < formatDate()) this.toast.danger('The scheduled cancellation date must be the future date.');
    else this.dialog.close({ isConfirm: true, cancellationDate });
  }
}
