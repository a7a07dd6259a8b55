import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogService } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { StateService } from '#core/state/state.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { FactLine } from '#core/ui/display/fact-line';
import { NamePipe, PlainPipe } from '#core/ui/display/name.pipe';
import { EventDisplay } from '../row/event-display';
import { EventNoteInfoComponent } from './event-note-info.dialog';
import { eventTimes } from '../row/event-times';

/** An event with what its row says, as far as the opener knows it. */
export type InfoBoxEvent = Event &
  Partial<Pick<EventDisplay, 'photo' | 'first' | 'last' | 'avatar_color' | 'locationName' | 'price' | 'bookedInfo'>> & {
    /** Asked for by the client, and not agreed to yet. */
    readonly isSessionRequest?: boolean;
  };

/** A session or class as a client reads about it, before booking and afterwards. */
@Component({
  selector: 'app-event-info-box-component',
  imports: [AvatarRandomComponent, FactLine, IonButton, NamePipe, PlainPipe],
  template: `
    @let event = this.event();
    <div class="card">
      <header>
        <app-avatar-random-component
          [src]="event.photo"
          [first]="event.first"
          [last]="event.last"
          [color]="event.avatar_color"
          [isClient]="false"
          [size]="48"
        />
        <div>
          <h2 [innerHTML]="name() | name"></h2>
          <p><app-fact-line [text]="times()?.startTime" /></p>
          <p>Trainer: {{ event.first | plain }} {{ event.last | plain }}</p>
        </div>
      </header>
      <dl>
        @if (event.locationName) {
          <div>
            <dt>Location</dt>
            <dd [innerHTML]="event.locationName | name"></dd>
          </div>
        }
        @if (!isPriceHidden() && (event.bookedInfo || event.price); as price) {
          <div>
            <dt>Price</dt>
            <dd>{{ price }}</dd>
          </div>
        }
        @if (spacesLeft()) {
          <div>
            <dt>Spaces left</dt>
            <dd>{{ spacesLeft() }}</dd>
          </div>
        }
        <div class="date">
          <dt>Date</dt>
          <dd>{{ times()?.dayMonth }}</dd>
        </div>
        <div>
          <dt>Start time</dt>
          <dd>{{ times()?.time }}</dd>
        </div>
        <div>
          <dt>Duration</dt>
          <dd>{{ times()?.length }}</dd>
        </div>
      </dl>
      @if (event.is_cancellation_pending_exist) {
        <p class="notify no-margin">Cancellation pending</p>
      } @else if (event.is_booked) {
        <p class="notify no-margin">Booked in</p>
      }
      @if (event.isSessionRequest) {
        @if (event.notes) {
          <h3>Description</h3>
          <p class="notes">{{ event.notes }}</p>
        }
      } @else if (!isBooking() && (event.workout_plan || event.notes)) {
        <ion-button expand="block" fill="outline" (click)="openNotes()">Notes</ion-button>
      }
    </div>
  `,
  styles: `
    .card {
      padding: var(--space-4);
    }

    header {
      display: flex;
      gap: var(--space-3);
      align-items: center;
    }

    header div {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    h2,
    h3,
    p {
      margin: 0;
    }

    h2 {
      font-size: var(--text-l);
      font-weight: 600;
    }

    header p,
    dt {
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    dl {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(max(5.75rem, 30%), 1fr));
      gap: var(--space-4) var(--space-3);
      margin: var(--space-4) 0 0;
    }

    .date {
      grid-column-start: 1;
    }

    dd {
      margin: 0;
      overflow-wrap: anywhere;
      font-weight: 500;
    }

    .card .notify,
    h3,
    ion-button {
      margin: var(--space-4) 0 0;
    }

    h3 {
      font-size: var(--text-m);
      font-weight: 600;
    }

    .notes {
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
  `,
})
export class EventInfoBoxComponent {
  readonly event = input.required<InfoBoxEvent>();
  /** The client is about to book: notes are for those who come. */
  readonly isBooking = input(false, { transform: booleanAttribute });

  private readonly state = inject(StateService);
  private readonly dialogs = inject(DialogService);
  protected readonly times = computed(() => (this.event().id ? eventTimes(this.event()) : undefined));
  protected readonly name = computed(() => {
    const { description, is_class, session_template_name } = this.event();
    return (is_class && description) || session_template_name || '';
  });
  protected readonly spacesLeft = computed(
    () =>
      this.state.globalState.clientSettings.display_class_left_spaces && this.event().event_settings.class_left_spaces,
  );
  protected readonly isPriceHidden = computed(
    () => this.event().is_class && this.state.globalState.user.hide_schedule_rate,
  );

  protected openNotes(): void {
    void this.dialogs.open(EventNoteInfoComponent, { event: this.event() });
  }
}
