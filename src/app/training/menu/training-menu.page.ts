import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu, shownLinks } from '#core/ui/layout/link-menu';
import { PullDown } from '#core/ui/lists/pull-down';
import { HeaderComponent } from '#session/widgets/header.widget';
import { UserService } from '#session/data/user.service';

/** Links to the parts of a client's training that the business shows. */
@Component({
  selector: 'app-others-menu',
  imports: [Frame, HeaderComponent, LinkMenu, PullDown],
  template: `
    <app-frame title="Training" [hasBack]="false">
      <app-header-component end />
      <app-pull-down slot="fixed" [reload]="doRefresh" />
      <app-link-menu [links]="areas()" />
    </app-frame>
  `,
})
export class OthersMenuPage {
  private readonly navigation = inject(NavController);
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);

  protected readonly areas = computed((): Link[] => {
    const { hide_workout, hide_nutrition, hide_assessments } = this.state.globalState.clientSettings;
    return [
      {
        label: 'Workout Plans',
        picture: 'workout',
        path: '/client-workout-planner',
        when: !hide_workout,
      },
      {
        label: 'Nutrition Plans',
        picture: 'nutrition',
        path: '/client-nutrition-planner',
        when: !hide_nutrition,
      },
      {
        label: 'Assessments',
        picture: 'assessment',
        path: '/my-assessments',
        when: !hide_assessments,
      },
    ];
  });

  constructor() {
    // Right after signing in, this page opens before the client's settings have loaded.
    void this.userService.getClientSettings().then(() => this.checkRouter());
  }

  protected readonly doRefresh = async () => {
    await this.userService.refreshClientSettings();
    this.checkRouter();
  };

  /** The tab bar does not offer a page without any rows, but a landing or a change of the settings can lead to one. */
  private checkRouter(): void {
    if (!shownLinks(this.areas()).length) void this.navigation.navigateRoot('/tabs/dashboard');
  }
}

export const OthersMenuPageModule: Routes = [{ path: '', component: OthersMenuPage }];
