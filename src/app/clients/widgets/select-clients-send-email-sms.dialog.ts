import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { NotifyForm, NotifyMembers, notifyMembers } from '../data/notify-rules';
import { NotifyClientsWidget } from './notify-clients.widget';

/** Asks whom of an event's attendees to e-mail and to text. */
@Component({
  selector: 'app-select-clients-send-email-sms-modal',
  imports: [Frame, NotifyClientsWidget],
  template: `
    <app-frame title="Select Client Send Email And SMS" action="Save" (confirm)="dialog.close(membersOf(event()))">
      <app-notify-clients [event]="event()" />
    </app-frame>
  `,
})
export class SelectClientsSendEmailSmsModalComponent {
  readonly event = input.required<NotifyForm>();
  readonly dialog = inject<DialogRef<NotifyMembers>>(DialogRef);

  protected readonly membersOf = notifyMembers;
}
