import { Component } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { MarkupPipe } from '../display/markup.pipe';
import { OnOff } from './on-off';

/** A row with a checkbox. Its label is `label` or its content; a button beside it carries `end`. */
@Component({
  selector: 'app-tick',
  imports: [IonCheckbox, MarkupPipe],
  template: `
    <ion-checkbox
      justify="start"
      labelPlacement="end"
      [checked]="!!checked()"
      [disabled]="disabled()"
      (ionChange)="change($event.target)"
    >
      <span [innerHTML]="label() | markup"></span><ng-content />
    </ion-checkbox>
    <ng-content select="[end]" />
    @if (note(); as note) {
      <small [innerHTML]="note | markup"></small>
    }
  `,
})
export class Tick extends OnOff {}
