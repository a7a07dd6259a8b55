import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { personOf } from '#core/ui/display/list-row';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Popup } from '#core/ui/layout/popup';
import { CountdownCircleComponent } from './countdown-circle.widget';

/** Greets a client for five seconds; without a name when the trainer's list does not hold them. */
@Component({
  selector: 'app-settings-kiosk-checked-in-component',
  imports: [AvatarRandomComponent, CountdownCircleComponent, IonIcon, NamePipe, Popup],
  template: `
    @let known = client();
    <app-popup title="You're checked in!">
      <app-countdown-cicle end (endTimer)="dialog.close()" />
      <div class="greeting">
        @if (known) {
          @let person = personOf(known);
          <app-avatar-random-component
            [src]="person.photo"
            [first]="person.first"
            [last]="person.last"
            [color]="person.color"
            [isClient]="true"
            [size]="128"
          />
        }
        <ion-icon name="checkmark-circle-outline" color="success" aria-hidden="true" />
        <strong [innerHTML]="known?.full_name || 'Welcome' | name"></strong>
        <span>{{ date() }}</span>
      </div>
    </app-popup>
  `,
  styles: `
    app-countdown-cicle {
      margin: 6px 0 0 auto;
    }

    /* To be read from a step away. */
    .greeting {
      display: grid;
      justify-items: center;
      padding: var(--space-3) var(--space-4) var(--space-5);
      font-size: var(--text-l);
      text-align: center;
    }

    ion-icon {
      margin-top: var(--space-3);
      font-size: 56px;
    }

    strong {
      max-width: 100%;
      overflow-wrap: anywhere;
      font-size: 2rem;
      line-height: 1.2;
    }
  `,
})
export class KioskCheckedInComponent {
  readonly client = input<Client>();
  readonly date = input.required<string>();
  readonly dialog = inject(DialogRef);
  protected readonly personOf = personOf;
}
