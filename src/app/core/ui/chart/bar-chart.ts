import { Component, computed, inject, input } from '@angular/core';
import { plainText } from '../../format/plain-text';
import { StateService } from '../../state/state.service';
import { ChartCanvas } from './chart-canvas';
import { barChart } from './chart-config';

/** Amounts of money as rounded bars in the brand's colours. */
@Component({
  selector: 'app-dashboard-summary-chart-component',
  imports: [ChartCanvas],
  template: `<app-chart-canvas [config]="config()" />`,
  styles: ':host { display: block }',
})
export class DashboardSummaryChartComponent {
  readonly values = input.required<readonly number[]>();
  readonly labels = input.required<readonly string[]>();

  private readonly state = inject(StateService);

  protected readonly config = computed(() => {
    const { brand, globalState } = this.state;
    return barChart(this.values(), this.labels(), {
      sign: plainText(globalState.user.currency_sign ?? ''),
      colors: [brand.secondColor || '#2FB9F8', brand.color || '#7956EC'],
    });
  });
}
