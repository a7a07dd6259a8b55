import { Component } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { OnOff } from './on-off';
import { NamePipe } from '../display/name.pipe';

/** A row with a switch. Its label is `label` or its content; a button beside it carries `end`. */
@Component({
  selector: 'app-switch',
  imports: [IonToggle, NamePipe],
  template: `
    <ion-toggle justify="space-between" [checked]="!!checked()" [disabled]="disabled()" (ionChange)="change($event)">
      <span [innerHTML]="label() | name"></span><ng-content />
    </ion-toggle>
    <ng-content select="[end]" />
    @if (note(); as note) {
      <small [innerHTML]="note | name"></small>
    }
  `,
})
export class Switch extends OnOff {}
