import { Component, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { listState, LoadPage } from '#core/state/list-state';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { AccountRow } from '../data/account-choices';

/** A page with accounts to choose from: what all seven of them look like. */
@Component({
  selector: 'app-account-list',
  imports: [AvatarRandomComponent, Frame, IonItem, IonLabel, List, PlainPipe, Row],
  template: `
    <app-frame [title]="title()" [home]="home()">
      @if (lead()) {
        <p class="notify">
          <strong>{{ lead() }}</strong>
          {{ note() }}
        </p>
      }
      <app-list [load]="load()" emptyText="No other accounts" [groupBy]="groupOf">
        <ion-item *appRow="let account of accounts" button (click)="choose.emit(account)">
          @if (account.person; as person) {
            <app-avatar-random-component
              slot="start"
              [src]="person.photo"
              [first]="person.first"
              [last]="person.last"
              [color]="person.color"
            />
          }
          <ion-label class="ion-text-wrap">
            {{ account.name | plain }}
            @if (account.note) {
              <p>{{ account.note }}</p>
            }
          </ion-label>
        </ion-item>
      </app-list>
    </app-frame>
  `,
  styles: `
    strong {
      display: block;
    }

    ion-label p {
      color: var(--ink-soft);
    }
  `,
})
export class AccountList {
  readonly title = input.required<string>();
  /** The first words of the notice, in bold. */
  readonly lead = input('');
  readonly note = input('');
  readonly load = input.required<LoadPage<AccountRow>>();
  readonly home = input('/authentication-login');
  readonly choose = output<AccountRow>();

  /** Who may be chosen can have changed at every visit. */
  protected readonly accounts = listState<AccountRow>({ pageSize: 0, timeRefresh: 0 });
  protected readonly groupOf = ({ group = '' }: AccountRow) => group;
}
