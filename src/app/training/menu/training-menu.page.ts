import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { PullDown } from '#core/ui/lists/pull-down';
import { HeaderComponent } from '#session/widgets/header.widget';
import { UserService } from '#session/data/user.service';

const AREAS = [
  {
    label: 'Workout Plans',
    icon: 'assets/img/Workout-planner.png',
    path: '/client-workout-planner',
    hidden: 'hide_workout',
  },
  {
    label: 'Nutrition Plans',
    icon: 'assets/img/Nutrition-planner.png',
    path: '/client-nutrition-planner',
    hidden: 'hide_nutrition',
  },
  {
    label: 'Assessments',
    icon: 'assets/img/Client-assessments.png',
    path: '/my-assessments',
    hidden: 'hide_assessments',
  },
] as const;

/** The way to a client's training, as far as the business shows it. */
@Component({
  selector: 'app-others-menu',
  imports: [Frame, HeaderComponent, IonItem, IonLabel, IonList, PullDown],
  template: `
    <app-frame title="Training" [hasBack]="false">
      <app-header-component end />
      <app-pull-down slot="fixed" [reload]="doRefresh" />
      <ion-list class="card">
        @for (area of areas(); track area.path) {
          <ion-item button (click)="goto(area.path)">
            <img slot="start" [src]="area.icon" alt="" width="40" height="40" />
            <ion-label class="ion-text-wrap">{{ area.label }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </app-frame>
  `,
})
export class OthersMenuPage {
  private readonly navigation = inject(NavController);
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);

  protected readonly areas = computed(() =>
    AREAS.filter(({ hidden }) => !this.state.globalState.clientSettings[hidden]),
  );

  constructor() {
    // Whoever lands here after signing in comes before the settings do.
    void this.userService.getClientSettings().then(() => this.checkRouter());
  }

  protected readonly doRefresh = async () => {
    await this.userService.refreshClientSettings();
    this.checkRouter();
  };

  protected goto(path: string): void {
    void this.navigation.navigateForward(path);
  }

  /** The tab bar does not offer a page without any rows, but a landing or a change of the settings can lead to one. */
  private checkRouter(): void {
    if (!this.areas().length) void this.navigation.navigateRoot('/tabs/dashboard');
  }
}

export const OthersMenuPageModule: Routes = [{ path: '', component: OthersMenuPage }];
