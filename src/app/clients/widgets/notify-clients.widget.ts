import { Component, computed, input } from '@angular/core';
import { serverHtml } from '#core/format/server-html';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { disableNotifyMessage, hasMobile, NotifyClient, NotifyForm } from '../data/notify-rules';

const WAYS = [
  {
    use: 'notify_clients',
    tick: 'checked',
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
  selector: 'app-notify-clients',
  imports: [AvatarRandomComponent, Card, PlainPipe, Switch],
  template: `
    <app-card heading="Notify clients">
      @if (message()) {
        <p class="notify notify-danger">{{ message() }}</p>
      } @else {
        @for (way of ways(); track way.use) {
          <app-switch
            [label]="way.title"
            [note]="way.isOff ? serverHtml(event().smsBalanceError) : undefined"
            [disabled]="way.isOff"
            [checked]="way.isOn"
            (checkedChange)="event()[way.use] = !!$event"
          />
          @if (way.isOn && way.unreached) {
            <p class="notify notify-danger">
              {{ way.missing }} <b>{{ way.unreached | plain }}</b>
            </p>
          }
          @if (way.isOn && way.reached.length) {
            <p class="columns label">{{ way.choose }}</p>
            @for (client of way.reached; track client.id) {
              <app-switch
                [note]="way.tick === 'checked' ? serverHtml(client.client_sent_book_email) : undefined"
                [checked]="!!client[way.tick]"
                (checkedChange)="tick(client, way.tick, !!$event)"
              >
                <span class="person">
                  <app-avatar-random-component
                    [isClient]="true"
                    [src]="client.photo_filename_webpath"
                    [first]="client.first"
                    [last]="client.last"
                  />
                  {{ client.name | plain }}
                </span>
              </app-switch>
            }
          }
        }
      }
    </app-card>
  `,
})
export class NotifyClientsWidget {
  readonly event = input.required<NotifyForm>();

  protected readonly serverHtml = serverHtml;
  protected readonly message = computed(() => disableNotifyMessage(this.event()));
  protected readonly ways = computed(() => {
    const event = this.event();
    return WAYS.map((way) => {
      const isOff = way.use === 'notify_clients_sms' && event.smsBalance === 0;
      const unreached = event.notifyInfo.flatMap((client) => (way.canReach(client) ? [] : client.name)).join(', ');
      return {
        ...way,
        isOff,
        isOn: event[way.use] && !isOff,
        reached: event.notifyInfo.filter(way.canReach),
        unreached,
      };
    });
  });

  protected tick(client: NotifyClient, field: 'checked' | 'checked_sms', isTicked: boolean): void {
    const event = this.event();
    event.notifyInfo = event.notifyInfo.map((other) =>
      other.id === client.id ? { ...other, [field]: isTicked } : other,
    );
  }
}
