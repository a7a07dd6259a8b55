/*
 * Sums up a class in a popup and closes with the client's choice, 'one' or 'several', while Cancel
 * goes back without either. Name, time, location and price come from the event, and the class
 * details in the booking info decide whether the places and the price appear. The component books
 * nothing itself; acting on the result is left to whoever opened the dialog.
 */
import { Component, computed, inject, input } from '@angular/core';
import { addSeconds, format } from 'date-fns';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { BookingInfo } from '#core/models/calendar/booking-info';
import { Popup } from '#core/ui/layout/popup';
import { NamePipe, ServerPipe } from '#core/ui/display/name.pipe';
import { ShownEvent } from './event-display';

/** Asks a client who taps a class of a series whether to book it alone or several of them. */
@Component({
  selector: 'app-event-book-class-options-component',
  imports: [IonButton, IonIcon, NamePipe, Popup, ServerPipe],
  template: `
    <app-popup title="Class options">
      <dl>
        <div>
          <dt>Name:</dt>
          <dd [innerHTML]="event().title | name"></dd>
        </div>
        <div>
          <dt>Time:</dt>
          <dd>{{ time() }}</dd>
        </div>
        @if (event().locationName) {
          <div>
            <dt>Location:</dt>
            <dd [innerHTML]="event().locationName | name"></dd>
          </div>
        }
        @if (details()?.display_class_left_spaces && details()?.left_spaces_title; as places) {
          <dd [innerHTML]="places | server"></dd>
        }
        @if (event().price && !details()?.hide_schedule_rate) {
          <div>
            <dt>Cost:</dt>
            <dd>{{ event().price }}</dd>
          </div>
        }
      </dl>
      <div class="choices">
        <button class="main" (click)="dialog.close('one')">
          <ion-icon name="barbell-outline" aria-hidden="true" />Book class
        </button>
        <button (click)="dialog.close('several')">
          <ion-icon name="people-outline" aria-hidden="true" />Book multiple classes
        </button>
      </div>
      <ion-button foot fill="clear" (click)="dialog.back()">Cancel</ion-button>
    </app-popup>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: var(--space-1) var(--space-4);
      margin: 0;
    }

    dl > div {
      display: contents;
    }

    dt {
      color: var(--ink-soft);
    }

    dd {
      grid-column: 2;
      margin: 0;
      font-weight: 500;
    }

    .choices {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
      margin-top: var(--space-4);
    }

    button {
      display: grid;
      gap: var(--space-2);
      justify-items: center;
      padding: var(--space-4) var(--space-2);
      color: var(--ink);
      font: inherit;
      font-weight: 600;
      background: var(--gray-background);
      border: 1px solid var(--line);
      border-radius: var(--round-s);
    }

    .main {
      color: var(--brand-label-color);
      background: var(--brand-fill);
      border-color: var(--brand-fill);
    }

    ion-icon {
      font-size: 28px;
    }
  `,
})
export class EventBookClassOptionsComponent {
  /**
   * The record joined with what its row says. locationName and the formatted price come from the
   * row, while duration is still the record's number of seconds, which the time below needs.
   */
  readonly event = input.required<ShownEvent>();
  readonly bookingInfo = input.required<BookingInfo>();
  readonly dialog = inject<DialogRef<'one' | 'several'>>(DialogRef);

  /**
   * May be undefined, hence the optional chaining in the template. Without details the line about
   * places is left out, but the cost is shown, because only a set hide_schedule_rate hides it.
   */
  protected readonly details = computed(() => this.bookingInfo().class_details);
  /**
   * A start of '2026-03-10 18:30:00' with a duration of 3600 gives '6:30 PM - 7:30 PM'. No date is
   * shown, so a class that runs past midnight simply reads '11:30 PM - 12:30 AM'. The date-fns
   * format function throws on an invalid date, so start has to be a valid one by then.
   */
  protected readonly time = computed(() => {
    const start = parseDate(this.event().date, DATE_TIME_PATTERN);
    const end = addSeconds(start, this.event().duration);
    return `${format(start, 'h:mm a')} - ${format(end, 'h:mm a')}`;
  });
}
