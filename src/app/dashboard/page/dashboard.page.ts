import { Component, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { Event } from '#core/models/calendar/event';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { RoutedTabs } from '#core/ui/layout/routed-tabs';
import { Placeholder } from '#core/ui/lists/placeholder';
import { HeaderComponent } from '#session/widgets/header.widget';
import { DashboardClientComponent } from '../client-home/client-home.widget';

const DASHBOARD_TABS = [
  { key: Event.DASBOARD_UPCOMING_TAB, title: 'Upcoming' },
  { key: Event.DASBOARD_PAST_TAB, title: 'Past' },
  { key: Event.DASBOARD_SUMMARY_TAB, title: 'Summary' },
  { key: Event.DASBOARD_REMINDERS_TAB, title: 'Reminders' },
];

/** Where everybody lands: four tabs for a trainer, the home screen for a client. */
@Component({
  selector: 'app-dashboard',
  imports: [DashboardClientComponent, Frame, HeaderComponent, Placeholder, RoutedTabs],
  template: `
    <app-frame title="Dashboard" [hasBack]="false" [isScrolled]="isClientApp">
      <app-header-component end />
      @if (isClientApp) {
        <!-- Deferred, so that a trainer does not load the cards and their dialogs. -->
        @defer (on immediate) {
          <app-dashboard-client />
        } @placeholder {
          <app-placeholder />
        }
      } @else {
        <app-routed-tabs base="/tabs/dashboard" [tabs]="DASHBOARD_TABS" />
      }
    </app-frame>
  `,
})
export class DashboardPage extends RouteEnterPage {
  private readonly router = inject(Router);
  private readonly state = inject(StateService);

  protected readonly DASHBOARD_TABS = DASHBOARD_TABS;
  protected readonly isClientApp = inject(StorageService).isClientApp();

  ngOnEnter(): void {
    if (this.isClientApp || this.router.url === '/tabs/dashboard') this.state.messagingState.unread.expire();
  }
}

export const DashboardPageModule: Routes = [{ path: '', component: DashboardPage }];
