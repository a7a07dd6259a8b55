import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { searchable, searchFormat } from '../../format/string.service';
import { idle } from '../../base/wait';
import { LoadPage } from '../../state/list-state';
import { Badge } from '../display/badge';
import { Face } from '../layout/face';
import { keepFresh } from '../../page/keep-fresh';
import { Near } from './near.directive';
import { Order, SaveOrder } from './order.directive';
import { Placeholder } from './placeholder';
import { ReloadFailed } from './reload-failed';
import { Row } from './row.directive';
import { Stale } from './stale.directive';
import { PlainPipe } from '../display/name.pipe';

/** Rows that fill a screen and a little more. A search keeps this many, or each letter typed would build them anew. */
const SCREENFUL = 30;

interface Search<T> {
  readonly wanted: string;
  readonly among: readonly { readonly row: T; readonly text: string | undefined }[];
}

/**
 * A list with its four states: loading, empty, error, filled. It loads when its slice is stale, on every return to
 * the page, when somebody marks the slice stale, and when another slice takes its place; it pages on while scrolling,
 * and reloads when it is pulled down. The page writes only the row. Rows that a step has changed take no taps until the
 * list has loaded again.
 */
@Component({
  selector: 'app-list',
  imports: [
    Badge,
    Face,
    IonButton,
    IonReorderGroup,
    IonSpinner,
    Near,
    NgTemplateOutlet,
    Order,
    Placeholder,
    PlainPipe,
    ReloadFailed,
    Stale,
  ],
  template: `
    @if (rows().length && slice().isReloadFailed) {
      <app-reload-failed [text]="slice().failure" (again)="reload()" />
    }
    @for (group of groups(); track group.key) {
      @if (group.key) {
        <h2 class="day">
          {{ groupTitle()(group.key) | plain }}
          @if (groupBadge()?.(group.key); as badge) {
            <app-badge tone="brand">{{ badge }}</app-badge>
          }
        </h2>
      }
      @if (saveOrder(); as save) {
        <ion-reorder-group
          class="card"
          [appStale]="slice().isStale"
          [disabled]="false"
          [appOrder]="group.rows"
          [saveOrder]="save"
          (appOrderChange)="place($event)"
        >
          @for (row of group.rows; track keyOf(row, $index)) {
            <ng-container *ngTemplateOutlet="rowPart().template; context: { $implicit: row, index: $index }" />
          }
        </ion-reorder-group>
      } @else {
        <div class="card" [appStale]="slice().isStale">
          @for (row of group.rows; track keyOf(row, $index)) {
            <ng-container *ngTemplateOutlet="rowPart().template; context: { $implicit: row, index: $index }" />
          }
        </div>
      }
    } @empty {
      @if (slice().isFailed) {
        <app-face image="assets/img/list_failed.svg" [text]="slice().failure">
          <ion-button fill="outline" (click)="reload()">Try again</ion-button>
        </app-face>
      } @else if (slice().isInit && !slice().isLoading && !slice().isMoreItem) {
        <app-face [image]="emptyImage()" [text]="emptyText()"><ng-content select="[empty]" /></app-face>
      } @else {
        <ng-content select="[loading]"><app-placeholder [rows]="placeholders()" /></ng-content>
      }
    }
    @if (isMoreDrawn()) {
      <div class="more" [appNear]="drawn()" (near)="drawMore()">{{ moreText() }}</div>
    } @else if (rows().length && slice().isFailed && !slice().isReloadFailed) {
      <div class="more"><ion-button fill="outline" (click)="loadMore()">Try again</ion-button></div>
    } @else if (slice().isMoreItem && !slice().isFailed) {
      <div class="more" [appNear]="slice().items" (near)="loadMore()">
        <ion-spinner name="crescent" aria-label="Loading more" />
        {{ moreText() }}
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
      color: var(--ink-soft);
      font-size: var(--text-s);
    }
  `,
})
export class List<T> {
  readonly load = input.required<LoadPage<T>>();
  readonly emptyText = input.required<string>();
  readonly emptyImage = input('assets/img/list_empty.svg');
  /** How many rows are expected. */
  readonly placeholders = input(6);
  /** How many more rows are rendered at a time. */
  readonly step = input(30);
  readonly canPull = input(true);
  readonly moreText = input('');
  /** The search and filters that `load` sends to the server: when they change, the list restarts at page one. */
  readonly query = input<unknown>(null);
  /** Searches on the device: the slice's `searchStr` is looked for in these texts of a row. */
  readonly textsOf = input<(row: T) => readonly (string | null | undefined)[]>();
  /** Filters on the device. */
  readonly show = input<(row: T) => boolean>();
  /** Moves rows to the front. */
  readonly first = input<(row: T) => boolean>();
  /** Puts rows under headings; usually the day of a date text. Rows of one group come together. */
  readonly groupBy = input<(row: T) => string>(() => '');
  readonly groupTitle = input<(key: string) => string>((key) => key);
  /** Compares the keys of two groups. Without it they stand in the order of their first rows. */
  readonly groupOrder = input<(a: string, b: string) => number>(() => 0);
  readonly groupBadge = input<(key: string) => string>();
  /** Sorts the loaded rows, or adds rows that do not count for paging. */
  readonly arrange = input<(rows: readonly T[]) => readonly T[]>((rows) => rows);
  /** Rows tracked by their place are refilled in a search, not built anew: only for rows without state of their own. */
  readonly trackBy = input<(row: T, place: number) => unknown>();
  /** Lets the rows be dragged by their `ion-reorder`, and is given those that show in their new order. */
  readonly saveOrder = input<SaveOrder<T>>();

