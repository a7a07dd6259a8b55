import { Component, computed, inject, input, signal } from '@angular/core';
import { NavParamsService } from '../../page/nav-params.service';
import { PlainPath } from '../../page/pages';
import { ListRow } from '../display/list-row';

interface Look {
  readonly label: string;
  /** The name of an icon, or the path of an image in `assets/`. */
  readonly icon?: string;
  readonly note?: string;
  /** Where it is given and not true, the row is left out. */
  readonly when?: boolean;
}

/** A row opens a page, does something else (such as handing a record over), or unfolds further rows. */
export type Link = Look &
  ({ readonly path: PlainPath } | { readonly open: () => unknown } | { readonly links: readonly Link[] });

export const shownLinks = (links: readonly Link[]) => links.filter((link) => !('when' in link) || link.when);

/** The rows of a menu page, as one card. */
@Component({
  selector: 'app-link-menu',
  imports: [ListRow],
  host: { '[class.card]': 'rows().length' },
  template: `
    @for (row of rows(); track row.link.label) {
      <app-list-row
        isButton
        [class.inner]="row.isInner"
        [title]="row.link.label"
        [lines]="[row.link.note]"
        [icon]="row.picture ? undefined : row.link.icon"
        [endIcon]="
          row.isUnfolded === undefined ? undefined : row.isUnfolded ? 'chevron-up-outline' : 'chevron-down-outline'
        "
        [isExpanded]="row.isUnfolded"
        (open)="follow(row.link)"
      >
        @if (row.picture) {
          <img start [src]="row.picture" alt="" width="36" height="36" />
        }
      </app-list-row>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .inner {
      padding-inline-start: var(--space-5);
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
        picture: row.icon?.startsWith('assets/') ? row.icon : undefined,
      }));
    }),
  );

  protected follow(link: Link): void {
    if ('path' in link) void this.navParams.open(link.path);
    else if ('open' in link) link.open();
    else this.unfolded.update((label) => (label === link.label ? '' : link.label));
  }
}
