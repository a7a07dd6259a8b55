import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { Frame } from '#core/ui/layout/frame';
import { EventNotesComponent } from './event-notes.widget';

/** What a trainer has written for the clients of an event. */
@Component({
  selector: 'app-event-note-info-component',
  imports: [EventNotesComponent, Frame],
  template: `
    <app-frame [title]="event().is_class ? 'Class notes' : 'Session notes'">
      <app-event-notes-component [event]="event()" [isClientApp]="true" />
    </app-frame>
  `,
})
export class EventNoteInfoComponent {
  readonly event = input.required<Event>();
  readonly dialog = inject<DialogRef>(DialogRef);
}
