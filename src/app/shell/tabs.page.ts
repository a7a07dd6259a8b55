/*
 * Draws the tab bar around the selected page and keeps the bar in step with the user's mode,
 * rights and settings. The list of tabs is computed from shared state, so it follows when settings
 * or the store's state arrive later. Entering the page as a client asks for those settings, and
 * building it starts loading the near pages. Which tab is lit comes from Ionic's change event by
 * way of a signal.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { loadNearPages } from './near-pages';
import { tabsFor } from './tab-rules';
import { UserService } from '#session/data/user.service';

/** The tab bar and the page of the selected tab. One bar serves trainers and clients. */
@Component({
  selector: 'app-tabs',
  imports: [IonIcon, IonLabel, IonTabBar, IonTabButton, IonTabs],
  template: `
    <ion-tabs (ionTabsDidChange)="activeTab.set($event.tab)">
      <ion-tab-bar slot="bottom">
        @for (entry of tabs(); track entry.tab) {
          <ion-tab-button [tab]="entry.tab" [href]="'/tabs/' + entry.tab" [selected]="entry.tab === activeTab()">
            @if (entry.icon.endsWith('.svg')) {
              <ion-icon [src]="entry.icon" aria-hidden="true" />
            } @else {
              <ion-icon [name]="entry.icon" aria-hidden="true" />
            }
            <ion-label>{{ entry.label }}</ion-label>
          </ion-tab-button>
        }
      </ion-tab-bar>
    </ion-tabs>
  `,
  styles: `
    ion-tab-button {
      border-top: 2px solid transparent;

      @media (width >= 768px) {
        font-size: 12px;
      }
    }

    .tab-selected {
      background: var(--tab-bar-background);
      border-top-color: var(--footer-selected-color);
    }
  `,
})
export class TabsPage extends RouteEnterPage {
  private readonly storage = inject(StorageService);
  private readonly state = inject(StateService);
  private readonly business = inject(BusinessService);
  private readonly userService = inject(UserService);

  /** Ionic marks only the buttons that exist when the tab changes; the store's appears later, with the settings. */
  protected readonly activeTab = signal('');
  /**
   * Gathers the viewer from several services and leaves the choice to tabsFor. A client with a
   * parent_family_account_id counts as a family member and gets neither the store nor the payments
   * tab.
   */
  protected readonly tabs = computed(() =>
    tabsFor({
      mode: this.storage.isClientApp() ? 'client' : 'trainer',
      // Called while tabsFor filters, thus within this computed, so signals read on the way are
      // tracked as well.
      isAllowed: (key) => this.business.trainerAllowed(key),
      isSubClient: !!this.state.globalState.user.parent_family_account_id,
      settings: this.state.globalState.clientSettings,
      isStoreEmpty: !!this.state.storeState.setting.noStoreAvailable,
    }),
  );

  /**
   * Not awaited, so the bar does not wait for the near pages to load.
   */
  constructor() {
    super();
    void loadNearPages();
  }

  /**
   * Only the client's tabs depend on these settings, so a trainer causes no request here. The bar
   * does not wait for the answer either: until it comes, the tabs are chosen from the settings
   * already in the state.
   */
  ngOnEnter(): void {
    if (this.storage.isClientApp()) void this.userService.getClientSettings();
  }
}

/**
 * The bare address of the tabs leads on to the dashboard. The full match matters, because an empty
 * path would otherwise match the start of any address. The redirect is absolute, so it does not
 * depend on where these routes are mounted.
 */
export const TabsPageModule: Routes = [
  { path: '', component: TabsPage, children: [{ path: '', pathMatch: 'full', redirectTo: '/tabs/dashboard' }] },
];
