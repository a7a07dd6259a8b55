import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '../../format/markup';
import { PlainPipe } from './name.pipe';

/** The button for the menu of a row, whose name a screen reader adds: `<app-more [of]="bill.name" (click)="openMenu(bill)" />`. */
@Component({
  selector: 'app-more',
  imports: [IonIcon, PlainPipe],
  template: `
    <button
      type="button"
      class="icon-button"
      aria-label="More"
      aria-haspopup="dialog"
      [attr.aria-description]="of() | plain"
    >
      <ion-icon name="ellipsis-vertical-outline" aria-hidden="true" />
    </button>
  `,
})
export class More {
  readonly of = input.required<Text | null | undefined>();
}
