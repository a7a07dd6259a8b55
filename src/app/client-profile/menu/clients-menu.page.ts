import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Trainer } from '#core/models/account/trainer';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { HeaderComponent } from '#session/widgets/header.widget';

/** The Clients tab, with links to the client list and the planners. */
@Component({
  selector: 'app-clients-menu',
  imports: [Frame, HeaderComponent, LinkMenu],
  template: `
    <app-frame title="Clients" [hasBack]="false">
      <app-header-component end />
      <app-link-menu [links]="links" />
    </app-frame>
  `,
})
export class ClientsMenuPage {
  private readonly navParams = inject(NavParamsService);
  private readonly mayManage = inject(BusinessService).trainerAllowed(Trainer.CLIENTS_PERMISSION);

  protected readonly links: readonly Link[] = [
    {
      label: 'Client Management',
      picture: 'people',
      open: () => this.goto('/clients-list'),
      when: this.mayManage,
    },
    {
      label: 'Assessments',
      picture: 'assessment',
      open: () => this.goto('/client-assessments'),
      when: this.mayManage,
    },
    { label: 'Workout Planner', picture: 'workout', path: '/workout-planner' },
    { label: 'Nutrition Planner', picture: 'nutrition', path: '/nutrition-planner' },
  ];

  /** Clears the hand-over first: both pages would use a status or client that was meant for an earlier page. */
  private goto(path: '/clients-list' | '/client-assessments'): void {
    this.navParams.clear();
    void this.navParams.open(path);
  }
}

export const ClientsMenuPageModule: Routes = [{ path: '', component: ClientsMenuPage }];
