import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { Event } from '#core/models/calendar/event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { Near } from '#core/ui/lists/near.directive';
import { EventItemComponent } from './event-item.widget';
import { bookingClassNumber } from './booking-class-number';

/** Rows that are drawn together: about as many as a phone shows. */
export const BLOCK = 6;
/** The usual height, which rows take up before they are drawn. */
const ROW_HEIGHT = 73;

/** The events of one day as rows, drawn as they come near the part of the list that shows. */
@Component({
  selector: 'app-event-rows',
  imports: [EventItemComponent, Near],
  host: { class: 'card' },
  template: `
    @for (block of blocks(); track $index) {
      @if (drawn().has($index)) {
        @for (event of block; track event.id) {
          <app-event-item-component
            isCalendarEvent
            [event]="event"
            [trainers]="trainers()"
            [locations]="locations()"
            [categories]="categories()"
            [isClasses]="isClasses()"
            [numOfClassBookings]="bookings()"
            (refresh)="getEvents.emit()"
          />
        }
      } @else {
        <div [style.height.px]="block.length * ROW_HEIGHT" [appNear]="block" (near)="draw($index)"></div>
      }
    }
  `,
})
export class EventRows {
  readonly events = input.required<readonly Event[]>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  readonly categories = input<readonly EventCategory[]>([]);
  readonly isClasses = input(false);
  /** Its first rows show at once. */
  readonly isOnTop = input(false);
  readonly getEvents = output();

  protected readonly ROW_HEIGHT = ROW_HEIGHT;
  private readonly isNear = linkedSignal(this.isOnTop);
  protected readonly blocks = computed(() => {
    const events = this.events();
    // A day that is far away is one empty block.
    if (!this.isNear()) return [events];
    const starts = Array.from({ length: Math.ceil(events.length / BLOCK) }, (_, index) => index * BLOCK);
    return starts.map((start) => events.slice(start, start + BLOCK));
  });
  protected readonly drawn = linkedSignal<ReadonlySet<number>>(() => new Set(this.isOnTop() ? [0] : []));
  protected readonly bookings = computed(() => bookingClassNumber(this.events()));

  protected draw(index: number): void {
    if (this.isNear()) this.drawn.update((drawn) => new Set([...drawn, index]));
    else this.isNear.set(true);
  }
}
