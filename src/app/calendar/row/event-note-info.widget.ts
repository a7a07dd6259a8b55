/*
 * Shows the workout notes and the other notes of one event in two cards, under a title that
 * depends on whether the event is a class. Both texts take the same path: linkify runs on the raw
 * note first, and the markup pipe then turns its result into what is bound as inner HTML. Nothing
 * is loaded or changed here, so the event must arrive with its notes.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '../../core/feedback/dialog.service';
import { FuncService } from '../../core/format/func.service';
import { Event } from '../../core/models/event';
import { Frame } from '../../core/ui/frame';
import { MarkupPipe } from '../../core/ui/markup.pipe';

/** The notes that a trainer has written for the clients of an event. */
@Component({
  selector: 'app-event-note-info-component',
  imports: [Frame, MarkupPipe],
  template: `
    <app-frame [title]="event().is_class ? 'Class notes' : 'Session notes'">
      <section class="card">
        <h2>Workout notes</h2>
        <p [innerHTML]="func.linkify(event().workout_plan) | markup"></p>
      </section>
      <section class="card">
        <h2>Other notes</h2>
        <p [innerHTML]="func.linkify(event().notes) | markup"></p>
      </section>
    </app-frame>
  `,
  styles: `
    section {
      min-height: 100px;
      padding: var(--space-4);
    }

    h2 {
      margin: 0 0 var(--space-2);
      font-size: var(--text-m);
      font-weight: 600;
    }

    p {
      margin: 0;
      overflow-wrap: anywhere;
      user-select: text;
    }
  `,
})
export class EventNoteInfoComponent {
  readonly event = input.required<Event>();
  readonly dialog = inject<DialogRef>(DialogRef);
  /**
   * Protected rather than private, because the template calls it for both notes.
   */
  protected readonly func = inject(FuncService);
}
