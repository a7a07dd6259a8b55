import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  contentChild,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { IonButton, IonSpinner } from '@ionic/angular';
import { onEnter } from '../page/on-enter';
import { ListState, LoadPage } from '../state/list-state';
import { Face } from './face';
import { Near } from './near.directive';
import { Refreshable } from './refreshable';
import { Row } from './row.directive';

const STEP = 30;

/**
 * A loaded list with its four faces: loading, empty, failed, full. It loads when its slice is stale, on every return to
 * the page, when somebody marks the slice stale, and when another slice takes its place; it pages on while scrolling,
 * and reloads when it is pulled down. The page writes only the row.
 */
@Component({
  selector: 'app-list',
  imports: [Face, IonButton, IonSpinner, Near, NgTemplateOutlet],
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
        <app-face image="assets/img/list_failed.svg" text="This could not be loaded">
          <ion-button fill="outline" (click)="reload()">Try again</ion-button>
        </app-face>
      } @else if (slice().isInit && !slice().isLoading) {
        <app-face [image]="emptyImage()" [text]="emptyText()"><ng-content select="[empty]" /></app-face>
      } @else {
        <div class="card" role="status" aria-label="Loading">
          @for (line of [1, 2, 3, 4, 5, 6]; track line) {
            <div class="placeholder"><i></i><span></span></div>
          }
        </div>
      }
    }
    @if (isMoreDrawn()) {
      <div class="more" [appNear]="drawn()" (near)="more()"></div>
    } @else if (rows().length && slice().isFailed) {
      <div class="more"><ion-button fill="outline" (click)="again()">Try again</ion-button></div>
    } @else if (rows().length && slice().isMoreItem) {
      <div class="more" [appNear]="rows().length" (near)="more()">
        <ion-spinner name="crescent" aria-label="Loading more" />
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .day {
      margin: var(--space-4) var(--space-4) 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
    }

    .more {
      display: grid;
      place-items: center;
      min-height: 64px;
    }

    .placeholder {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      padding: var(--space-3) var(--space-4);
    }

    .placeholder :is(i, span) {
      height: 36px;
      background: linear-gradient(90deg, var(--line), var(--gray-background), var(--line)) 0 0 / 200% 100%;
      border-radius: 18px;
      animation: shine 1.4s linear infinite;
    }

    .placeholder i {
      width: 36px;
    }

    .placeholder span {
      flex: 1;
      height: 14px;
    }

    @keyframes shine {
      to {
        background-position: -200% 0;
      }
    }
  `,
})
export class List<T> {
  readonly load = input.required<LoadPage<T>>();
  readonly emptyText = input.required<string>();
  readonly emptyImage = input('assets/img/list_empty.svg');
  /** Leaves out rows of a list that is searched on the device. */
  readonly show = input<(row: T) => boolean>();
  /** Puts rows under headings; the day of a date text, as a rule. Rows of one group come together. */
  readonly groupBy = input<(row: T) => string>(() => '');
  readonly groupTitle = input<(key: string) => string>((key) => key);
  readonly trackBy = input<(row: T) => unknown>((row) => (row as { id?: unknown }).id ?? row);

  protected readonly rowPart = contentChild.required<Row<T>>(Row);
  protected readonly slice = computed(() => this.rowPart().appRowOf());
  protected readonly drawn = signal(STEP);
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

  constructor() {
    const around = inject(Refreshable, { optional: true });
    if (around) afterNextRender(() => around.refresh.set(() => this.reload()));
    onEnter(() => this.loadIfStale(true));
    effect(() => {
      // Read here, so that a new slice, or an old one marked stale, is loaded at once.
      const { lastestUpdateTime, isLoading } = this.slice();
      if (!lastestUpdateTime && !isLoading) untracked(() => this.loadIfStale(false));
    });
  }

  reload(): Promise<void> {
    this.drawn.set(STEP);
    return this.slice().load(this.load());
  }

  /** A failed load is tried again on the next visit, or by its button; never by itself. */
  private loadIfStale(isVisit: boolean): void {
    const slice = this.slice();
    if (slice.isStale() && !slice.isLoading && (isVisit || !slice.isFailed)) void slice.load(this.load());
  }

  protected more(): void {
    this.drawn.update((drawn) => drawn + STEP);
    if (!this.isMoreDrawn()) void this.slice().loadMore(this.load());
  }

  protected again(): void {
    if (this.slice().lastestUpdateTime) void this.slice().loadMore(this.load());
    else void this.reload();
  }
}
