import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, output, signal, TemplateRef } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClockService } from '#core/data/clock.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { onEnter } from '#core/page/on-enter';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import {
  arrangeEntries,
  AssignedWorkout,
  RestDay,
  toAssignedWorkout,
  toRestDay,
  WorkoutEntry,
  WorkoutTab,
} from '../data/assigned-workouts';
import { ClientWorkoutsService } from '../data/client-workouts.service';
import { recordDeed } from '../data/record-request';
import { injectByDay, SortOrder } from '../data/training-days';
import { WorkoutService } from '../data/workout.service';

const PAGE_SIZE = 10;

/**
 * What a tab has loaded. A plan comes on many days, so its id is no key; and an assignment gets another plan when it is
 * edited.
 */
const newTab = () => ({
  entries: listState<WorkoutEntry>({
    pageSize: PAGE_SIZE,
    keyOf: (entry) => (entry.is_rest_day ? `rest ${entry.id}` : `${entry.assign_id || entry.id} ${entry.day}`),
  }),
  restDays: signal<readonly RestDay[]>([]),
});

/**
 * One tab of a client's workouts by day, with the rest days. Each tab that was shown keeps its rows until the next
 * visit of the page. What carries `empty` shows in the empty state.
 */
@Component({
  selector: 'app-workout-list',
  imports: [Badge, IonIcon, List, ListRow, NgTemplateOutlet, PlainPipe, Row],
  template: `
    <app-list
      [load]="load()"
      [query]="[clientId(), workoutType() === 'unscheduled' ? isArchived() : sortOrder()]"
      [arrange]="arrange"
      [groupBy]="byDay.key"
      [groupTitle]="byDay.title"
      [groupBadge]="byDay.badge"
      [placeholders]="3"
      [emptyText]="emptyText() ?? 'You have no ' + workoutType() + ' workouts'"
      emptyImage="assets/img/client_workouts_empty.svg"
      moreText="Loading more..."
    >
      <div *appRow="let entry of entries" class="entry">
        @if (entry.is_rest_day) {
          <app-list-row
            icon="bed-outline"
            tone="neutral"
            title="Rest day"
            [isButton]="hasRestDayMenu()"
            [hasMenu]="hasRestDayMenu()"
            (open)="openRestDay.emit(entry)"
            (menu)="openRestDay.emit(entry)"
          />
        } @else {
          @let end = hasEnd()(entry) ? rowEnd() : undefined;
          @if (entry.day) {
            <button
              type="button"
              class="icon-button"
              role="checkbox"
              [attr.aria-checked]="isDone()(entry)"
              [attr.aria-label]="'Completed: ' + (entry.name | plain)"
              (click)="onCompletedWorkout(entry)"
            >
              <ion-icon [name]="isDone()(entry) ? 'checkmark-circle-outline' : 'ellipse-outline'" aria-hidden="true" />
            </button>
          }
          <app-list-row
            isButton
            [icon]="entry.program_client_assign_id ? 'trophy-outline' : 'barbell-outline'"
            [title]="entry.name"
            [endIcon]="end ? '' : undefined"
            (open)="openWorkoutPreview.emit(entry)"
          >
            @if (!isTrue(entry.is_active)) {
              <app-badge>archived</app-badge>
            }
          </app-list-row>
          <ng-container *ngTemplateOutlet="end ?? null; context: { $implicit: entry }" />
        }
      </div>
      <ng-content select="[empty]" ngProjectAs="[empty]" />
    </app-list>
  `,
  styles: `
    .entry {
      display: flex;
      align-items: center;
    }

    .entry + .entry {
      border-top: 1px solid var(--line);
    }

    app-list-row {
      flex: 1;
      min-width: 0;
    }

    [role='checkbox'] {
      margin-inline: var(--space-2) calc(-1 * var(--space-3));
      z-index: 1;
    }

    [role='checkbox'] ion-icon {
      font-size: 30px;
    }

    [aria-checked='true'] {
      color: var(--success);
    }
  `,
})
export class WorkoutListComponent {
  readonly workoutType = input.required<WorkoutTab>();
  readonly clientId = input.required<string>();
  readonly sortOrder = input<SortOrder>('asc');
  /** The archived ones of the unscheduled workouts, or the active ones. Without it, all that the server lists. */
  readonly isArchived = input<boolean>();
  /** Whether the check mark is set. */
  readonly isDone = input((workout: AssignedWorkout) => isTrue(workout.is_completed_workout));
  readonly emptyText = input<string>();
  readonly hasRestDayMenu = input(false, { transform: booleanAttribute });
  /** Further controls beside each workout. */
  readonly rowEnd = input<TemplateRef<{ $implicit: AssignedWorkout }>>();
  readonly hasEnd = input<(workout: AssignedWorkout) => boolean>(() => true);
  readonly openWorkoutPreview = output<AssignedWorkout>();
  readonly openRestDay = output<RestDay>();

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  private readonly tabs = { upcoming: newTab(), past: newTab(), unscheduled: newTab() };
  private readonly tab = computed(() => this.tabs[this.workoutType()]);
  private readonly clock = inject(ClockService);
  protected readonly byDay = injectByDay();
  protected readonly isTrue = isTrue;