  protected readonly rowPart = contentChild.required<Row<T>>(Row);
  protected readonly slice = computed(() => this.rowPart().appRowOf());
  /** Prepared once for all keystrokes. */
  private readonly searchTexts = computed(() =>
    this.slice().items.map((row) => ({ row, text: this.textsOf()?.(row).map(searchable).join('\n') })),
  );
  /** While a search gets longer, only the last matches are searched. */
  private readonly matches = linkedSignal<Search<T>, Search<T>['among']>({
    source: () => ({ wanted: searchFormat(this.slice().searchStr), among: this.searchTexts() }),
    computation: ({ wanted, among }, before) => {
      const isLonger = before && before.source.among === among && wanted.startsWith(before.source.wanted);
      return (isLonger ? before.value : among).filter(({ text }) => text?.includes(wanted));
    },
  });
  private readonly view = computed(
    () => [this.slice(), this.slice().searchStr, this.show(), JSON.stringify(this.query())],
    {
      equal: (a, b) => a.every((part, index) => part === b[index]),
    },
  );
  /** A new search scrolls to the top; a reload keeps the scroll position. */
  protected readonly drawn = linkedSignal<unknown, number>({
    source: this.view,
    computation: (_, before) => Math.max(this.step(), Math.min(before?.value ?? 0, SCREENFUL)),
  });
  /** Every row that passes the search and the filter, rendered or not. */
  readonly rows = computed(() => {
    const { items, searchStr } = this.slice();
    const show = this.show();
    const first = this.first();
    const wanted = this.textsOf() && searchFormat(searchStr);
    const found = wanted ? this.matches().map(({ row }) => row) : items;
    const rows = this.arrange()(show ? found.filter((row) => show(row)) : found);
    return first ? [...rows.filter((row) => first(row)), ...rows.filter((row) => !first(row))] : rows;
  });
  /** An order is saved for all rows, so all are rendered. */
  private readonly limit = computed(() => (this.saveOrder() ? Infinity : this.drawn()));
  protected readonly groups = computed(() => {
    const groupBy = this.groupBy();
    const groups = new Map<string, T[]>();
    for (const row of this.rows().slice(0, this.limit())) {
      const key = groupBy(row);
      const rows = groups.get(key);
      if (rows) rows.push(row);
      else groups.set(key, [row]);
    }
    return [...groups].map(([key, rows]) => ({ key, rows })).sort((a, b) => this.groupOrder()(a.key, b.key));
  });
  protected readonly isMoreDrawn = computed(() => this.limit() < this.rows().length);

  readonly reload = (isForced = false) => this.slice().load(this.load(), isForced);

  constructor() {
    effect(() => {
      const [slice, query] = [this.slice(), this.query()];
      untracked(() => slice.setQuery(query ?? null));
    });
    keepFresh(this.slice, this.reload, this.canPull);
    effect(() => {
      // Prepares the texts before the first letter is typed.
      if (this.textsOf() && this.slice().items.length) void idle().then(() => this.searchTexts());
    });

    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let isShown = false;
    effect(() => {
      this.view();
      // Only when scrolled into the list: the content above it stays in place.
      const content = host.closest('ion-content');
      if (isShown && content && host.getBoundingClientRect().top < content.getBoundingClientRect().top)
        void content.scrollToTop();
      isShown = true;
    });
  }

  protected keyOf(row: T, place: number): unknown {
    return this.trackBy()?.(row, place) ?? (this.slice().keyOf(row) || row);
  }

  /**
   * Rows that are filtered out, or in another group, keep their places. The rows are those that were dragged: after a
   * refusal the list may have loaded newer ones.
   */
  protected place(rows: readonly T[]): void {
    const slice = this.slice();
    const places = new Map(rows.map((row, place) => [slice.keyOf(row), place]));
    const placeOf = (row: T) => places.get(slice.keyOf(row)) ?? -1;
    const queue = slice.items.filter((row) => placeOf(row) >= 0).sort((a, b) => placeOf(a) - placeOf(b));
    slice.items = slice.items.map((row) => (placeOf(row) < 0 ? row : queue.shift()!));
  }

  protected drawMore(): void {
    this.drawn.update((drawn) => drawn + this.step());
  }

  protected loadMore(): void {
    void this.slice().loadMore(this.load());
  }
}
