import { Component, computed, inject, input, signal } from '@angular/core';
import { NavParamsService } from '../../page/nav-params.service';
import { PlainPath } from '../../page/pages';
import { ListRow } from '../display/list-row';
import { Picture } from '../display/picture';

interface Look {
  readonly label: string;
  readonly icon?: string;
  /** Of `pictures.svg`. A menu whose links all have one shows them as large cards. */
  readonly picture?: string;
  readonly note?: string;
  /** Where it is given and not true, the row is left out. */
  readonly when?: boolean;
}

/** A row opens a page, does something else (such as handing a record over), or unfolds further rows. */
export type Link = Look &
  ({ readonly path: PlainPath } | { readonly open: () => unknown } | { readonly links: readonly Link[] });

export const shownLinks = (links: readonly Link[]) => links.filter((link) => !('when' in link) || link.when);

/** The entries of a menu page: the rows of one card, or large cards with pictures. */
@Component({
  selector: 'app-link-menu',
  imports: [ListRow, Picture],
  host: { '[class.card]': 'rows().length && !isPictured()', '[class.pictured]': 'isPictured()' },
  template: `
    @if (isPictured()) {
      @for (row of rows(); track row.link.label) {
        <button type="button" class="tile" (click)="follow(row.link)">
          <app-picture [name]="row.link.picture ?? ''" />
          <span
            ><strong>{{ row.link.label }}</strong>
            @if (row.link.note; as note) {
              <small>{{ note }}</small>
            }
          </span>
        </button>
      }
    } @else {
      @for (row of rows(); track row.link.label) {
        <app-list-row
          isButton
          [class.inner]="row.isInner"
          [title]="row.link.label"
          [lines]="[row.link.note]"
          [icon]="row.link.icon"
          [endIcon]="
            row.isUnfolded === undefined ? undefined : row.isUnfolded ? 'chevron-up-outline' : 'chevron-down-outline'
          "
          [isExpanded]="row.isUnfolded"
          (open)="follow(row.link)"
        />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .inner {
      padding-inline-start: var(--space-5);
    }

    :host(.pictured) {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(max(8.5rem, 40%), 1fr));
      gap: var(--space-3);
      margin: var(--space-4) var(--gutter);
    }

    .tile {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      justify-content: space-between;
      min-height: 156px;
      /* "Memberships" fits into half of the smallest phone; enlarged, it gets the whole line. */
      padding: var(--space-4) clamp(var(--space-3), 10vw - 20px, var(--space-4));
      color: inherit;
      font: inherit;
      text-align: start;
      background: var(--surface);
      border-radius: var(--round);
      box-shadow: var(--shadow);
    }

    /* On a ground of one size, since pictures of different widths would begin in different places. */
    app-picture {
      box-sizing: border-box;
      padding: 10px;
      background: color-mix(in srgb, var(--brand-color), white 92%);
      border-radius: var(--round);
    }

    strong {
      display: block;
      font-size: var(--text-l);
      font-weight: 600;
      line-height: 1.25;
    }

    small {
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    /* In a single column, and in a wide window, there is room beside the picture. */
    @container app (width < 19rem) or (width >= 700px) {
      .tile {
        flex-direction: row;
        gap: var(--space-4);
        align-items: center;
        justify-content: start;
        min-height: 112px;
      }
    }

    /* Of an odd number, the first takes a whole line. */
    @container app (width >= 19rem) {
      .tile:first-child:nth-last-child(odd) {
        grid-column: 1 / -1;
        flex-direction: row;
        gap: var(--space-4);
        align-items: center;
        justify-content: start;
        min-height: 112px;
      }
    }
  `,
})
export class LinkMenu {
  readonly links = input.required<readonly Link[]>();

  private readonly navParams = inject(NavParamsService);
  /** The label of the open group. */
  private readonly unfolded = signal('');

  protected readonly rows = computed(() =>
    shownLinks(this.links()).flatMap((link) => {
      const inner = 'links' in link && link.label === this.unfolded() ? shownLinks(link.links) : [];
      return [link, ...inner].map((row) => ({
        link: row,
        isInner: row !== link,
        isUnfolded: 'links' in row ? row.label === this.unfolded() : undefined,
      }));
    }),
  );

  protected readonly isPictured = computed(() => !!this.rows().length && this.rows().every(({ link }) => link.picture));

  protected follow(link: Link): void {
    if ('path' in link) void this.navParams.open(link.path);
    else if ('open' in link) link.open();
    else this.unfolded.update((label) => (label === link.label ? '' : link.label));
  }
}