  protected readonly arrange = (loaded: readonly WorkoutEntry[]) => {
    const { isInit, isMoreItem } = this.entries;
    const view = {
      tab: this.workoutType(),
      order: this.sortOrder(),
      today: this.clock.today(),
      isComplete: isInit && !isMoreItem,
    };
    const passes = (entry: WorkoutEntry) =>
      !!entry.day || entry.is_rest_day || isTrue(entry.is_active) !== this.isArchived();
    return arrangeEntries(loaded.filter(passes), this.tab().restDays(), view);
  };

  /** Bound to its tab, which may no longer show when the answer comes. */
  protected readonly load = computed((): LoadPage<WorkoutEntry> => {
    const [type, tab] = [this.workoutType(), this.tab()];
    return async ({ offset }) => {
      const hasRestDays = !offset && type !== 'unscheduled';
      const [page, restDays] = await Promise.all([
        this.getPage(type, offset),
        hasRestDays ? this.workoutService.getWorkoutTrainingRestDay(this.clientId()) : undefined,
      ]);
      const workouts = rowsOf(page).map((record) => toAssignedWorkout(record));
      if (hasRestDays) tab.restDays.set(rowsOf(restDays).map((record) => toRestDay(record)));
      return workouts;
    };
  });

  constructor() {
    // The first visit comes while the first load is under way, which is enough.
    onEnter(() => {
      const lists = Object.values(this.tabs).map(({ entries }) => entries);
      if (!lists.some(({ isLoading }) => isLoading)) lists.forEach((entries) => entries.expire());
    });
  }

  /** The loaded workouts of the tab that shows. */
  get entries() {
    return this.tab().entries;
  }

  /** The tab that shows loads anew, the others when they are next shown. */
  markStale(): void {
    for (const { entries } of Object.values(this.tabs)) entries.markStale();
  }

  private getPage(tab: WorkoutTab, offset: number) {
    const [clientId, today] = [this.clientId(), this.clock.today()];
    const paging = { limit: PAGE_SIZE, offset };
    if (tab === 'unscheduled') {
      return this.clientWorkouts.getClientUnscheduledWorkout({
        client_id: clientId,
        ...paging,
        ...(this.isArchived() && { mode: 'history' }),
      });
    }
    return this.clientWorkouts.getClientWorkouts({
      clientId,
      sort: this.sortOrder(),
      ...paging,
      assigned_after_date: tab === 'upcoming' ? today : null,
      assigned_before_date: tab === 'past' ? today : null,
    });
  }

  protected async onCompletedWorkout(workout: AssignedWorkout): Promise<void> {
    if (this.isDone()(workout)) return;
    const { assign_id, assigned_date } = workout;
    await this.run({
      once: recordDeed(workout, this.clientId()),
      send: () =>
        this.workoutService.instantWorkoutComplete({
          workout_assign_id: assign_id,
          assign_date: assigned_date || formatDate(),
        }),
      done: 'Workout completed',
      stale: [this.entries],
    });
  }
}
