import { Component, computed, inject, input, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { Workout } from '#core/models/training/workout';
import { choiceAmong } from '#core/state/choice-among';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { ChartComponent } from '#core/ui/chart/line-chart';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Loaded } from '#core/ui/lists/loaded';
import { chartOf, GraphSeries, haveExSet } from '../assignment/history/graph-series';
import { WorkoutHistoryComponent } from '../assignment/history/workout-history.widget';
import { GraphResult, PlanAction } from '../data/plan-actions';
import { WorkoutService } from '../data/workout.service';
import { injectOpenPreview } from './open-preview';

/** A client's progress with one plan, one exercise and measure at a time, above the days on which it was recorded. */
@Component({
  selector: 'app-workout-graph',
  imports: [Card, ChartComponent, Choice, Face, Field, Frame, Loaded, TabStrip, WorkoutHistoryComponent],
  template: `
    <app-frame title="Workout Graph" [subTitle]="workout().name" [back]="close">
      @if (headers().length) {
        <app-tab-strip below [tabs]="headers()" [(active)]="selectedHeader" />
      }
      @if (haveExSet(workout())) {
        <app-loaded [slice]="graph" [load]="load" [placeholders]="3">
          <ng-template>
            @if (chart(); as chart) {
              <app-card>
                <div class="side-by-side">
                  <app-field label="Exercise"
                    ><app-choice [options]="exercises()" [chosen]="selectedKey()" (chosenChange)="show($event)"
                  /></app-field>
                  @if (sets().length > 1) {
                    <app-field label="Select number of set"
                      ><app-choice [options]="sets()" [(chosen)]="selectedSet"
                    /></app-field>
                  }
                </div>
                <app-chart-component class="padded" [lineChartData]="chart.values" [lineChartLabels]="chart.labels" />
              </app-card>
            } @else {
              <app-face
                image="assets/img/client_workouts_empty.svg"
                text="No recorded history was found for this workout"
              />
            }
          </ng-template>
        </app-loaded>
      }
      <app-workout-history
        [workout]="workout()"
        [clientId]="clientId()"
        [openWorkoutPreview]="onOpenWorkoutPreview() ?? openRecord"
        (refreshGraph)="graph.markStale()"
        (removed)="removedDays.set([...removedDays(), $event])"
      />
    </app-frame>
  `,
})
export class WorkoutGraphComponent {
  readonly workout = input.required<Workout>();
  /** Without one, the signed-in client. */
  readonly client = input<Pick<Client, 'id'>>();
  readonly onOpenWorkoutPreview = input<PlanAction>();
  readonly dialog = inject<DialogRef<GraphResult>>(DialogRef);

  private readonly openPreview = injectOpenPreview();
  private readonly storage = inject(StorageService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly haveExSet = haveExSet;
  protected readonly removedDays = signal<readonly string[]>([]);
  protected readonly close = () => this.dialog.close({ removedDays: this.removedDays() });
  protected readonly clientId = computed(() => this.client()?.id ?? this.storage.getUser().id);
  protected readonly graph = itemState<{ readonly data?: Readonly<Record<string, GraphSeries>> }>();

  protected readonly exercises = computed(() =>
    Object.entries(this.graph.setting.data ?? {}).map(([id, { name }]) => ({ id, name })),
  );
  protected readonly selectedKey = choiceAmong(() => this.exercises().map(({ id }) => id));
  private readonly series = computed(() => this.graph.setting.data?.[this.selectedKey()]);
  protected readonly headers = computed(() =>
    (this.series()?.headers ?? []).map((key) => ({ key, title: plainText(key) })),
  );
  protected readonly selectedHeader = choiceAmong(() => this.headers().map(({ key }) => key));
  protected readonly sets = computed(() =>
    (this.series()?.sets ?? []).map((_, index) => ({ id: String(index), name: String(index + 1) })),
  );
  /** Stays from one exercise to the next, where that has as many sets. */
  protected readonly selectedSet = choiceAmong(() => this.sets().map(({ id }) => id));
  protected readonly chart = computed(() => {
    const series = this.series();
    return series && chartOf(series, this.selectedHeader(), Number(this.selectedSet()));
  });

  protected readonly load = async () =>
    dataOf(
      await this.workoutService.getWorkoutGraphData<typeof this.graph.setting>({
        client_id: this.clientId(),
        workout_id: this.workout().id,
      }),
    );
  protected readonly openRecord: PlanAction = (workout) =>
    this.openPreview({ workout, isClientView: true, hideAllActions: true });

  protected show(exercise: string): void {
    this.selectedKey.set(exercise);
    this.selectedHeader.set(this.headers()[0]?.key ?? '');
  }
}
