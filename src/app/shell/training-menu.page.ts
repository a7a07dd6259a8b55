/*
 * Lists the training areas that the business has not hidden from its clients and opens the one
 * tapped. The rows are computed from the client settings in the shared state. Both the first load
 * and a pull to refresh fetch the settings and then check whether a row is left; if none is, the
 * user is sent to the dashboard.
 */
import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { StateService } from '../core/state/state.service';
import { Frame } from '../core/ui/frame';
import { PullDown } from '../core/ui/pull-down';
import { HeaderComponent } from './header/header.widget';
import { UserService } from './session/user.service';

/**
 * The const assertion keeps each hidden value a literal type, so it can index the client settings
 * and a misspelt key fails to compile.
 */
const AREAS = [
  { label: 'Workout Plans', image: 'Workout-planner', page: '/client-workout-planner', hidden: 'hide_workout' },
  { label: 'Nutrition Plans', image: 'Nutrition-planner', page: '/client-nutrition-planner', hidden: 'hide_nutrition' },
  { label: 'Assessments', image: 'Client-assessments', page: '/my-assessments', hidden: 'hide_assessments' },
] as const;

/** The way to a client's training, as far as the business shows it. */
@Component({
  selector: 'app-others-menu',
  imports: [Frame, HeaderComponent, IonItem, IonLabel, IonList, PullDown],
  template: `
    <app-frame title="Training" [hasBack]="false">
      <app-header-component end />
      <app-pull-down slot="fixed" [reload]="refresh" />
      <ion-list class="card">
        @for (area of areas(); track area.page) {
          <ion-item button (click)="goto(area.page)">
            <img slot="start" [src]="'assets/img/' + area.image + '.png'" alt="" width="40" height="40" />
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

  /**
   * An area shows unless its setting is on, so settings without these flags show all three. With
   * hide_workout and hide_assessments on, only Nutrition Plans is left.
   */
  protected readonly areas = computed(() =>
    AREAS.filter(({ hidden }) => !this.state.globalState.clientSettings[hidden]),
  );

  constructor() {
    // Whoever lands here after signing in comes before the settings do.
    void this.userService.getClientSettings().then(() => this.checkRouter());
  }

  /**
   * An arrow function, because the template hands it over as a value and it would otherwise lose
   * its this.
   */
  protected readonly refresh = async () => {
    // Awaited before the check, which would otherwise judge the rows by the old settings.
    await this.userService.refreshClientSettings();
    this.checkRouter();
  };

  /**
   * Goes forward, so the menu stays in the stack and the area's back button can return to it.
   */
  protected goto(page: string): void {
    void this.navigation.navigateForward(page);
  }

  /** The tab bar does not offer a page without any rows, but a landing or a change of the settings can lead to one. */
  private checkRouter(): void {
    // Goes as a root navigation, so that back does not lead to the empty menu again.
    if (!this.areas().length) void this.navigation.navigateRoot('/tabs/dashboard');
  }
}

export const OthersMenuPageModule: Routes = [{ path: '', component: OthersMenuPage }];
