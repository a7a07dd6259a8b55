import { Component, DestroyRef, inject, linkedSignal } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { ClientsNutritionsComponent } from './nutritions.widget';
import { AssignedProgramsComponent } from './programs.widget';
import { ClientsWorkoutsComponent } from './workouts.widget';

const PATH = '/clients-training';
const CLIENT_TRAINING_TABS = [
  { key: 'workouts', title: 'Workouts' },
  { key: 'assigned-programs', title: 'Assigned Programs' },
  { key: 'nutritions', title: 'Nutrition' },
] as const;

/** The managed client's workouts, programs and nutrition plans. The last segment of the address names the tab. */
@Component({
  selector: 'app-clients-training',
  imports: [AssignedProgramsComponent, ClientsNutritionsComponent, ClientsWorkoutsComponent, Frame, Pane, Tabbed],
  template: `
    <app-frame title="Training" [subTitle]="managed.name()" [home]="managed.home" [isScrolled]="false">
      <app-tabbed [tabs]="CLIENT_TRAINING_TABS" [active]="activeTab()" (activeChange)="onTabChange($event)">
        <ng-template appPane="workouts"><app-clients-workouts /></ng-template>
        <ng-template appPane="assigned-programs"><app-assigned-programs /></ng-template>
        <ng-template appPane="nutritions"><app-clients-nutritions /></ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientsTrainingPage {
  private readonly router = inject(Router);
  protected readonly managed = injectManagedClient();
  protected readonly CLIENT_TRAINING_TABS = CLIENT_TRAINING_TABS;
  /** Stays as it is while another page shows. */
  protected readonly activeTab = linkedSignal<string | undefined, string>({
    source: () => {
      this.router.lastSuccessfulNavigation();
      return CLIENT_TRAINING_TABS.find(({ key }) => this.router.url.startsWith(`${PATH}/${key}`))?.key;
    },
    computation: (key, previous) => key ?? previous?.value ?? 'workouts',
  });

  constructor() {
    // The client's summary counts and names what is assigned here.
    const { summary } = this.managed.slices();
    inject(DestroyRef).onDestroy(() => summary.expire());
  }

  protected onTabChange(key: string): void {
    this.activeTab.set(key);
    // The tabs share one entry of the history, so that Back leaves the page.
    void this.router.navigateByUrl(`${PATH}/${key}`, { replaceUrl: true });
  }
}

export const ClientsTrainingPageModule: Routes = [{ path: '', component: ClientsTrainingPage }];
