import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DialogRef } from '#core/feedback/dialog.service';
import { PricePipe } from '#core/format/price.pipe';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { Hint } from '#core/ui/display/hint.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { ReconciledClient, UnreconcileInfo } from '../data/event-answers';

/** Backwards, so that any other one comes last. */
const ATTENDANCES = ['rescheduled', 'cancelled', 'missed', 'attended'];

/** Shows what unreconciling takes back, and asks whose charge or credit goes back as well: the result is their ids. */
@Component({
  selector: 'app-event-unreconcile',
  imports: [Frame, Hint, IonIcon, IonToggle, PlainPipe],
  template: `
    @let kind = info().event_type;
    <app-frame
      [title]="'Unreconcile ' + kind"
      [action]="'Unreconcile ' + kind + '? '"
      (confirm)="dialog.close([...reversed()])"
    >
      <p class="notify">
        Are you sure you want to unreconcile this {{ kind }}? The following data will be reversed/removed:
      </p>
      @if (clients().length) {
        <div class="card">
          <div class="head"><span>Client</span><span>Reverse/Refund?</span></div>
          @for (client of clients(); track client.event_client_id) {
            <div class="client">
              <ion-toggle
                justify="space-between"
                [checked]="reversed().has(client.event_client_id)"
                (ionChange)="reverse(client, $event.detail.checked)"
              >
                {{ client.firstlast | plain }}
                <small>{{ '(' + client.attendance + ') ' + paymentOf(client) }}</small>
              </ion-toggle>
              @if (client.is_multibooking_payment) {
                <button aria-label="About this payment" [appHint]="NOT_REFUNDED">
                  <ion-icon name="warning-outline" aria-hidden="true" />
                </button>
              }
            </div>
          }
        </div>
      } @else {
        <p class="notify">No client found</p>
      }
      @if (info().package_note; as note) {
        <p class="notify">
          Unreconcile action will update related package: <b>{{ note }}</b>
        </p>
      }
      @if (info().membership_note; as note) {
        <p class="notify">
          Unreconcile action will update related membership: <b>{{ note }}</b>
        </p>
      }
    </app-frame>
  `,
  styles: `
    .card {
      padding: var(--space-2) var(--space-4);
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

    .client {
      display: flex;
      align-items: center;
    }

    ion-toggle {
      flex: 1;
      padding: var(--space-2) 0;
    }

    small {
      display: block;
      color: var(--ink-soft);
    }

    button {
      order: -1;
      width: var(--touch);
      height: var(--touch);
      margin-inline-start: calc(-1 * var(--space-3));
      color: var(--warning);
      font-size: 20px;
      background: none;
    }
  `,
})
export class EventUnreconcileComponent {
  readonly info = input.required<UnreconcileInfo>();
  readonly dialog = inject<DialogRef<readonly string[]>>(DialogRef);

  private readonly business = inject(BusinessService);
  private readonly price = new PricePipe();
  protected readonly NOT_REFUNDED =
    'The payment will not be automatically refunded because it was made during the multibooking process';

  protected readonly clients = computed(() => {
    const rank = ({ attendance }: ReconciledClient) => ATTENDANCES.indexOf(attendance);
    return Object.values(this.info().reconcile_events_clients ?? {}).sort((a, b) => rank(b) - rank(a));
  });
  protected readonly reversed = linkedSignal<ReadonlySet<string>>(
    () => new Set(this.clients().map(({ event_client_id }) => event_client_id)),
  );

  protected reverse({ event_client_id }: ReconciledClient, isWanted: boolean): void {
    const reversed = new Set(this.reversed());
    if (isWanted) reversed.add(event_client_id);
    else reversed.delete(event_client_id);
    this.reversed.set(reversed);
  }

  protected paymentOf({ client_package_id, client_membership_id, charged, payment_amount }: ReconciledClient): string {
    if (client_package_id) return '(package)';
    if (client_membership_id) return '(membership)';
    if (this.business.isBookingPriceHidden()) return '';
    return `charged ${this.price.transform(charged)} + payment added ${this.price.transform(payment_amount)}`;
  }
}
