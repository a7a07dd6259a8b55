import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState } from '#core/state/list-state';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { FoundBusiness } from '#session/data/account.service';
import { UserService } from '#session/data/user.service';

export interface FoundHandOver {
  readonly trainers: readonly FoundBusiness[];
  readonly searchStr: string;
  readonly isClientArea: boolean;
}

/** What the search for a business has found. The chosen one takes the client's sign-up. */
@Component({
  selector: 'app-authentication-trainer-business',
  imports: [AvatarRandomComponent, Frame, IonItem, IonLabel, IonSpinner, List, Row, Search],
  template: `
    <app-frame
      [title]="found.isClientArea ? 'Found client area names' : 'Found business names'"
      home="/trainer-info-confirm"
    >
      <p below class="results">
        {{ found.isClientArea ? 'Results for the client area name...' : 'Results for the business names...' }}
      </p>
      <app-search
        below
        placeholder="Search business"
        [debounce]="500"
        [text]="businesses.searchStr"
        (textChange)="onSearchChange($event)"
      />
      @if (businesses.isLoading) {
        <p class="searching" role="status"><ion-spinner name="crescent" aria-hidden="true" /> Searching business...</p>
      } @else if (businesses.items.length) {
        <h2 class="heading">Select which business below...</h2>
      }
      <div [hidden]="businesses.isLoading">
        <app-list [load]="load" emptyText="No business found" emptyImage="assets/img/upcoming_events_empty.svg">
          <ion-item *appRow="let found of businesses" button (click)="onContinue(found)">
            <app-avatar-random-component slot="start" [src]="found.photo" [first]="found.first" />
            <ion-label class="ion-text-wrap">{{ found.business || 'Unknow' }}</ion-label>
          </ion-item>
        </app-list>
      </div>
    </app-frame>
  `,
  styles: `
    .results {
      margin: 0;
      padding: var(--space-2) var(--space-4) var(--space-1);
      color: var(--ink-soft);
      text-align: center;
      background: var(--surface);
    }

    .searching {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      justify-content: center;
      padding: var(--space-6);
      color: var(--ink-soft);
    }
  `,
})
export class AuthenticationTrainerBusinessPage {
  private readonly navParams = inject(NavParamsService);
  private readonly userService = inject(UserService);
  protected readonly found = injectHandOver('/authentication-trainer-business');
  protected readonly businesses = listState<FoundBusiness>({
    items: this.found.trainers,
    searchStr: this.found.searchStr,
    pageSize: 0,
    isInit: true,
  });
  /** An empty search would list every business there is. */
  protected readonly load = async () => {
    const name = this.businesses.searchStr.trim();
    return name ? this.userService.getSignupClientDetails(name, this.found.isClientArea) : [];
  };

  protected onSearchChange(text: string): void {
    this.businesses.searchStr = text;
    this.businesses.expire();
  }

  protected onContinue({ id: ptid, business: businessName }: FoundBusiness): void {
    void this.navParams.open('/client-signup', undefined, { queryParams: { ptid, businessName } });
  }
}

export const AuthenticationTrainerBusinessPageModule: Routes = [
  { path: '', component: AuthenticationTrainerBusinessPage },
];
