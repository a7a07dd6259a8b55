import { Component, inject, input, output } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDay, toDay } from '#core/format/day';
import { Workout } from '#core/models/training/workout';
import { Refused } from '#core/models/api-reply';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientWorkoutsService } from '../../data/client-workouts.service';
import { PlanAction } from '../../data/plan-actions';
import { WorkoutHistoryDetail } from '../../data/workout-history';
import { recordedSetsOf } from '../recording/workout-record';
import { HistoryEntry, QzWorkoutRecordComponent } from './record-entry.dialog';

/** The days on which a client recorded a plan, for the client or for a trainer. */
@Component({
  selector: 'app-workout-history',
  imports: [List, ListRow, Row],
  template: `
    <h2 class="heading">Recorded History</h2>
    <app-list
      [load]="load"
      [placeholders]="3"
      emptyText="No recorded history was found for this workout"
      moreText="Loading more workouts..."
      emptyImage="assets/img/client_workouts_empty.svg"
    >
      <app-list-row
        *appRow="let entry of entries"
        isButton
        [title]="dateText(entry)"
        [lines]="[entry.workout_name]"
        (open)="open(entry)"
      />
    </app-list>
  `,
})
export class WorkoutHistoryComponent {
  readonly workout = input.required<Workout>();
  readonly clientId = input.required<string>();
  /** Shows a record of the first generation. */
  readonly openWorkoutPreview = input.required<PlanAction>();
  /** A record has changed or gone. */
  readonly refreshGraph = output();
  /** The day whose record is gone. */
  readonly removed = output<string>();

  private readonly clientWorkouts = inject(ClientWorkoutsService);
  private readonly dialogs = inject(DialogService);
  private readonly run = injectRun();
  private readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly entries = listState<HistoryEntry>({ pageSize: 0, keyOf: ({ id, date }) => `${id} ${date}` });

  protected readonly load = async (): Promise<readonly HistoryEntry[]> => {
    const { id } = this.workout();
    const list = dataOf(await this.clientWorkouts.getClientWorkoutHistory(id, this.clientId()));
    if (!this.isClientApp && String(list.workout_id) !== String(id)) return this.entries.items;
    const { workout_name, client_id = this.clientId(), data = [] } = list;
    return data.map((entry) => ({ ...entry, workout_name, client_id }));
  };

  protected dateText({ date }: HistoryEntry): string {
    return formatDay(date, this.isClientApp ? 'dd, MMM yyyy' : 'dd MMMM, yyyy');
  }

  protected async open(entry: HistoryEntry, isPreview = true): Promise<void> {
    const workout = this.workout();
    const read = () => this.clientWorkouts.getClientWorkoutHistoryDetail(workout.id, this.clientId(), entry.date);
    const record = await this.run.load(read);
    if (!(record instanceof WorkoutHistoryDetail)) return;
    if (!workout.is_qz_workout) return void this.openWorkoutPreview()(record.toWorkout().with({ name: workout.name }));
    const result = await this.dialogs.open(QzWorkoutRecordComponent, {
      workout,
      data: Object.assign({ ...entry }, record),
      renew: async () => {
        const current = dataOf(await read());
        if (!recordedSetsOf(current.data).length) throw new Refused('This result is not there any more.');
        return Object.assign({ ...entry }, current);
      },
      isPreview,
    });
    if (result?.action === 'edit') await this.open(entry, false);
    else if (result?.action === 'remove') await this.deleteHistory(entry);
    else if (result?.isUpdate) {
      this.entries.markStale();
      this.refreshGraph.emit();
    }
  }

  private async deleteHistory(entry: HistoryEntry): Promise<void> {
    await this.run({
      removes: true,
      ask: { message: 'Are you sure want to remove the workout record!' },
      send: () => this.clientWorkouts.deleteClientWorkoutHistoryDetail(this.workout().id, this.clientId(), entry.date),
      expect: 'success',
      done: this.isClientApp ? 'The record has been removed!' : null,
      // The answer about an empty history may hold nothing, and the list would stay as it was.
      then: () => this.entries.remove(this.entries.keyOf(entry)),
      stale: [this.entries],
      next: () => {
        this.removed.emit(toDay(entry.date));
        this.refreshGraph.emit();
      },
    });
  }
}
