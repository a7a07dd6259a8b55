/*
 * Shows one client's assessments as a list grouped by year, under a chart of weight or body fat.
 * Both read the same items from the shared assessments slice, so the chart covers just what the
 * slice holds. The parent supplies the client and the function that loads a page, and is told
 * through `open` which assessment was tapped.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { ClientAssessment } from '#core/models/training/client-assessment';
import { LoadPage } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { getChartData } from './chart-pages';
import { ChartSlider } from './chart-slider.widget';

/**
 * The keys are the values that `chartType` takes, and 'fat' is compared by name when the chart is
 * built.
 */
const CHART_TYPES = [
  { key: 'weight', title: 'Weight' },
  { key: 'fat', title: 'Body fat %' },
];

/** The assessments of one client: weight or body fat over time, and the list. */
@Component({
  selector: 'app-assessment-history',
  imports: [Card, ChartSlider, List, ListRow, Row, TabStrip],
  template: `
    <app-list-row isCard [person]="person()" [title]="client().first + ' ' + client().last" />
    @if (slice().items.length) {
      <app-card>
        <app-tab-strip [tabs]="CHART_TYPES" [(active)]="chartType" />
        @if (chart().length) {
          <div class="padded"><app-chart-slider [pages]="chart()" /></div>
        }
      </app-card>
    }
    <app-list
      emptyText="No assessments found"
      emptyImage="assets/img/client_assessment_history_empty.svg"
      moreText="Loading more assessments..."
      [load]="load()"
      [query]="clientId()"
      [groupBy]="yearOf"
      [placeholders]="5"
    >
      <app-list-row
        *appRow="let row of slice()"
        isButton
        [title]="row.dateStr ?? ''"
        [lines]="[weightOf(row)]"
        (open)="open.emit(row.toAssessment())"
      />
    </app-list>
  `,
})
export class AssessmentHistory {
  readonly client = input.required<Client>();
  readonly load = input.required<LoadPage<ClientAssessment>>();
  readonly open = output<Assessment>();

  private readonly state = inject(StateService);

  protected readonly CHART_TYPES = CHART_TYPES;
  protected readonly slice = computed(() => this.state.clientsState.assessments);
  /**
   * Serves as the query of the list and as the source that resets the chart. Being a string, it
   * stays equal when the same client arrives as a new object.
   */
  protected readonly clientId = computed(() => String(this.client().id));
  protected readonly person = computed(() => personOf(this.client()));
  /**
   * The tab strip can write to it, yet it falls back to weight once the client id changes.
   */
  protected readonly chartType = linkedSignal({ source: this.clientId, computation: () => 'weight' });
  /**
   * The tab key is a plain string here, so it is narrowed to a chart type: whatever is not 'fat'
   * plots the weight.
   */
  protected readonly chart = computed(() =>
    getChartData(this.slice().items, this.chartType() === 'fat' ? 'fat' : 'weight'),
  );
  /**
   * '2026-03-02' falls in the group '2026', and an assessment without a date in the group with an
   * empty name.
   */
  protected readonly yearOf = ({ date }: ClientAssessment) => date?.slice(0, 4) ?? '';
  /**
   * A missing weight or a 0 shows as an empty line.
   */
  protected readonly weightOf = ({ weight }: ClientAssessment) => String(weight || '');
}
