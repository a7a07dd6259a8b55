import { Component, computed, input } from '@angular/core';
import { ChartCanvas } from './chart-canvas';
import { lineChart, Series } from './chart-config';

/** Progress over time, such as a client's weight. */
@Component({
  selector: 'app-chart-component',
  imports: [ChartCanvas],
  template: `<app-chart-canvas [config]="config()" />`,
  styles: ':host { display: block }',
})
export class ChartComponent {
  readonly lineChartData = input.required<readonly Series[]>();
  /** One for each point. */
  readonly lineChartLabels = input.required<readonly string[]>();

  protected readonly config = computed(() => lineChart(this.lineChartData(), this.lineChartLabels()));
}
