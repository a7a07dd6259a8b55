/*
 * Lays the chart pages in a track that scrolls sideways and snaps to one page at a time, with a
 * dot for each page when there are several. The scroll position alone decides which dot is
 * current: a click on a dot just scrolls the track, and the scroll events then call `follow`.
 * Swiping and clicking therefore can't disagree.
 */
import { Component, input, signal } from '@angular/core';
import { ChartComponent } from '#core/ui/chart/line-chart';
import { AssessmentChartPage } from './chart-pages';

/** Charts side by side, one to a screen. */
@Component({
  selector: 'app-chart-slider',
  imports: [ChartComponent],
  template: `
    <div #track class="track" tabindex="0" (scroll)="follow(track)">
      @for (page of pages(); track $index) {
        <app-chart-component [lineChartData]="page.values" [lineChartLabels]="page.labels" />
      }
    </div>
    @if (pages().length > 1) {
      <div class="dots">
        @for (page of pages(); track $index) {
          <button
            type="button"
            [attr.aria-label]="'Chart from ' + page.labels[0]"
            [attr.aria-current]="$index === shown() || null"
            (click)="track.scrollTo({ left: $index * track.clientWidth, behavior: 'smooth' })"
          ></button>
        }
      </div>
    }
  `,
  styles: `
    .track {
      display: flex;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }

    app-chart-component {
      flex: none;
      width: 100%;
      scroll-snap-align: start;
    }

    .dots {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      margin-bottom: calc(-1 * var(--space-3));
    }

    button {
      width: 32px;
      height: var(--touch);
      background: radial-gradient(circle, var(--dot, var(--line)) 4px, transparent 4.5px);
    }

    [aria-current] {
      --dot: var(--brand-fill);
    }
  `,
})
export class ChartSlider {
  readonly pages = input.required<readonly AssessmentChartPage[]>();

  protected readonly shown = signal(0);

  /**
   * Each page is as wide as the track, so the division gives the page number. At a width of 400, a
   * scroll of 250 gives 0.625 and rounds to page 1: the dot changes halfway.
   */
  protected follow({ scrollLeft, clientWidth }: HTMLElement): void {
    this.shown.set(Math.round(scrollLeft / clientWidth));
  }
}
