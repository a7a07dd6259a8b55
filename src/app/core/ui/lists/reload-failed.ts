import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Stands above what an earlier load has left on the screen. */
@Component({
  selector: 'app-reload-failed',
  imports: [IonButton],
  template: `
    <p class="notify notify-danger inline" role="status">
      <span>{{ text() }}</span>
      <ion-button size="small" fill="outline" color="danger" (click)="again.emit()">Try again</ion-button>
    </p>
  `,
  styles: `
    :host {
      display: block;
      position: sticky;
      top: var(--space-2);
      z-index: 2;
    }

    .notify {
      justify-content: space-between;
    }
  `,
})
export class ReloadFailed {
  readonly text = input.required<string>();
  readonly again = output();
}
