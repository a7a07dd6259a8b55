import { Component, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { CLEAR_KEY, typeKey } from './pay-now-rules';

@Component({
  selector: 'app-keypad',
  imports: [IonIcon],
  host: { class: 'card', role: 'group', 'aria-label': 'Keypad' },
  template: `
    @for (key of KEYS; track key) {
      <button type="button" (click)="press(key)">{{ key }}</button>
    }
    <button type="button" aria-label="Clear" (click)="press(CLEAR_KEY)">
      <ion-icon name="close-circle-outline" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
    }

    button {
      display: grid;
      place-items: center;
      min-height: max(var(--touch), min(96px, (100vh - 500px) / 4));
      background: none;
      color: inherit;
      font-size: 1.625rem;
      font-weight: 500;
      touch-action: manipulation;
    }

    button:active {
      background: var(--line);
    }
  `,
})
export class Keypad {
  readonly amount = model.required<string>();

  protected readonly KEYS = Array.from('123456789.0');
  protected readonly CLEAR_KEY = CLEAR_KEY;

  protected press(key: string): void {
    this.amount.update((amount) => typeKey(amount, key));
  }
}
