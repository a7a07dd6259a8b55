import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Person } from '#core/ui/display/list-row';

/** The top of a person's page: the photo as a button, and under it the content, such as name and `app-status-select`. */
@Component({
  selector: 'app-person-header',
  imports: [AvatarRandomComponent, IonIcon],
  template: `
    <button type="button" aria-label="Change photo" aria-haspopup="dialog" (click)="changePhoto.emit()">
      <app-avatar-random-component
        [size]="84"
        [src]="person().photo"
        [first]="person().first"
        [last]="person().last"
        [color]="person().color"
        [isClient]="!person().isStaff"
      />
      <ion-icon name="camera-outline" aria-hidden="true" />
    </button>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-1);
      align-items: center;
      padding: var(--space-4) var(--gutter) var(--space-1);
      overflow-wrap: anywhere;
      text-align: center;
    }

    button {
      position: relative;
      display: flex;
      padding: 0;
      background: none;
      border-radius: 50%;
    }

    ion-icon {
      position: absolute;
      right: -4px;
      bottom: 0;
      padding: 6px;
      color: var(--ink);
      font-size: 16px;
      background: var(--surface);
      border-radius: 50%;
      box-shadow: var(--shadow);
    }
  `,
})
export class PersonHeader {
  readonly person = input.required<Person>();
  readonly changePhoto = output();
}
