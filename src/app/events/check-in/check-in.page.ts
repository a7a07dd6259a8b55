import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { CheckInRow, EventService } from '#calendar/data/event.service';
import { injectAttendees } from '#calendar/widgets/attendees';
import { Text } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { DATE_TIME_PATTERN } from '#core/format/dates';
import { DateTime, DateTimePipe } from '#core/ui/display/date-time.pipe';
import { Event } from '#core/models/calendar/event';
import { toPhotoUrl } from '#core/models/value-parsers';
import { injectHandOver } from '#core/page/hand-over';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage, listState, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { EventHead } from '../event-head.widget';
import { injectReadEvent } from '../read-event';
import { lastingMarks, marked, Marks, rowsFrom, withMark } from './check-in-rows';

/** The record with what its row says. */
export type CheckInEvent = Omit<Event, 'duration'> & {
  readonly title: Text;
  readonly price: string;
  readonly photo: string;
  readonly first: string;
  readonly last: string;
  readonly locationName: string;
  readonly duration: string;
};

/** Who came to an event, and who did not. */
@Component({
  selector: 'app-check-in',
  imports: [AvatarRandomComponent, DateTimePipe, EventHead, Frame, IonButton, IonIcon, List, PlainPipe, Row],
  template: `
    <app-frame
      title="Client check-in"
      [slice]="rows"
      [back]="goBack"
      [action]="rows.items.length ? 'Save check in' : undefined"
      (confirm)="save()"
    >
      <app-event-head
        [title]="event().title"
        [startTime]="event().date | dateTime: DateTime.START_TIME_DETAILS : DATE_TIME_PATTERN : event().duration"
        [photo]="event().photo"
        [first]="event().first"
        [last]="event().last"
        [location]="event().locationName"
        [priceLabel]="isPriceHidden ? '' : 'Rate'"
        [price]="event().price"
      />
      @if (event().id) {
        <app-list
          emptyText="No clients yet"
          emptyImage="assets/img/upcoming_events_empty.svg"
          [load]="load"
          [placeholders]="event().event_clients.length"
          [trackBy]="idOf"
        >
          <div *appRow="let row of rows" class="client">
            @let shown = withMark(row, marks());
            <app-avatar-random-component
              [src]="toPhotoUrl(row.photo_filename_webpath)"
              [first]="row.client_first"
              [last]="row.client_last"
              [color]="row.avatar_color"
              [isClient]="true"
            />
            <b>{{ row.client_first | plain }} {{ row.client_last | plain }}</b>
            @for (kind of MARKS; track kind.field) {
              <button
                [class]="kind.field"
                [attr.aria-label]="kind.label + ': ' + (row.client_first + ' ' + row.client_last | plain)"
                [attr.aria-pressed]="!!shown[kind.field]"
                (click)="mark(row, kind.field)"
              >
                <ion-icon aria-hidden="true" [name]="kind.icon" />
              </button>
            }
          </div>
          @if (mayChange()) {
            <ion-button empty fill="outline" (click)="chooseClients()">Add client</ion-button>
          }
        </app-list>
      }
      @if (mayChange() && rows.items.length) {
        <ion-button class="more" fill="clear" (click)="chooseClients()">Add/remove client</ion-button>
      }
    </app-frame>
  `,
  styles: `
    .client {
      display: flex;
      gap: var(--space-1);
      align-items: center;
      min-height: 60px;
      padding: var(--space-2) var(--space-2) var(--space-2) var(--space-4);
    }

    .client:not(:first-child) {
      border-top: 1px solid var(--line);
    }

    b {
      flex: 1;
      min-width: 0;
      margin-inline-start: var(--space-2);
      font-weight: 600;
      overflow-wrap: anywhere;
    }

    button {
      flex: none;
      width: var(--touch);
      height: var(--touch);
      color: var(--ink-soft);
      font-size: 24px;
      background: none;
      border-radius: 50%;
    }

    .checked_in[aria-pressed='true'] {
      color: var(--surface);
      background: var(--success);
    }

    .checked_out[aria-pressed='true'] {
      color: var(--surface);
      background: var(--danger);
    }

    .more {
      display: block;
      margin: 0 var(--gutter) var(--space-4);
    }
  `,
})
export class EventCheckInPage {
  private readonly business = inject(BusinessService);
  private readonly chooseAttendees = injectAttendees();
  private readonly eventService = inject(EventService);
  private readonly navigation = inject(NavController);
  private readonly readEvent = injectReadEvent();
  private readonly run = injectRun();
  private readonly state = inject(StateService);

  protected readonly DATE_TIME_PATTERN = DATE_TIME_PATTERN;
  protected readonly DateTime = DateTime;
  protected readonly MARKS = [
    { field: 'checked_out', icon: 'thumbs-down-outline', label: 'Did not come' },
    { field: 'checked_in', icon: 'thumbs-up-outline', label: 'Came' },
  ] as const;
  protected readonly toPhotoUrl = toPhotoUrl;
  protected readonly idOf = ({ event_client_id }: CheckInRow) => event_client_id;

  /** As the list had it, until it has loaded. */
  protected readonly event = signal(injectHandOver('/event-check-in').event);
  protected readonly rows = listState<CheckInRow>({ pageSize: 0 });
  protected readonly mayChange = computed(
    () => !this.event().disabled_edition && !this.business.isReconciledStatus(this.event().reconcile_status),
  );
  protected readonly isPriceHidden =
    this.state.globalState.user.hide_schedule_rate || this.business.isBookingPriceHidden();

  protected readonly withMark = withMark;
  protected readonly marks = signal<Marks>({});

  protected readonly load: LoadPage<CheckInRow> = async () => {
    const { id } = this.event();
    const [current, answer] = await Promise.all([this.readEvent(id), this.eventService.getClientsEventCheckIn(id)]);
    if (current?.display) this.event.set(Object.assign(new Event(), current.event, current.display));
    const rows = this.rowsIn(answer);
    this.marks.update((marks) => lastingMarks(marks, rows, this.event().event_clients));
    return rows;
  };

  private readonly rowsIn = (answer: Awaited<ReturnType<EventService['getClientsEventCheckIn']>>) =>
    rowsFrom(rowsOf(answer), this.event().event_clients);

  protected mark(row: CheckInRow, kind: 'checked_in' | 'checked_out'): void {
    this.marks.update((marks) => marked(row, kind, marks));
  }

  protected async chooseClients(): Promise<void> {
    if (await this.chooseAttendees(this.event())) this.rows.markStale();
  }

  protected async save(): Promise<boolean> {
    return !!(await this.run({
      // A colleague at the same door has marked others.
      send: async () => {
        const rows = this.rowsIn(await this.eventService.getClientsEventCheckIn(this.event().id));
        return this.eventService.saveClientsEventCheckIn(rows.map((row) => withMark(row, this.marks())));
      },
      expect: 'present',
      done: 'Attendance changes saved',
      changes: ['events', 'money'],
      next: this.goBack,
    }));
  }

  protected readonly goBack = () =>
    this.navigation.navigateBack(this.state.previousRoute ?? '/tabs/dashboard/upcoming');
}

export const EventCheckInPageModule: Routes = [{ path: '', component: EventCheckInPage }];
