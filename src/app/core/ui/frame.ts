import { Component, inject, input, output, signal } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonFooter,
  IonHeader,
  IonIcon,
  IonSpinner,
  IonTitle,
  IonToolbar,
  NavController,
} from '@ionic/angular';
import { DialogRef } from '../feedback/dialog.service';
import { StateService } from '../state/state.service';
import { PullDown } from './pull-down';
import { Refreshable } from './refreshable';

/**
 * The frame of a page or a dialog: back arrow, title, content, and a button at the foot.
 * Buttons at the end of the head carry the attribute `end`, what stays below it while the content scrolls `below`.
 */
@Component({
  selector: 'app-frame',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    PullDown,
  ],
  providers: [{ provide: Refreshable, useExisting: Frame }],
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <ion-toolbar>
        @if (hasBack()) {
          <ion-buttons slot="start">
            <ion-button (click)="goBack()" aria-label="Back">
              <ion-icon slot="icon-only" name="arrow-back-outline" />
            </ion-button>
          </ion-buttons>
        }
        <ion-title>{{ title() }}</ion-title>
        <ion-buttons slot="end"><ng-content select="[end]" /></ion-buttons>
      </ion-toolbar>
      <ng-content select="[below]" />
    </ion-header>
    <ion-content [scrollY]="isScrolled()">
      <app-pull-down slot="fixed" [reload]="refresh()" />
      <ng-content />
      <ng-content select="[slot=fixed]" />
    </ion-content>
    @if (action(); as label) {
      <ion-footer>
        <ion-toolbar>
          <ion-button
            class="foot"
            color="primary"
            expand="block"
            [disabled]="isOff() || state.globalState.isLoading"
            (click)="confirm.emit()"
          >
            @if (state.globalState.isLoading) {
              <ion-spinner name="crescent" aria-label="Please wait" />
            } @else {
              {{ label }}
            }
          </ion-button>
        </ion-toolbar>
      </ion-footer>
    }
  `,
  styles: `
    .foot {
      margin: var(--space-1) var(--space-4);
    }
  `,
})
export class Frame extends Refreshable {
  readonly title = input.required<string>();
  readonly hasBack = input(true);
  /** The label of the button at the foot. */
  readonly action = input<string>();
  readonly isOff = input(false);
  readonly confirm = output();
  /** Where the back arrow leads when this page was the first one. */
  readonly home = input('/tabs');
  /** Replaces what the back arrow does. */
  readonly back = input<() => unknown>();
  /** Off where the parts inside scroll themselves, as slides do. */
  readonly isScrolled = input(true);

  readonly refresh = signal<(() => Promise<unknown>) | undefined>(undefined);
  protected readonly state = inject(StateService);
  private readonly dialog = inject(DialogRef, { optional: true });
  private readonly navigation = inject(NavController);

  protected goBack(): void {
    const back = this.back();
    if (back) back();
    else if (this.dialog) this.dialog.back();
    else void this.navigation.pop().then((isPopped) => isPopped || this.navigation.navigateBack(this.home()));
  }
}
