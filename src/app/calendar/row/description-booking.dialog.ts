import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { DescriptionComponent } from '../widgets/description.widget';
import { EventInfoBoxComponent, InfoBoxEvent } from '../widgets/event-info-box.widget';

/** Tells a client about a class before it is booked. The result says that the client goes on. */
@Component({
  selector: 'app-description-booking',
  imports: [DescriptionComponent, EventInfoBoxComponent, Frame],
  template: `
    <app-frame title="Book class" action="Book" (confirm)="dialog.close(true)">
      <app-event-info-box-component [event]="event()" isBooking />
      <app-description [event]="event()" />
    </app-frame>
  `,
})
export class DescriptionBookingComponent {
  readonly event = input.required<InfoBoxEvent>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);
}
