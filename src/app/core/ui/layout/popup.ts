import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '../../feedback/dialog.service';
import { PlainPipe } from '../display/name.pipe';

/** The frame of a small dialog, of the shape `popup`: title, close button, content. Its buttons carry the attribute `foot`. */
@Component({
  selector: 'app-popup',
  imports: [IonIcon, PlainPipe],
  host: { class: 'ion-page', '[attr.title]': 'null' },
  template: `
    <div class="head">
      <h2>{{ title() | plain }}</h2>
      <ng-content select="[end]" />
      <button aria-label="Close" (click)="dialog.back()"><ion-icon name="close-outline" aria-hidden="true" /></button>
    </div>
    <div class="body"><ng-content /></div>
    <div class="buttons"><ng-content select="[foot]" /></div>
  `,
  styles: `
    :host {
      background: var(--surface);
    }

    .head {
      display: flex;
      justify-content: space-between;
    }

    h2 {
      margin: 0;
      padding: var(--space-4) 0 var(--space-2) var(--space-4);
      overflow-wrap: anywhere;
      font-size: var(--text-l);
      font-weight: 600;
    }

    button {
      flex: none;
      width: var(--touch);
      height: var(--touch);
      margin: var(--space-1);
      color: var(--ink-soft);
      font-size: 22px;
      background: none;
    }

    .body {
      --inset: 0;
      flex: 1;
      padding: 0 var(--space-4);
      overflow: hidden auto;
      overflow-wrap: anywhere;
    }

    .buttons {
      padding: var(--space-3) var(--space-4) var(--space-4);
    }
  `,
})
export class Popup {
  readonly title = input.required<string>();
  protected readonly dialog = inject<DialogRef<unknown>>(DialogRef);
}
