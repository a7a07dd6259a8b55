import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { Text } from '../../format/markup';
import { searchable, searchFormat } from '../../format/string.service';
import { AvatarRandomComponent } from '../display/avatar';
import { Person } from '../display/list-row';
import { Face } from '../layout/face';
import { Frame } from '../layout/frame';
import { Near } from '../lists/near.directive';
import { Search } from '../lists/search';
import { NamePipe } from '../display/name.pipe';

const PAGE = 15;
/** A short delay, so that the tapped row shows as selected before the picker closes. */
const CLOSING_DELAY = 200;

export interface PickerResult {
  /** Ids as strings, integers first and ascending. */
  readonly selectedIds: readonly string[];
  readonly isChanges: boolean;
}

/** How a row looks. */
export interface PickerRow {
  readonly title: Text;
  readonly note?: Text;
  readonly person?: Person;
  /** A flag; an empty text keeps its place free. */
  readonly image?: string;
  /** A colour, as of a category. */
  readonly swatch?: string;
  /** Trailing text, such as a price. */
  readonly side?: string;
}

interface Identified {
  readonly id: string | number;
}

/**
 * Single or multi-select over the caller's list: searchable, rendered 15 rows at a time, the previous selection first.
 * Another picker is another `look`.
 */
@Component({
  selector: 'app-picker',
  imports: [
    AvatarRandomComponent,
    Face,
    Frame,
    IonButton,
    IonCheckbox,
    IonIcon,
    IonItem,
    NamePipe,
    Near,
    NgTemplateOutlet,
    Search,
  ],
  template: `
    <ng-template #face let-row>
      <span class="row">
        @if (row.swatch) {
          <i class="swatch" [style.background]="row.swatch"></i>
        }
        @if (row.image) {
          <img class="image" [src]="row.image" alt="" loading="lazy" />
        } @else if (row.image === '') {
          <i class="image"></i>
        }
        @if (row.person; as person) {
          <app-avatar-random-component
            [src]="person.photo"
            [first]="person.first"
            [last]="person.last"
            [color]="person.color"
            [isClient]="!person.isStaff"
          />
        }
        <span class="texts">
          <span [innerHTML]="row.title | name"></span>
          @if (row.note) {
            <small class="text-soft" [innerHTML]="row.note | name"></small>
          }
        </span>
        @if (row.side) {
          <span class="text-soft">{{ row.side }}</span>
        }
      </span>
    </ng-template>
    <app-frame
      [title]="title()"
      [back]="leave"
      [action]="action() ?? (isFilter() ? 'Apply' : undefined)"
      (confirm)="finish()"
    >
      <app-search below [placeholder]="searchText()" [(text)]="search" />
      <ng-content />
      @if (countText(); as countText) {
        <p class="notify">{{ countText(chosen().size) }}</p>
      }
      <div class="card">
        @if (isMany() && allLabel() && drawn().length) {
          <ion-item>
            <ion-checkbox
              justify="start"
              labelPlacement="end"
              [checked]="isAll()"
              (ionChange)="chooseAll($event.detail.checked)"
            >
              <span class="row">
                @if (allImage()) {
                  <img class="all" [src]="allImage()" alt="" />
                }
                <strong>{{ allLabel() }}</strong>
              </span>
            </ion-checkbox>
          </ion-item>
        }
        @for (row of drawn(); track row.id) {
          @if (isMany() && !decide()) {
            <ion-item>
              <ion-checkbox
                justify="start"
                labelPlacement="end"
                [checked]="chosen().has(text(row.id))"
                [disabled]="isOff()(row)"
                (ionChange)="tick(row, $event.detail.checked)"
              >
                <ng-container *ngTemplateOutlet="face; context: { $implicit: look()(row) }" />
              </ion-checkbox>
            </ion-item>
          } @else {
            <ion-item
              button
              [detail]="false"
              [class.active]="chosen().has(text(row.id))"
              [disabled]="isOff()(row)"
              (click)="choose(row)"
            >
              <ng-container *ngTemplateOutlet="face; context: { $implicit: look()(row) }" />
              @if (chosen().has(text(row.id))) {
                <ion-icon slot="end" name="checkmark-outline" color="primary" aria-label="Chosen" />
              }
            </ion-item>
          }
        }
      </div>
      @if (drawn().length < found().length) {
        <div class="more text-soft" [appNear]="drawn().length" (near)="limit.update(next)">{{ moreText() }}</div>
      }
      @if (!found().length) {
        <app-face image="assets/img/search_empty.svg" [text]="emptyText()" />
      }
      @if (isFilter()) {
        <ion-button second fill="outline" (click)="clear()"> Clear filter </ion-button>
      }
    </app-frame>
  `,
  styles: `
    .active {
      --background: var(--info-background);
    }

    .active ion-icon {
      margin-inline-start: var(--space-3);
    }

    .all {
      width: 36px;
      height: 36px;
      border-radius: 50%;
    }

    .row {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      width: 100%;
      white-space: normal;
    }

    .texts {
      display: grid;
      flex: 1;
      overflow-wrap: anywhere;
    }

    .swatch {
      width: 20px;
      height: 20px;
      border: 1px solid var(--line);
      border-radius: 6px;
    }

    .image {
      width: 28px;
      height: 21px;
      object-fit: cover;
      border-radius: 4px;
    }

    .more {
      display: grid;
      place-items: center;
      height: 64px;
    }
  `,
})
export class Picker<T extends Identified> {
  readonly title = input.required<string>();
  readonly emptyText = input.required<string>();
  readonly searchText = input('Search');
  /** Stands below the rows while further ones are drawn. */
  readonly moreText = input('Loading more...');
  readonly rows = input.required<readonly T[]>();
  readonly look = input.required<(row: T) => PickerRow>();
  /** The searched texts; by default the row's title. */
  readonly textOf = input<(row: T) => string>((row) => String(this.look()(row).title));
  readonly selectedIds = input<readonly (string | number)[]>([]);
  readonly isMany = input(false, { transform: booleanAttribute });
  /** No choice yet means every row. */
  readonly isAllByDefault = input(false, { transform: booleanAttribute });
  /** A filter is confirmed with "Apply"; the back arrow keeps the previous one. */
  readonly isFilter = input(false);
  /** The label of a button that confirms the choice; the back arrow then keeps the previous one. */
  readonly action = input<string>();
  /** Says above the rows how many are chosen. */
  readonly countText = input<(count: number) => string>();
  /** The select-all row. It covers every match of the search, including rows that are not rendered yet. */
  readonly allLabel = input<string>();
  readonly allImage = input<string>();
  readonly isOff = input<(row: T) => boolean>(() => false);
  /** In multi-select, a tap calls this instead of ticking, usually with a menu. Undefined leaves the row as it is. */
  readonly decide = input<(row: T, isChosen: boolean) => Promise<boolean | undefined>>();
  readonly ticked = output<T>();
  /** Undefined when the selection is unchanged. */
  readonly closed = output<PickerResult | undefined>();

