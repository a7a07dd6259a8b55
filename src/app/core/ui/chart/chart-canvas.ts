import { Component, computed, effect, ElementRef, input, signal, viewChild } from '@angular/core';
import { ChartConfig } from './chart-config';

/** Draws a chart as wide as its container, and again when it changes. Chart.js is loaded with the first one. */
@Component({
  selector: 'app-chart-canvas',
  template: `<canvas #canvas width="400" height="200" role="img" [attr.aria-label]="description()"></canvas>`,
  styles: `
    :host {
      position: relative;
      display: block;
      min-width: 0;
      aspect-ratio: 2;
    }

    canvas {
      position: absolute;
      max-width: 100%;
    }
  `,
})
export class ChartCanvas {
  readonly config = input.required<ChartConfig>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly library = signal<typeof import('./chart-library') | undefined>(undefined);

  /** The figures in words, for screen readers. */
  protected readonly description = computed(() => {
    const { datasets, labels = [] } = this.config().data;
    const points = (data: readonly number[]) => data.map((value, index) => `${labels[index]}: ${value}`).join(', ');
    return datasets.map(({ label = '', data }) => `${label} ${points(data)}`.trim()).join('. ');
  });

  constructor() {
    void import('./chart-library').then((library) => this.library.set(library));
    effect((onCleanup) => {
      const library = this.library();
      if (!library) return;
      const chart = new library.Chart<'line' | 'bar', number[], string>(this.canvas().nativeElement, this.config());
      onCleanup(() => chart.destroy());
    });
  }
}
