/*
 * Draws the email and the SMS part of the notify block from one table, so that both share a single
 * piece of template. For each way the component splits the form's notifyInfo into clients it can
 * reach, who get a toggle, and the names of the rest, who go into a warning. Switches and ticks
 * are written back to the EventForm, which holds all the choices.
 */
import { Component, computed, input } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { EventForm, NotifyClient } from './event-form';
import { disableNotifyMessage, hasMobile } from './notify-clients';

/**
 * Here `use` names the switch on the form and `tick` the flag on each client; the template indexes
 * both objects with them. The const assertion keeps these names as literal types, without which
 * they would be plain strings and no valid keys.
 */
const WAYS = [
  {
    use: 'notify_clients',
    tick: 'checked',
    // A missing and an empty address both count as none.
    canReach: ({ email }: NotifyClient) => !!email,
    title: 'Send email now',
    missing: 'There are selected clients without an email address:',
    choose: 'Select clients to email:',
  },
  {
    use: 'notify_clients_sms',
    tick: 'checked_sms',
    canReach: hasMobile,
    title: 'Send SMS now',
    missing: 'There are selected clients without mobile phone numbers:',
    choose: 'Select clients to SMS:',
  },
] as const;

/** Whom of the chosen clients to tell about the booking when the event is saved. */
@Component({
  selector: 'app-event-notify',
  imports: [AvatarRandomComponent, IonToggle, PlainPipe],
  host: { class: 'card' },
  template: `
    <h3>Notify clients</h3>
    @if (message()) {
      <p class="notify notify-danger no-margin">{{ message() }}</p>
    } @else {
      @for (way of ways(); track way.use) {
        <ion-toggle
          justify="space-between"
          [checked]="event()[way.use]"
          (ionChange)="event()[way.use] = $event.detail.checked"
        >
          {{ way.title }}
        </ion-toggle>
        @if (event()[way.use]) {
          @if (way.unreached) {
            <p class="notify notify-danger no-margin">
              {{ way.missing }} <b>{{ way.unreached }}</b>
            </p>
          }
          @if (way.reached.length) {
            <p class="text-soft">{{ way.choose }}</p>
            @for (client of way.reached; track client.id) {
              <ion-toggle
                class="client"
                justify="space-between"
                [checked]="client[way.tick]"
                (ionChange)="tick(client, way.tick, $event.detail.checked)"
              >
                <span>
                  <app-avatar-random-component
                    [src]="client.photo_filename_webpath"
                    [first]="client.first"
                    [last]="client.last"
                  />
                  <span>
                    {{ client.name | plain }}
                    @if (way.tick === 'checked') {
                      <small class="text-soft">{{ client.client_sent_book_email }}</small>
                    }
                  </span>
                </span>
              </ion-toggle>
            }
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

  protected readonly message = computed(() => disableNotifyMessage(this.event()));
  /**
   * The same test, once plain and once negated, puts each client on exactly one side. If only the
   * second of Ann and Bob lacks an email, the email way has Ann in `reached` and "Bob" in
   * `unreached`.
   */
  protected readonly ways = computed(() => {
    const clients = this.event().notifyInfo;
    // Each run makes new objects, so the template tracks them by `use`; tracked by identity, the
    // toggles would be built anew after a recomputation.
    return WAYS.map((way) => ({
      ...way,
      reached: clients.filter(way.canReach),
      unreached: clients
        .filter((client) => !way.canReach(client))
        .map(({ name }) => name)
        .join(', '),
    }));
  });

  /**
   * The field comes from the way's `tick`, so one method serves both. The client is replaced by a
   * copy in a new list, with the other flag and the order kept.
   */
  protected tick(client: NotifyClient, field: 'checked' | 'checked_sms', isTicked: boolean): void {
    const event = this.event();
    event.notifyInfo = event.notifyInfo.map((other) =>
      other.id === client.id ? { ...other, [field]: isTicked } : other,
    );
  }
}
