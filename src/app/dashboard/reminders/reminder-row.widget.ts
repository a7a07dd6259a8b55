import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Reminder } from '#core/models/calendar/dashboard';
import { More } from '#core/ui/display/more';

/** Not an `app-list-row`, since a reminder is free text with line breaks. */
@Component({
  selector: 'app-reminder-row',
  imports: [IonIcon, More],
  host: { '[class.highlighted]': 'reminder().is_starred' },
  template: `
    <div>
      @if (reminder().is_starred) {
        <span class="only-read">Highlighted: </span>
      }
      <span class="pre-line">{{ reminder().description }}</span>
      <small class="text-small">{{ reminder().dateDisplay }}</small>
    </div>
    <button
      type="button"
      class="icon-button"
      aria-label="Done"
      [attr.aria-description]="reminder().description"
      (click)="done.emit()"
    >
      <ion-icon name="checkmark-outline" aria-hidden="true" />
    </button>
    <app-more [of]="reminder().description" (click)="menu.emit()" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding: var(--space-3) var(--space-1) var(--space-3) var(--space-4);
    }

    :host(:not(:last-child)) {
      border-bottom: 1px solid var(--line);
    }

    div {
      flex: 1;
      overflow-wrap: anywhere;
    }

    small {
      display: block;
      color: var(--ink-soft);
    }

    :host(.highlighted) {
      --ink-soft: var(--ion-color-primary-contrast);
      color: var(--ink-soft);
      background: var(--ion-color-primary);
    }
  `,
})
export class ReminderRow {
  readonly reminder = input.required<Reminder>();
  readonly done = output();
  readonly menu = output();
}
