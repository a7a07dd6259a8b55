/*
 * Collects the details for cancelling or uncancelling an event and hands them to the opener;
 * nothing is sent to the service here. The inputs decide what is asked: `isCancel` brings in the
 * reason, two switches and the refund list, and an event that repeats adds the switch for its
 * series. The controls write through `change` and `choose` into two signals, `cancellation` and
 * `chosen`, and `onConfirm` closes the dialog with both.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { Event } from '#core/models/calendar/event';
import { Frame } from '#core/ui/layout/frame';
import { NamePipe, ServerPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { RefundableClient, refundableClients } from './cancel-rules';
import { ClientActions } from './event-answers';
import { Cancellation } from './event-bodies';

/** Asks how an event is to be cancelled, or whether that is to be taken back. */
@Component({
  selector: 'app-event-cancel',
  imports: [Card, Frame, NamePipe, ServerPipe, Switch],
  template: `
    <app-frame [title]="action() + ' ' + kind()" [action]="action()" [isDanger]="isCancel()" (confirm)="onConfirm()">
      @if (isCancel()) {
        <p class="notify">
          Cancelled events will still be displayed in the Calendar but crossed out. You can still 'uncancel' if needed.
        </p>
        <app-card>
          <div class="padded">
            <textarea
              #reason
              class="control"
              rows="5"
              maxlength="500"
              placeholder="Cancellation reason"
              aria-label="Cancellation reason"
              (input)="change({ reason: reason.value })"
            ></textarea>
          </div>
          <app-switch
            label="Still show this canceled event in the Dashboard's 'Past' list"
            [checked]="cancellation().show_canceled_in_dashboard"
            (checkedChange)="change({ show_canceled_in_dashboard: $event })"
          />
          <app-switch
            label="Send cancellation email notification to clients to let them know"
            [checked]="cancellation().notify"
            (checkedChange)="change({ notify: $event })"
          />
        </app-card>
      } @else {
        <p class="notify">
          Are you sure you want to <b>{{ action() }}</b> this {{ kind() }}?
        </p>
      }
      @if (event().id && event().repeat_type) {
        <app-card>
          <app-switch [checked]="!!cancellation().all" (checkedChange)="change({ all: $event ? 1 : 0 })"
            >Also {{ action() }} future recurring {{ kind() }}?</app-switch
          >
        </app-card>
      }
      @if (clients().length) {
        <p class="notify">
          The following clients already booked into this class online using either an online payment or
          package/membership credit. If you want to refund/reverse these, select which clients to do so from this list:
        </p>
        <app-card>
          <div class="columns label"><span>Client</span><span>Reverse/Refund?</span></div>
          @for (client of clients(); track client.id) {
            <app-switch [checked]="chosen().includes(client)" (checkedChange)="choose(client, $event)"
              ><span [innerHTML]="client.name | name"></span>
              <small [innerHTML]="client.payment_method | server"></small
            ></app-switch>
          }
        </app-card>
      }
    </app-frame>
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
  /**
   * Empty for an uncancel, whatever `clientActions` holds, and also when that input is missing;
   * the refund card then stays away. The computed value keeps the same client objects until an
   * input changes, which matters because `chosen().includes(client)` in the template compares by
   * identity.
   */
  protected readonly clients = computed(() => (this.isCancel() ? refundableClients(this.clientActions()) : []));
  /**
   * Only `all` has a value from the start, as its type demands one. The other details appear when
   * their control is first used, so an untouched switch is undefined and not false.
   */
  protected readonly cancellation = signal<Cancellation>({ all: 0 });
  protected readonly chosen = signal<readonly RefundableClient[]>([]);

  constructor() {
    // Looks at the reason alone: moved switches and chosen clients don't count, nor does a text
    // that was emptied again.
    injectMayLeave(() => !!this.cancellation().reason);
  }

  /**
   * Merges into a new object, because a signal tells its readers only about a value that is not
   * the same one. From `{ all: 0 }`, `change({ notify: true })` makes `{ all: 0, notify: true }`;
   * switching it off again leaves `notify: false` in place.
   */
  protected change(details: Partial<Cancellation>): void {
    this.cancellation.update((cancellation) => ({ ...cancellation, ...details }));
  }

  /**
   * The client is first removed by id and then added at the end if chosen, so nobody is in the
   * list twice even if the same switch reports true two times.
   */
  protected choose(client: RefundableClient, isChosen: boolean): void {
    this.chosen.update((chosen) => [...chosen.filter(({ id }) => id !== client.id), ...(isChosen ? [client] : [])]);
  }

  /**
   * `reverseClients` is an empty list when nobody was chosen, never undefined.
   */
  protected onConfirm(): void {
    this.dialog.close({ cancellation: this.cancellation(), reverseClients: this.chosen() });
  }
}
