/*
 * Lists the clients of a reconciled event with how each one paid, and lets staff switch off those
 * who get nothing back. The info input feeds a sorted list, the list feeds a set of ids in which
 * everyone starts selected, and each switch replaces that set. Confirming closes the dialog with
 * the ids still in the set. The request itself is left to whoever opened the dialog.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { PricePipe } from '#core/ui/display/price.pipe';
import { withFlags } from '#core/models/record';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { Hint } from '#core/ui/display/hint.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { ReconciledClient, UnreconcileInfo } from '../data/event-answers';

/** In reverse order, so that the index -1 of an unknown one sorts it last. */
const ATTENDANCES = ['rescheduled', 'cancelled', 'missed', 'attended'];

/** Shows what unreconciling takes back, and asks whose charge or credit goes back as well: the result is their ids. */
@Component({
  selector: 'app-event-unreconcile',
  imports: [Card, Frame, Hint, IonIcon, PlainPipe, Switch],
  template: `
    @let kind = info().event_type;
    <app-frame [title]="'Unreconcile ' + kind" [action]="'Unreconcile ' + kind + '? '" isDanger (confirm)="onConfirm()">
      <p class="notify">
        Are you sure you want to unreconcile this {{ kind }}? The following data will be reversed/removed:
      </p>
      @if (clients().length) {
        <app-card>
          <div class="columns label"><span>Client</span><span>Reverse/Refund?</span></div>
          @for (client of clients(); track client.event_client_id) {
            <app-switch
              class="client"
              [checked]="reversed().has(client.event_client_id)"
              (checkedChange)="reverse(client, $event)"
              >{{ client.firstlast | plain }}
              <small>{{ '(' + client.attendance + ') ' + paymentOf(client) }}</small>
              @if (client.is_multibooking_payment) {
                <button
                  end
                  class="icon-button"
                  data-tone="warning"
                  aria-label="About this payment"
                  [appHint]="NOT_REFUNDED"
                >
                  <ion-icon name="warning-outline" aria-hidden="true" />
                </button>
              }
            </app-switch>
          }
        </app-card>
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
})
export class EventUnreconcileComponent {
  /**
   * The clients and the selection both derive from this, so a new value also discards the choices
   * made so far.
   */
  readonly info = input.required<UnreconcileInfo>();
  readonly dialog = inject<DialogRef<readonly string[]>>(DialogRef);

  private readonly business = inject(BusinessService);
  private readonly price = new PricePipe();
  protected readonly NOT_REFUNDED =
    'The payment will not be automatically refunded because it was made during the multibooking process';

  /**
   * Object.values accepts an array as well as an object keyed by id, and the fallback gives an
   * empty list when there are no clients. The sort is descending by position: attended is 3,
   * missed 2, cancelled 1, rescheduled 0 and an unknown one -1. Sorting in place leaves the input
   * alone, because map has already made a new array.
   */
  protected readonly clients = computed(() => {
    const rank = ({ attendance }: ReconciledClient) => ATTENDANCES.indexOf(attendance);
    const clients: readonly ReconciledClient[] = Object.values(this.info().reconcile_events_clients ?? {});
    return clients.map((client) => withFlags(client)).sort((a, b) => rank(b) - rank(a));
  });
  /**
   * Linked rather than computed, so that the switches can write to it, while a new client list
   * selects everyone again.
   */
  protected readonly reversed = linkedSignal<ReadonlySet<string>>(
    () => new Set(this.clients().map(({ event_client_id }) => event_client_id)),
  );

  protected reverse({ event_client_id }: ReconciledClient, isWanted: boolean): void {
    // Works on a copy, because a signal compares by identity: changing the same set and setting it
    // again would not update the view.
    const reversed = new Set(this.reversed());
    if (isWanted) reversed.add(event_client_id);
    else reversed.delete(event_client_id);
    this.reversed.set(reversed);
  }

  protected onConfirm(): void {
    // An empty selection still closes with an array, which the caller can tell from a dialog that
    // was dismissed. Ids may be numbers, hence the conversion to text.
    this.dialog.close([...this.reversed()].map(String));
  }

  /**
   * The order of the checks matters. A package or membership is named even to staff who may not
   * see prices, as it reveals no amount, and the amounts are reached only after the check for
   * hidden prices.
   */
  protected paymentOf({ client_package_id, client_membership_id, charged, payment_amount }: ReconciledClient): string {
    if (client_package_id) return '(package)';
    if (client_membership_id) return '(membership)';
    if (this.business.isBookingPriceHidden()) return '';
    return `charged ${this.price.transform(charged)} + payment added ${this.price.transform(payment_amount)}`;
  }
}
