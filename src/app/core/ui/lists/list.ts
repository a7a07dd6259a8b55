import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { LoadPage } from '../../state/list-state';
import { Face } from '../layout/face';
import { keepFresh } from './keep-fresh';
import { Near } from './near.directive';
import { Placeholder } from './placeholder';
import { Row } from './row.directive';

const STEP = 30;

/**
 * A loaded list with its four faces: loading, empty, failed, full. It loads when its slice is stale, on every return to
 * the page, when somebody marks the slice stale, and when another slice takes its place; it pages on while scrolling,
 * and reloads when it is pulled down. The page writes only the row.
 */
@Component({
  selector: 'app-list',
  imports: [Face, IonButton, IonSpinner, Near, NgTemplateOutlet, Placeholder],
  template: `
    @for (group of groups(); track group.key) {
      @if (group.key) {
        <h2 class="day">{{ groupTitle()(group.key) }}</h2>
      }
      <div class="card">
        @for (row of group.rows; track trackBy()(row)) {
          <ng-container *ngTemplateOutlet="rowPart().template; context: { $implicit: row, index: $index }" />
        }
      </div>
    } @empty {
      @if (slice().isFailed) {
        <app-face image="assets/img/list_failed.svg" [text]="slice().failure">
          <ion-button fill="outline" (click)="reload()">Try again</ion-button>
        </app-face>
      } @else if (slice().isInit && !slice().isLoading) {
        <app-face [image]="emptyImage()" [text]="emptyText()"><ng-content select="[empty]" /></app-face>
      } @else {
        <app-placeholder [rows]="placeholders()" />
      }
    }
    @if (isMoreDrawn()) {
      <div class="more" [appNear]="drawn()" (near)="drawMore()"></div>
    } @else if (rows().length && slice().isFailed) {
      <div class="more"><ion-button fill="outline" (click)="again()">Try again</ion-button></div>
    } @else if (rows().length && slice().isMoreItem) {
      <div class="more" [appNear]="slice().items" (near)="loadMore()">
        <ion-spinner name="crescent" aria-label="Loading more" />
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .day {
      margin: var(--space-4) var(--gutter) 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
    }

    .more {
      display: grid;
      place-items: center;
      min-height: 64px;
    }
  `,
})
export class List<T> {
  readonly load = input.required<LoadPage<T>>();
  readonly emptyText = input.required<string>();
  readonly emptyImage = input('assets/img/list_empty.svg');
  /** How many rows are expected. */
  readonly placeholders = input(6);
  /** Leaves out rows of a list that is searched on the device. */
  readonly show = input<(row: T) => boolean>();
  /** Puts rows under headings; the day of a date text, as a rule. Rows of one group come together. */
  readonly groupBy = input<(row: T) => string>(() => '');
  readonly groupTitle = input<(key: string) => string>((key) => key);
  readonly trackBy = input<(row: T) => unknown>((row) => (row as { id?: unknown }).id ?? row);

  protected readonly rowPart = contentChild.required<Row<T>>(Row);
  protected readonly slice = computed(() => this.rowPart().appRowOf());
  /** A new search begins at the top again; a reload leaves the reader where they are. */
  protected readonly drawn = linkedSignal({
    source: () => ({ slice: this.slice(), show: this.show() }),
    computation: () => STEP,
  });
  protected readonly rows = computed(() => {
    const show = this.show();
    return show ? this.slice().items.filter(show) : this.slice().items;
  });
  protected readonly groups = computed(() => {
    const groupBy = this.groupBy();
    const groups = new Map<string, T[]>();
    for (const row of this.rows().slice(0, this.drawn())) {
      const key = groupBy(row);
      const rows = groups.get(key);
      if (rows) rows.push(row);
      else groups.set(key, [row]);
    }
    return [...groups].map(([key, rows]) => ({ key, rows }));
  });
  protected readonly isMoreDrawn = computed(() => this.drawn() < this.rows().length);

  readonly reload = () => this.slice().load(this.load());

  constructor() {
    keepFresh(this.slice, this.reload);
  }

  protected drawMore(): void {
    this.drawn.update((drawn) => drawn + STEP);
  }

  protected loadMore(): void {
    void this.slice().loadMore(this.load());
  }

  protected again(): void {
    if (this.slice().isStale()) void this.reload();
    else this.loadMore();
  }
}
