import { NgComponentOutlet } from '@angular/common';
import { Component, inject, resource } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { Event } from '#core/models/calendar/event';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { RoutedTabs } from '#core/ui/layout/routed-tabs';
import { Placeholder } from '#core/ui/lists/placeholder';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { HeaderComponent } from '#session/widgets/header.widget';

const DASHBOARD_TABS = [
  { key: Event.DASBOARD_UPCOMING_TAB, title: 'Upcoming' },
  { key: Event.DASBOARD_PAST_TAB, title: 'Past' },
  { key: Event.DASBOARD_SUMMARY_TAB, title: 'Summary' },
  { key: Event.DASBOARD_REMINDERS_TAB, title: 'Reminders' },
];

/** Where everybody lands: four tabs for a trainer, the home screen for a client. */
@Component({
  selector: 'app-dashboard',
  imports: [Frame, HeaderComponent, NgComponentOutlet, Placeholder, ReloadFailed, RoutedTabs],
  template: `
    <app-frame title="Dashboard" [hasBack]="false" [isScrolled]="isClientApp">
      <app-header-component end />
      @if (isClientApp) {
        @if (home.error()) {
          <app-reload-failed text="Your home could not be loaded" (again)="startAgain()" />
        } @else if (home.hasValue()) {
          <ng-container *ngComponentOutlet="home.value()" />
        } @else {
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
  /** A trainer does not load the cards and their dialogs. */
  protected readonly home = resource({
    params: () => this.isClientApp || undefined,
    loader: () => import('../client-home/client-home.widget').then((m) => m.DashboardClientComponent),
  });

  /** Code that did not load needs a new start of the app, which the error handler sees to. */
  protected startAgain(): never {
    throw this.home.error()!;
  }

  ngOnEnter(): void {
    if (this.isClientApp || this.router.url === '/tabs/dashboard') this.state.messagingState.unread.expire();
  }
}

export const DashboardPageModule: Routes = [{ path: '', component: DashboardPage }];
