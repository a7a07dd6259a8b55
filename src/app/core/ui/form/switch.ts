import { Component } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { MarkupPipe } from '../display/markup.pipe';
import { OnOff } from './on-off';

/** A row with a switch. Its label is `label` or its content; a button beside it carries `end`. */
@Component({
  selector: 'app-switch',
  imports: [IonToggle, MarkupPipe],
  template: `
    <ion-toggle
      justify="space-between"
      [checked]="!!checked()"
      [disabled]="disabled()"
      (ionChange)="change($event.target)"
    >
      <span [innerHTML]="label() | markup"></span><ng-content />
    </ion-toggle>
    <ng-content select="[end]" />
    @if (note(); as note) {
      <small [innerHTML]="note | markup"></small>
    }
  `,
})
export class Switch extends OnOff {}
