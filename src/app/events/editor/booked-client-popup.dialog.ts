import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { BookedClient } from '#calendar/data/event.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Popup } from '#core/ui/layout/popup';
import { PlainPipe, ServerPipe } from '#core/ui/display/name.pipe';

interface RemovedClient {
  readonly clientId: string;
  readonly header: string;
  readonly type: BookedClient['type'];
  /** HTML. */
  readonly message: string;
}

interface Removal {
  /** Mail the clients. */
  readonly confirm: boolean;
  readonly refundClientIds: readonly string[];
}

/** Asks whether removed clients are told, and who of them gets the payment back. */
@Component({
  selector: 'app-event-booked-client-popup-component',
  imports: [IonButton, PlainPipe, Popup, ServerPipe],
  template: `
    <app-popup title="Notify removed clients">
      <p>{{ message() }}</p>
      @for (client of templates(); track client.clientId) {
        <div class="client">
          <strong>{{ client.header | plain }}</strong>
          @if (client.type === 'checkbox') {
            <label>
              <input
                #box
                type="checkbox"
                checked
                [id]="'also_refund_payment_' + client.clientId"
                (change)="refund(client.clientId, box.checked)"
              />
              <span [innerHTML]="client.message | server"></span>
            </label>
          } @else {
            <span [innerHTML]="client.message | server"></span>
          }
        </div>
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot fill="outline" color="primary" (click)="answer(false)">No</ion-button>
      <ion-button foot color="primary" (click)="answer(true)">Yes, send email</ion-button>
    </app-popup>
  `,
  styles: `
    p {
      margin: var(--space-2) 0;
    }

    .client {
      padding: var(--space-3) 0;
      border-top: 1px solid var(--line);
    }

    label {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
    }
  `,
})
export class EventBookedClientPopup {
  readonly message = input.required<string>();
  readonly templates = input.required<readonly RemovedClient[]>();
  readonly dialog = inject<DialogRef<Removal>>(DialogRef);

  private readonly kept = signal<ReadonlySet<string>>(new Set());

  protected refund(clientId: string, isRefunded: boolean): void {
    const kept = new Set(this.kept());
    if (isRefunded) kept.delete(clientId);
    else kept.add(clientId);
    this.kept.set(kept);
  }

  protected answer(confirm: boolean): void {
    const refunded = this.templates().filter(({ type, clientId }) => type === 'checkbox' && !this.kept().has(clientId));
    this.dialog.close({ confirm, refundClientIds: refunded.map(({ clientId }) => clientId) });
  }
}
