/*
 * Renders a titled page with an optional notice above a grouped list of accounts, and reports the
 * tapped one to the parent. The parent supplies the rows through `load`, and `accounts` holds them
 * for the list. Nothing is signed in or navigated here: what follows a choice is up to the
 * listener of `choose`.
 */
import { Component, input, output } from '@angular/core';
import { listState, LoadPage } from '#core/state/list-state';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { AccountRow } from '../data/account-choices';

/** A page with accounts to choose from. */
@Component({
  selector: 'app-account-list',
  imports: [AvatarRandomComponent, Frame, List, ListRow, Row],
  template: `
    <app-frame [title]="title()" [home]="home()">
      @if (lead()) {
        <p class="notify">
          <strong>{{ lead() }}</strong>
          {{ note() }}
        </p>
      }
      <app-list [load]="load()" emptyText="No other accounts" [groupBy]="groupOf">
        <app-list-row
          *appRow="let account of accounts"
          [title]="account.name"
          [lines]="[account.note]"
          isButton
          (open)="choose.emit(account)"
        >
          @if (account.person; as person) {
            <app-avatar-random-component
              start
              [src]="person.photo"
              [first]="person.first"
              [last]="person.last"
              [color]="person.color"
            />
          }
        </app-list-row>
      </app-list>
    </app-frame>
  `,
  styles: 'strong { display: block }',
})
export class AccountList {
  readonly title = input.required<string>();
  /** The first words of the notice, in bold. */
  readonly lead = input('');
  /**
   * Shown only together with `lead`; a note on its own is not rendered.
   */
  readonly note = input('');
  readonly load = input.required<LoadPage<AccountRow>>();
  readonly home = input('/authentication-login');
  /**
   * Emits the whole row, so the parent needs no second lookup by id.
   */
  readonly choose = output<AccountRow>();

  /** Loaded on every visit, since the accounts may have changed. */
  protected readonly accounts = listState<AccountRow>({ pageSize: 0, timeRefresh: 0 });
  /**
   * The default gives rows without a group a common string key, so that they end up together.
   */
  protected readonly groupOf = ({ group = '' }: AccountRow) => group;
}
