import { Component, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Event } from '#core/models/calendar/event';

/** What a class is about, and until when a booking can be cancelled. Shows nothing for an event that says neither. */
@Component({
  selector: 'app-description',
  imports: [IonIcon],
  template: `
    @if (event().big_description; as description) {
      <section class="card">
        <h2>
          <button [attr.aria-expanded]="!isShort()" (click)="isShort.set(!isShort())">
            Class Description
            <ion-icon [name]="isShort() ? 'chevron-down-outline' : 'chevron-up-outline'" aria-hidden="true" />
          </button>
        </h2>
        <p [class.short]="isShort()">{{ description }}</p>
      </section>
    }
    @if (event().class_cancellation_policy; as policy) {
      <section class="card">
        <h2>Cancellation Policy</h2>
        <p>{{ policy }} {{ event().class_cancellation_policy_type }} before class starts</p>
      </section>
    }
  `,
  styles: `
    section {
      padding: var(--space-3) var(--space-4);
    }

    h2 {
      margin: 0;
      font-size: var(--text-m);
      font-weight: 600;
    }

    button {
      display: flex;
      justify-content: space-between;
      align-items: center;
      width: 100%;
      min-height: var(--touch);
      margin: calc(-1 * var(--space-2)) 0;
      padding: 0;
      color: inherit;
      font: inherit;
      background: none;
    }

    p {
      margin: var(--space-1) 0 0;
      color: var(--ink-soft);
      white-space: pre-line;
      overflow-wrap: anywhere;
    }

    .short {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class DescriptionComponent {
  readonly event = input.required<Event>();
  protected readonly isShort = signal(true);
}
