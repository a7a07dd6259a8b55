import { Component } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { OnOff } from './on-off';
import { NamePipe } from '../display/name.pipe';

/** A row with a checkbox. Its label is `label` or its content; a button beside it carries `end`. */
@Component({
  selector: 'app-tick',
  imports: [IonCheckbox, NamePipe],
  template: `
    <ion-checkbox
      justify="start"
      labelPlacement="end"
      [checked]="!!checked()"
      [disabled]="disabled()"
      (ionChange)="change($event)"
    >
      <span [innerHTML]="label() | name"></span><ng-content />
    </ion-checkbox>
    <ng-content select="[end]" />
    @if (note(); as note) {
      <small [innerHTML]="note | name"></small>
    }
  `,
})
export class Tick extends OnOff {}
