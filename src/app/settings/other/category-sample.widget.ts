import { Component, input } from '@angular/core';
import { EventCategory } from '#core/models/calendar/event-category';
import { ListEntry } from './list-kinds';

/** How the events of a category look in the calendar. */
@Component({
  selector: 'app-category-sample',
  host: {
    'aria-hidden': 'true',
    '[style.background-color]': 'category().color || DEFAULTS.DEFAULT_COLOR',
    '[style.color]': 'category().color_text || DEFAULTS.DEFAULT_COLOR_TEXT',
  },
  template: 'Text',
  styles:
    ':host { flex: none; padding: var(--space-2) var(--space-3); font-weight: 600; border-radius: var(--round-s) }',
})
export class CategorySample {
  readonly category = input.required<ListEntry>();
  protected readonly DEFAULTS = EventCategory;
}
