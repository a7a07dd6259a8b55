import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Fact, factsWithValue } from './facts';
import { NamePipe, PlainPipe } from './name.pipe';
import { Picture } from './picture';

export interface Figure extends Omit<Fact, 'isTotal'> {
  readonly note?: string;
  readonly icon?: string;
  /** Of `pictures.svg`, above the figure in place of the icon. */
  readonly picture?: string;
}

/** Key figures as tiles, as many side by side as fit. A tile with `open` is a button. */
@Component({
  selector: 'app-tiles',
  imports: [IonIcon, NamePipe, NgTemplateOutlet, Picture, PlainPipe],
  host: { '[class.counts]': 'isCounts()' },
  template: `
    @for (figure of shown(); track $index) {
      <ng-template #body>
        @if (figure.picture; as name) {
          <app-picture [name]="name" />
        }
        <span class="caption">
          @if (figure.icon) {
            <ion-icon class="icon" data-tone="brand" [name]="figure.icon" aria-hidden="true" />
          }
          <span>{{ figure.label | plain }}</span>
          @if (figure.open && !figure.picture) {
            <ion-icon class="chevron" name="chevron-forward-outline" aria-hidden="true" />
          }
        </span>
        <strong
          [class.long]="(figure.text | plain).length > 10"
          [attr.data-tone]="figure.tone"
          [innerHTML]="figure.text | name"
        ></strong>
        @if (figure.note) {
          <span class="caption">{{ figure.note }}</span>
        }
      </ng-template>
      @if (figure.open; as open) {
        <button type="button" class="tile" (click)="open()"><ng-container [ngTemplateOutlet]="body" /></button>
      } @else {
        <div class="tile"><ng-container [ngTemplateOutlet]="body" /></div>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3);
      margin: var(--space-3) var(--gutter);
    }

    /* Five stand in a wide window as three and two. */
    .tile:nth-last-child(5):first-child,
    .tile:nth-last-child(5):first-child ~ .tile {
      --tile: max(8.5rem, 28%);
    }

    .tile {
      display: grid;
      /* The least width of a tile. */
      flex: 1 1 var(--tile, 8.5rem);
      max-width: 100%;
      gap: 2px;
      align-content: start;
      padding: var(--space-3) var(--space-4);
      color: inherit;
      font: inherit;
      text-align: start;
      background: var(--surface);
      border-radius: var(--round);
      box-shadow: var(--shadow);
    }

    .caption {
      display: flex;
      gap: var(--space-1);
      align-items: center;
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    app-picture {
      width: 44px;
      height: 44px;
      margin-bottom: var(--space-1);
    }

    /* A count has room beside its picture. */
    :host(.counts) {
      .tile {
        grid-template-columns: 40px 1fr;
        column-gap: var(--space-2);
      }

      .caption {
        grid-column: 1 / -1;
      }

      strong {
        grid-area: 1 / 2;
        align-self: center;
      }

      app-picture {
        width: 40px;
        height: 40px;
      }
    }

    /* On a phone the first of an odd number takes a whole line, as in a menu with pictures. */
    @container app (19rem <= width < 29rem) {
      .tile:first-child:nth-last-child(odd) {
        flex-basis: 100%;
        grid-template-columns: auto 1fr;
        column-gap: var(--space-4);

        app-picture {
          grid-row: 1 / span 3;
          align-self: center;
          width: 64px;
          height: 64px;
        }

        > :not(app-picture) {
          grid-column: 2;
        }
      }
    }

    .icon {
      flex: none;
      margin-block: -3px;
      padding: 5px;
      border-radius: 50%;
      font-size: 14px;
      background: var(--tone-background);
      box-sizing: content-box;
    }

    .chevron {
      flex: none;
      margin-inline-start: auto;
    }

    /* A figure widens its tile before it breaks. */
    strong {
      max-width: calc(100cqw - 2 * (var(--gutter) + var(--space-4)));
      overflow-wrap: break-word;
      font-size: var(--text-xl);
      font-variant-numeric: tabular-nums;
    }

    /* Such as a date, which should stay on one line. */
    .long {
      font-size: var(--text-l);
    }
  `,
})
export class Tiles {
  readonly figures = input.required<readonly Figure[]>();

  protected readonly shown = computed(() => factsWithValue(this.figures()));
  protected readonly isCounts = computed(() =>
    this.figures().every(({ picture, value }) => picture && String(value).length < 4),
  );
}