  protected readonly text = String;
  protected readonly next = (limit: number) => limit + PAGE;
  protected readonly leave = () => (this.isFilter() || this.action() ? this.closed.emit(undefined) : this.finish());
  protected readonly search = signal('');
  protected readonly chosen = linkedSignal<ReadonlySet<string>>(() => {
    const ids = this.selectedIds();
    const isAll = this.isAllByDefault() && !ids.length;
    return new Set((isAll ? this.rows().map(({ id }) => id) : ids).map(String));
  });
  private readonly texts = computed(() => this.rows().map((row) => ({ row, text: searchable(this.textOf()(row)) })));
  /** Rows selected when the search began come first; later taps must not reorder the list. */
  private readonly leaders = linkedSignal({ source: this.search, computation: () => untracked(this.chosen) });
  protected readonly found = computed(() => {
    const wanted = searchFormat(this.search());
    const leaders = this.leaders();
    const matching = this.texts().flatMap(({ row, text }) => (text.includes(wanted) ? [row] : []));
    if (!leaders.size) return matching;
    const leads = (row: T) => leaders.has(String(row.id));
    return [...matching.filter(leads), ...matching.filter((row) => !leads(row))];
  });
  protected readonly limit = linkedSignal({ source: this.search, computation: () => PAGE });
  protected readonly drawn = computed(() => this.found().slice(0, this.limit()));
  protected readonly isAll = computed(() =>
    this.found().every((row) => this.isOff()(row) || this.chosen().has(String(row.id))),
  );

  protected tick(row: T, isTicked: boolean): void {
    this.change([row], isTicked);
    if (isTicked) this.ticked.emit(row);
  }

  protected chooseAll(isTicked: boolean): void {
    if (isTicked !== this.isAll()) this.change(this.found(), isTicked);
  }

  protected clear(): void {
    this.chosen.set(new Set());
  }

  protected async choose(row: T): Promise<void> {
    const decide = this.decide();
    if (decide) {
      const isTicked = await decide(row, this.chosen().has(String(row.id)));
      if (isTicked !== undefined) this.tick(row, isTicked);
      return;
    }
    if (this.chosen().has(String(row.id))) return;
    this.chosen.set(new Set([String(row.id)]));
    setTimeout(() => this.finish(), CLOSING_DELAY);
  }

  protected finish(): void {
    const before = this.selectedIds();
    const selectedIds = Object.keys(Object.fromEntries([...this.chosen()].map((id) => [id, true])));
    const isChanges = selectedIds.length !== before.length || before.some((id) => !this.chosen().has(String(id)));
    this.closed.emit({ selectedIds, isChanges });
  }

  private change(rows: readonly T[], isTicked: boolean): void {
    const chosen = new Set(this.chosen());
    for (const row of rows) {
      if (this.isOff()(row)) continue;
      if (isTicked) chosen.add(String(row.id));
      else chosen.delete(String(row.id));
    }
    this.chosen.set(chosen);
  }
}
