import { booleanAttribute, Component, computed, input } from '@angular/core';
import { Event } from '#core/models/calendar/event';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { NoteText } from './note-text.widget';

const NOTES = [
  { field: 'workout_plan', label: 'Workout notes', badge: 'visible to client' },
  { field: 'notes', label: 'Other notes', badge: 'visible to client' },
  { field: 'reconcile_private_notes', label: 'Private notes', badge: 'hidden' },
] as const;

/** The notes of an event: trainers write them into the record, clients read those that are meant for them. */
@Component({
  selector: 'app-event-notes-component',
  imports: [NoteText, TextAreaContentHeightDirective, TextDirective],
  template: `
    @for (note of NOTES; track note.field) {
      @if (!isClientApp()) {
        <section class="card">
          <header>
            <button (mousedown)="$event.preventDefault()" (click)="toggleFocus(text)">{{ note.label }}</button>
            <span class="badge" [class.hidden]="note.badge === 'hidden'">{{ note.badge }}</span>
          </header>
          <textarea
            #text
            class="control"
            appTextAreaContentHeight
            rows="3"
            maxlength="500"
            [attr.aria-label]="note.label"
            [disabled]="isLocked()"
            [(text)]="event()[note.field]"
          ></textarea>
        </section>
      } @else if (note.badge !== 'hidden') {
        <section class="card">
          <h2>{{ note.label }}</h2>
          <app-note-text [text]="event()[note.field]" />
        </section>
      }
    }
  `,
  styles: `
    section {
      padding: var(--space-3) var(--space-4) var(--space-4);
    }

    header {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      justify-content: space-between;
    }

    button {
      flex: 1;
      min-height: var(--touch);
      padding: 0;
      text-align: start;
      background: none;
    }

    button,
    h2 {
      font-size: var(--text-m);
      font-weight: 600;
    }

    h2 {
      margin: 0 0 var(--space-2);
    }

    .badge {
      padding: 2px var(--space-2);
      color: var(--success);
      font-size: var(--text-s);
      background: var(--success-background);
      border-radius: var(--round-s);
    }

    .badge.hidden {
      color: var(--danger);
      background: var(--danger-background);
    }

    textarea {
      display: block;
      resize: none;
    }
  `,
})
export class EventNotesComponent {
  readonly event = input.required<Event>();
  readonly isClientApp = input(false, { transform: booleanAttribute });

  protected readonly NOTES = NOTES;
  protected readonly isLocked = computed(() => {
    const { disabled_edition, prevent_editing_past_reconciled_bookings } = this.event();
    return disabled_edition || !!prevent_editing_past_reconciled_bookings;
  });

  /** A second tap puts the keyboard away. */
  protected toggleFocus(text: HTMLTextAreaElement): void {
    if (document.activeElement === text) text.blur();
    else text.focus();
  }
}
