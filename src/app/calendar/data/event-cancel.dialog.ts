import { Component, computed, inject, input, signal } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DialogRef } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { Frame } from '#core/ui/layout/frame';
import { NamePipe } from '#core/ui/display/name.pipe';
import { RefundableClient, refundableClients } from './cancel-rules';
import { ClientActions } from './event-answers';
import { Cancellation } from './event-bodies';

/** Asks how an event is to be cancelled, or whether that is to be taken back. */
@Component({
  selector: 'app-event-cancel',
  imports: [Frame, IonToggle, NamePipe],
  template: `
    <app-frame [title]="action() + ' ' + kind()" [action]="action()" (confirm)="onConfirm()">
      @if (isCancel()) {
        <p class="notify">
          Cancelled events will still be displayed in the Calendar but crossed out. You can still 'uncancel' if needed.
        </p>
        <div class="card">
          <textarea
            #reason
            class="control"
            rows="5"
            maxlength="500"
            placeholder="Cancellation reason"
            aria-label="Cancellation reason"
            (input)="change({ reason: reason.value })"
          ></textarea>
          <ion-toggle
            justify="space-between"
            (ionChange)="change({ show_canceled_in_dashboard: $event.detail.checked })"
          >
            Still show this canceled event in the Dashboard's 'Past' list
          </ion-toggle>
          <ion-toggle justify="space-between" (ionChange)="change({ notify: $event.detail.checked })">
            Send cancellation email notification to clients to let them know
          </ion-toggle>
        </div>
      } @else {
        <p class="notify">
          Are you sure you want to <b>{{ action() }}</b> this {{ kind() }}?
        </p>
      }
      @if (event().id && event().repeat_type) {
        <div class="card">
          <ion-toggle justify="space-between" (ionChange)="change({ all: $event.detail.checked ? 1 : 0 })">
            Also {{ action() }} future recurring {{ kind() }}?
          </ion-toggle>
        </div>
      }
      @if (clients().length) {
        <p class="notify">
          The following clients already booked into this class online using either an online payment or
          package/membership credit. If you want to refund/reverse these, select which clients to do so from this list:
        </p>
        <div class="card">
          <div class="head"><span>Client</span><span>Reverse/Refund?</span></div>
          @for (client of clients(); track client.id) {
            <ion-toggle justify="space-between" (ionChange)="choose(client, $event.detail.checked)">
              <span [innerHTML]="client.name | name"></span>
              <small [innerHTML]="client.payment_method | name"></small>
            </ion-toggle>
          }
        </div>
      }
    </app-frame>
  `,
  styles: `
    .card {
      padding: var(--space-2) var(--space-4);
    }

    textarea {
      margin: var(--space-2) 0;
      resize: none;
    }

    ion-toggle {
      padding: var(--space-2) 0;
    }

    .head {
      display: flex;
      justify-content: space-between;
      padding: var(--space-2) 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
      border-bottom: 1px solid var(--line);
    }

    small {
      display: block;
      color: var(--ink-soft);
    }
  `,
})
export class EventCancelComponent {
  readonly event = input.required<Event>();
  readonly isCancel = input.required<boolean>();
  readonly clientActions = input<ClientActions>();
  readonly dialog =
    inject<DialogRef<{ readonly cancellation: Cancellation; readonly reverseClients: readonly RefundableClient[] }>>(
      DialogRef,
    );

  protected readonly action = computed(() => (this.isCancel() ? 'Cancel' : 'Uncancel'));
  protected readonly kind = computed(() => (this.event().is_class ? 'class' : 'session'));
  protected readonly clients = computed(() => (this.isCancel() ? refundableClients(this.clientActions()) : []));
  private readonly cancellation = signal<Cancellation>({ all: 0 });
  private readonly chosen = signal<readonly RefundableClient[]>([]);

  protected change(details: Partial<Cancellation>): void {
    this.cancellation.update((cancellation) => ({ ...cancellation, ...details }));
  }

  protected choose(client: RefundableClient, isChosen: boolean): void {
    this.chosen.update((chosen) => [...chosen.filter(({ id }) => id !== client.id), ...(isChosen ? [client] : [])]);
  }

  protected onConfirm(): void {
    this.dialog.close({ cancellation: this.cancellation(), reverseClients: this.chosen() });
  }
}
