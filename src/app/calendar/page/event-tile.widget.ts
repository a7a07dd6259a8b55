import { Component, computed, input, viewChild } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { Calendar } from '#core/models/calendar/calendar';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { Trainer } from '#core/models/account/trainer';
import { EventItemComponent } from '../widgets/event-item.widget';

/** An event in the day view: its row on the colour of its category. */
@Component({
  selector: 'app-calendar-event-component',
  imports: [EventItemComponent],
  host: {
    '[style.height.px]': 'height()',
    '[style.background-color]': 'category()?.color || DEFAULT_COLOR',
    '[style.color]': 'category()?.color_text || DEFAULT_COLOR_TEXT',
    '[class.cancelled]': 'event().cancelled',
    '(click)': 'row().onClick(true)',
  },
  template: `
    <app-event-item-component
      isCalendarEvent
      isCalendarDayView
      [isLessThan1Hour]="height() < MIN_EVENT_HEIGHT"
      [event]="event()"
      [trainers]="trainers()"
      [locations]="locations()"
      [categories]="categories()"
    />
    @if (row().isUnreconciled()) {
      <i class="open" role="img" aria-label="Not reconciled"></i>
    }
  `,
  styles: `
    :host {
      position: absolute;
      overflow: hidden;
      cursor: pointer;
      /* Paler than the category itself. */
      background-image: linear-gradient(rgb(255 255 255 / 30%) 0 0);
      border: 1px solid var(--surface);
      border-radius: 6px;
    }

    :host:has(:focus-visible) {
      outline: 2px solid var(--brand-ink);
      outline-offset: -2px;
    }

    .open {
      position: absolute;
      top: 5px;
      right: 5px;
      width: 8px;
      height: 8px;
      background: var(--warning);
      border-radius: 50%;
    }
  `,
})
export class CalendarEventComponent {
  readonly event = input.required<CalendarEventModel>();
  readonly height = input<number>(Calendar.MIN_EVENT_HEIGHT);
  readonly trainers = input<readonly Trainer[]>([]);
  readonly locations = input<readonly EventLocation[]>([]);
  readonly categories = input<readonly EventCategory[]>([]);

  protected readonly row = viewChild.required(EventItemComponent);
  protected readonly category = computed(() => findById(this.categories(), this.event().category_id));
  protected readonly MIN_EVENT_HEIGHT = Calendar.MIN_EVENT_HEIGHT;
  protected readonly DEFAULT_COLOR = EventCategory.DEFAULT_COLOR;
  protected readonly DEFAULT_COLOR_TEXT = EventCategory.DEFAULT_COLOR_TEXT;
}
