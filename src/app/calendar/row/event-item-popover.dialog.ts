/*
 * Shows a trainer the actions for one event under a short header. The header texts come from the
 * display values worked out for the row, while the event itself supplies the cancelled state, the
 * reason and the basis for the menu. The entries are built by eventActions, and the dialog's
 * result is typed as one of its keys. None of the actions is carried out here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Menu } from '#core/ui/layout/menu';
import { FactLine } from '#core/ui/display/fact-line';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { EventAction, eventActions } from './event-actions';
import { EventDisplay } from './event-display';

/** What a trainer may do with an event, below a few words on which one it is. */
@Component({
  selector: 'app-event-item-popover-component',
  imports: [AvatarRandomComponent, FactLine, Menu, NamePipe, PlainPipe],
  host: { class: 'ion-page' },
  template: `
    @let display = eventDisplay();
    <header>
      <div class="when">
        <strong>{{ display.time }}</strong>
        <app-avatar-random-component
          [src]="display.photo"
          [first]="display.first"
          [last]="display.last"
          [color]="display.avatar_color"
          [isClient]="false"
          [size]="28"
        />
      </div>
      <div>
        <h2>
          <span [class.crossed]="event().cancelled" [innerHTML]="display.title | name"></span>
          <small>{{ display.waitingInfo }}</small>
        </h2>
        <p [class.crossed]="event().cancelled"><app-fact-line [text]="facts() | plain" /></p>
        @if (event().cancellation_reason; as reason) {
          <p>Canceled: {{ reason | plain }}</p>
        }
      </div>
    </header>
    <app-menu leave="Close" [entries]="entries()" />
  `,
  styles: `
    :host {
      background: var(--surface);
    }

    header {
      display: flex;
      flex: none;
      gap: var(--space-3);
      align-items: baseline;
      padding: var(--space-4);
      border-bottom: 1px solid var(--line);
    }

    div {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    /* The trainer below the time, as in the row. */
    .when {
      display: grid;
      flex: none;
      gap: var(--space-1);
      font-size: var(--text-s);
      white-space: nowrap;
    }

    h2,
    p {
      margin: 0;
    }

    h2 {
      font-size: var(--text-m);
      font-weight: 600;
    }

    p,
    small {
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    small {
      margin-inline-start: var(--space-1);
    }

    .crossed {
      text-decoration: line-through;
    }
  `,
})
export class EventItemPopoverComponent {
  readonly event = input.required<Event>();
  /**
   * Has to be made from the same event as the input above. Nothing here compares the two, so a
   * mismatch would put one event's header over another's menu.
   */
  readonly eventDisplay = input.required<EventDisplay>();
  /**
   * Left at false, the menu follows the rules for lists: no lock on reconciled events and no
   * Unreconcile.
   */
  readonly isCalendarEvent = input(false);
  readonly dialog = inject<DialogRef<EventAction>>(DialogRef);

  /**
   * Injected once as a field because inject needs an injection context, which the computed below
   * no longer has when it runs.
   */
  private readonly business = inject(BusinessService);
  protected readonly entries = computed(() => eventActions(this.event(), this.isCalendarEvent(), this.business));
  /**
   * Empty parts are dropped before joining, so no separator is left dangling. A class may read
   * 'Studio | $20 | 60 mins | 3/10', and a session without a location or visible price just '60
   * mins'.
   */
  protected readonly facts = computed(() => {
    const { locationName, shownPrice, duration, subTitle } = this.eventDisplay();
    return [locationName, shownPrice, duration, subTitle].filter(Boolean).join(' | ');
  });
}
