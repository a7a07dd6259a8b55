/*
 * Presents one summary report of the managed client over the tabs that the profile gates allow.
 * Each pane hands the same summary slice and the same loader to app-loaded, and the computed
 * values read the report back from that slice. The Services pane draws cards for packages and
 * memberships, or an empty state, while the other panes draw tiles from figures. The frame's
 * action opens the full page behind the active tab and is left out for a sub-account.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientService } from '#core/data/client.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { injectManagedClient } from '#core/data/managed-client';
import { NavParamsService } from '#core/page/nav-params.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Tiles } from '#core/ui/display/tiles';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Loaded } from '#core/ui/lists/loaded';
import { profileGates } from '../data/profile-gates';
import { bookingFacts, paymentFacts, trainingFacts } from './summary-report';
import { SummaryMemberships, SummaryPackages } from './summary-services.widget';
import { summaryTabs } from './summary-tabs';

/** What the managed client holds, owes, books and trains: one report over four tabs. */
@Component({
  selector: 'app-clients-summary',
  imports: [Face, Frame, IonButton, Loaded, Pane, SummaryMemberships, SummaryPackages, Tabbed, Tiles],
  template: `
    <app-frame
      title="Summary"
      [subTitle]="managed.name()"
      [home]="managed.home"
      [isScrolled]="false"
      [action]="gates.isSubAccount ? undefined : 'Go to ' + tab().title"
      (confirm)="goToDetails()"
    >
      <app-tabbed [tabs]="tabs" [(active)]="activeTab">
        @for (tab of tabs; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-loaded isReadOnly [slice]="managed.slices().summary" [load]="getSummary">
              <ng-template>
                @if (tab.title !== 'Services') {
                  <app-tiles [figures]="figures()[tab.title]" />
                } @else if (report().packages?.length || report().memberships?.length) {
                  <app-summary-packages [packages]="report().packages" [clientId]="managed.id()" />
                  <app-summary-memberships [memberships]="report().memberships" [clientId]="managed.id()" />
                } @else {
                  <app-face image="assets/img/client_memberships_empty.svg" text="No packages or memberships">
                    @if (!gates.isSubAccount) {
                      <ion-button (click)="navParams.open('/clients-services/packages')">Add service</ion-button>
                    }
                  </app-face>
                }
              </ng-template>
            </app-loaded>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsSummaryPage {
  private readonly clientService = inject(ClientService);
  private readonly price = injectPrice();
  protected readonly managed = injectManagedClient();
  protected readonly navParams = inject(NavParamsService);

  /**
   * Worked out once at construction, so a later change of user or client does not alter the gates
   * or the tabs. The field order matters: managed has to exist before this line, tabs reads gates,
   * and activeTab reads tabs.
   */
  protected readonly gates = profileGates(inject(StateService).globalState.user, this.managed.client());
  protected readonly tabs = summaryTabs(this.gates);
  /**
   * The first element is certain to exist because summaryTabs keeps Bookings and Training whatever
   * the gates say. With Services and Payments both hidden, the page starts on Bookings.
   */
  protected readonly activeTab = signal<string>(this.tabs[0]!.key);
  /**
   * The lookup succeeds as long as activeTab holds the key of a shown tab, which is what the
   * assertion relies on.
   */
  protected readonly tab = computed(() => this.tabs.find(({ key }) => key === this.activeTab())!);

  /**
   * An arrow field keeps its `this` when the template passes it on as a value. The client id is
   * read at the time of the call, not when the page is built.
   */
  protected readonly getSummary = async () => dataOf(await this.clientService.getSummary(this.managed.id()));
  protected readonly report = computed(() => this.managed.slices().summary.setting);
  /**
   * The keys must equal the tab titles, since the template looks up figures()[tab.title]. Its test
   * for 'Services' comes first because that title has no entry here. A new tab with tiles needs a
   * key of the same name.
   */
  protected readonly figures = computed(() => ({
    Payments: paymentFacts(this.report(), this.price),
    Bookings: bookingFacts(this.report()),
    Training: trainingFacts(this.report()),
  }));

  /**
   * The path belongs to whichever tab is active, so from Payments this opens
   * '/clients-payments/transactions'.
   */
  protected goToDetails(): void {
    void this.navParams.open(this.tab().path);
  }
}

export const ClientsSummaryPageModule: Routes = [{ path: '', component: ClientsSummaryPage }];
