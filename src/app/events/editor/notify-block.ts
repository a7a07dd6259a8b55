/*
 * Lets the user turn email and SMS on or off for the event and, under a switch that is on, tick
 * the clients to reach. The component holds no copy of these choices: switches and ticks are
 * written straight to the EventForm it was given. From the form's notifyInfo it derives who can be
 * reached in each way, and the names of the others for a warning. A message from
 * disableNotifyMessage takes the place of all the switches.
 */
import { Component, computed, input } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AvatarRandomComponent } from '../../core/ui/avatar';
import { EventForm, NotifyClient } from './event-form';
import { disableNotifyMessage, hasMobile } from './notify-clients';

/** Whom of the chosen clients to tell about the booking when the event is saved. */
@Component({
  selector: 'app-event-notify',
  imports: [AvatarRandomComponent, IonToggle],
  host: { class: 'card' },
  template: `
    <h3>Notify clients</h3>
    @if (message()) {
      <p class="notify notify-danger no-margin">{{ message() }}</p>
    } @else {
      <ion-toggle
        justify="space-between"
        [checked]="event().notify_clients"
        (ionChange)="event().notify_clients = $event.detail.checked"
      >
        Send email now
      </ion-toggle>
      @if (event().notify_clients) {
        @if (noEmail(); as names) {
          <p class="notify notify-danger no-margin">
            There are selected clients without an email address: <b>{{ names }}</b>
          </p>
        }
        @if (byEmail().length) {
          <p class="text-soft">Select clients to email:</p>
          @for (client of byEmail(); track client.id) {
            <ion-toggle
              class="client"
              justify="space-between"
              [checked]="client.checked"
              (ionChange)="tick(client, { checked: $event.detail.checked })"
            >
              <span>
                <app-avatar-random-component
                  [src]="client.photo_filename_webpath"
                  [first]="client.first"
                  [last]="client.last"
                />
                <span>
                  {{ client.name }} <small class="text-soft">{{ client.client_sent_book_email }}</small>
                </span>
              </span>
            </ion-toggle>
          }
        }
      }
      <ion-toggle
        justify="space-between"
        [checked]="event().notify_clients_sms"
        (ionChange)="event().notify_clients_sms = $event.detail.checked"
      >
        Send SMS now
      </ion-toggle>
      @if (event().notify_clients_sms) {
        @if (noMobile(); as names) {
          <p class="notify notify-danger no-margin">
            There are selected clients without mobile phone numbers: <b>{{ names }}</b>
          </p>
        }
        @if (bySms().length) {
          <p class="text-soft">Select clients to SMS:</p>
          @for (client of bySms(); track client.id) {
            <ion-toggle
              class="client"
              justify="space-between"
              [checked]="client.checked_sms"
              (ionChange)="tick(client, { checked_sms: $event.detail.checked })"
            >
              <span>
                <app-avatar-random-component
                  [src]="client.photo_filename_webpath"
                  [first]="client.first"
                  [last]="client.last"
                />
                <b>{{ client.name }}</b>
              </span>
            </ion-toggle>
          }
        }
      }
    }
  `,
  styles: `
    :host {
      padding: var(--space-3) var(--space-4);
    }

    h3 {
      margin: 0;
      font-size: var(--text-m);
      font-weight: 600;
    }

    p {
      margin: var(--space-2) 0;
      font-size: var(--text-s);
    }

    .client {
      width: auto;
      margin-left: var(--space-3);
    }

    .client > span {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      overflow-wrap: anywhere;
    }

    small {
      display: block;
    }
  `,
})
export class EventNotify {
  readonly event = input.required<EventForm>();

  /**
   * Empty text is falsy, so the template goes on to the switches. That is also the case while
   * clients are chosen but notifyInfo is still empty.
   */
  protected readonly message = computed(() => disableNotifyMessage(this.event()));
  /**
   * The filter keeps the very objects of notifyInfo, which namesWithout needs to tell who is
   * missing.
   */
  protected readonly byEmail = computed(() => this.event().notifyInfo.filter(({ email }) => email));
  /**
   * One number is enough: a client with an empty phone1 and a filled phone2 is listed.
   */
  protected readonly bySms = computed(() => this.event().notifyInfo.filter(hasMobile));
  /**
   * With Ann, who has an email, and Bob, who has none, this is "Bob". When everybody has one it is
   * empty, and the template leaves the warning out.
   */
  protected readonly noEmail = computed(() => this.namesWithout(this.byEmail()));
  protected readonly noMobile = computed(() => this.namesWithout(this.bySms()));

  /**
   * The change carries just the flag of the toggle that moved, so a tick for email leaves the one
   * for SMS as it was.
   */
  protected tick(client: NotifyClient, change: Pick<NotifyClient, 'checked' | 'checked_sms'>): void {
    const event = this.event();
    // Builds a new list with a copy of the one client and keeps the order and the other entries.
    // The tick outlives a later change of the chosen clients, as notifyList takes over entries it
    // already knows by id.
    event.notifyInfo = event.notifyInfo.map((other) => (other.id === client.id ? { ...other, ...change } : other));
  }

  /**
   * Compares by identity, not by id: the reached clients must come from the current notifyInfo.
   * Copies of them would all be named as missing.
   */
  private namesWithout(reached: readonly NotifyClient[]): string {
    return this.event()
      .notifyInfo.filter((client) => !reached.includes(client))
      .map(({ name }) => name)
      .join(', ');
  }
}
