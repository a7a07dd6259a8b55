import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { Popup } from '#core/ui/layout/popup';
import { CountdownCircleComponent } from './countdown-circle.widget';

/** Greets a client for five seconds; without a name when the trainer's list does not hold them. */
@Component({
  selector: 'app-settings-kiosk-checked-in-component',
  imports: [CountdownCircleComponent, IonIcon, ListRow, Popup],
  template: `
    @let known = client();
    <app-popup title="You're checked in!">
      <app-countdown-cicle end (endTimer)="dialog.close()" />
      <app-list-row [person]="known && personOf(known)" [title]="known?.full_name || 'Welcome'" [lines]="[date()]">
        <ion-icon end name="checkmark-circle-outline" color="success" size="large" aria-hidden="true" />
      </app-list-row>
    </app-popup>
  `,
  styles: `
    app-countdown-cicle {
      margin: 6px 0 0 auto;
    }

    app-list-row {
      font-size: var(--text-xl);
    }
  `,
})
export class KioskCheckedInComponent {
  readonly client = input<Client>();
  readonly date = input.required<string>();
  readonly dialog = inject(DialogRef);
  protected readonly personOf = personOf;
}
