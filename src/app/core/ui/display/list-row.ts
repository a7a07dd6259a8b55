import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '../../format/markup';
import { Client } from '../../models/clients/client';
import { AvatarRandomComponent } from './avatar';
import { Tone } from './badge';
import { FactLine } from './fact-line';
import { More } from './more';
import { NamePipe } from './name.pipe';

export interface Person {
  readonly photo?: string | null;
  readonly first?: string | null;
  readonly last?: string | null;
  readonly color?: string | null;
  /** The default colour of staff differs from that of clients. */
  readonly isStaff?: boolean;
}

export const personOf = (client: Pick<Client, 'first' | 'last' | 'color' | 'photo_filename_webpath'>): Person => ({
  photo: client.photo_filename_webpath,
  first: client.first,
  last: client.last,
  color: client.color,
});

/**
 * A record as a row of a list, or with `isCard` as a card of its own. Content goes under the lines, an `app-badge` or
 * what is marked `side` under the amount; `start` marks an image, `end` a control beside the row, `below` what takes the whole width under it.
 */
@Component({
  selector: 'app-list-row',
  imports: [AvatarRandomComponent, FactLine, IonIcon, More, NamePipe, NgTemplateOutlet],
  // As an attribute, `title` would be a tooltip too.
  host: {
    '[class.card]': 'isCard()',
    '[class.chosen]': 'isChosen()',
    '[class.quiet]': 'isQuiet()',
    '[attr.title]': 'null',
  },
  template: `
    <ng-template #body>
      @if (person(); as person) {
        <app-avatar-random-component
          [src]="person.photo"
          [first]="person.first"
          [last]="person.last"
          [color]="person.color"
          [isClient]="!person.isStaff"
        />
      } @else if (icon(); as icon) {
        <span class="icon" [attr.data-tone]="tone() ?? 'brand'"><ion-icon [name]="icon" aria-hidden="true" /></span>
      }
      <ng-content select="[start]" />
      <span class="main"
        ><span class="texts">
          @if (isUnread()) {
            <span class="unread"
              ><span class="title" [innerHTML]="title() | name"></span
              ><span class="dot" role="img" aria-label="Unread"></span
            ></span>
          } @else {
            <span class="title" [innerHTML]="title() | name"></span>
          }
          @for (line of shownLines(); track $index) {
            <app-fact-line class="line" [text]="line" />
          }
          <ng-content />
        </span>
        <span class="side">
          @if (amount(); as amount) {
            <strong [attr.data-tone]="tone()" [innerHTML]="amount | name"></strong>
          }
          <ng-content select="app-badge, [side]" /> </span
      ></span>
    </ng-template>
    <div class="row">
      @if (isButton()) {
        <button
          type="button"
          class="body"
          [attr.aria-expanded]="isExpanded()"
          [attr.aria-current]="isChosen() || null"
          (click)="open.emit()"
        >
          <ng-container [ngTemplateOutlet]="body" />
          @if (isChosen()) {
            <ion-icon name="checkmark-outline" color="primary" aria-hidden="true" />
          } @else if (!hasMenu() && isChosen() === undefined && endIcon() !== '') {
            <ion-icon
              class="chevron"
              [attr.data-icon]="endIcon()"
              [name]="endIcon() ?? 'chevron-forward-outline'"
              aria-hidden="true"
            />
          }
        </button>
      } @else {
        <div class="body"><ng-container [ngTemplateOutlet]="body" /></div>
      }
      <ng-content select="[end]" />
      @if (hasMenu()) {
        <app-more [of]="title()" (click)="menu.emit()" />
      }
    </div>
    <div class="below"><ng-content select="[below]" /></div>
  `,
  styleUrl: './list-row.scss',
})
export class ListRow {
  readonly title = input.required<Text>();
  /** Empty ones are left out. */
  readonly lines = input<readonly (Text | null | undefined | false)[]>([]);
  readonly person = input<Person>();
  readonly icon = input<string>();
  readonly amount = input<Text | null>();
  /** Colours the icon and the amount. */
  readonly tone = input<Tone>();
  readonly isCard = input(false, { transform: booleanAttribute });
  /** For a title that is not what is read first, such as the date above a note. */
  readonly isQuiet = input(false, { transform: booleanAttribute });
  /** A bold title with a dot. */
  readonly isUnread = input(false);
  readonly isButton = input(false, { transform: booleanAttribute });
  /** For a row of a single choice: a check mark in place of the chevron, or nothing. */
  readonly isChosen = input<boolean>();
  /** In place of the chevron, where a tap does not open anything. An empty one leaves the room to the texts. */
  readonly endIcon = input<string>();
  /** For a row that expands and collapses others. */
  readonly isExpanded = input<boolean>();
  readonly hasMenu = input(false, { transform: booleanAttribute });
  readonly open = output();
  readonly menu = output();

  protected readonly shownLines = computed(() => this.lines().flatMap((line) => (line && String(line) ? [line] : [])));
}
