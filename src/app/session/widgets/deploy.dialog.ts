/*
 * Shows a waiting screen in the brand's look while an update installs, and starts that
 * installation as soon as the component is created. The installer reports a percentage through a
 * callback, and a signal passes it on to the template's spinner or bar. The screen has no button
 * to leave it: the component closes its dialog when the installation is rejected.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { DialogRef } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { LiveUpdateService } from '#core/native/live-update.service';
import { StateService } from '#core/state/state.service';

/** Installs a live update, and restarts the app with it. Closes with a toast when that fails. */
@Component({
  selector: 'app-deploy-component',
  imports: [IonContent, IonProgressBar, IonSpinner],
  host: { class: 'ion-page', '[style.--progress]': 'color()' },
  template: `
    <ion-content [scrollY]="false">
      <div>
        <img [src]="state.brand.logo" alt="" />
        @if (progress() < 1) {
          <ion-spinner name="lines" />
        } @else {
          <ion-progress-bar [value]="progress() / 100" aria-label="Progress of the update" />
        }
        <p role="status">Updating, please wait...</p>
        <p>Leave this screen open so the update can finish installing</p>
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--login-background);
    }

    div {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      align-items: center;
      justify-content: center;
      height: 100%;
      padding: var(--space-6);
      color: var(--login-color);
      text-align: center;
    }

    img {
      max-width: 70%;
      height: 56px;
      object-fit: contain;
    }

    p {
      margin: 0;
    }

    ion-spinner {
      color: var(--progress);
    }

    ion-progress-bar {
      --background: color-mix(in srgb, var(--progress), transparent 80%);
      --progress-background: var(--progress);
      height: 6px;
      border-radius: 3px;
    }
  `,
})
export class DeployComponent {
  readonly dialog = inject<DialogRef>(DialogRef);
  private readonly liveUpdate = inject(LiveUpdateService);
  private readonly toast = inject(ToastService);
  protected readonly state = inject(StateService);

  /**
   * A percentage from 0 to 100. Below 1 the template shows a spinner, where a bar would still look
   * empty; from 1 on it divides by 100 for the bar, so 45 becomes 0.45.
   */
  protected readonly progress = signal(0);
  /**
   * A brand with no login colour, or an empty one, gets this blue. The host binding hands it to
   * the styles as --progress, which colours both the spinner and the bar.
   */
  protected readonly color = computed(() => this.state.brand.loginColor || '#2fb9f8');

  constructor() {
    this.liveUpdate
      .install((percent) => this.progress.set(percent))
      .catch((error: unknown) => {
        console.warn('The update was not installed', error);
        this.toast.danger('The update could not be installed. Please try again later.');
        // Without this the user would be left on the waiting screen, which has no control of its
        // own to close it.
        this.dialog.close();
      });
  }
}
