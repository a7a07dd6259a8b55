import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** The notice of a failed reload, above the content of the last successful one. */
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
