/*
 * Shows the title of the current period with a button on either side. It holds no date of its own:
 * a click only emits a step, and the parent has to pass in the new date, from which the title and
 * the state of the "Previous" button follow.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Mode, numberOf, titleOf, Weekday } from '../data/periods';

/** The title of a day, week or month, between the buttons to its neighbours. */
@Component({
  selector: 'app-date-bar',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" aria-label="Previous" [disabled]="isFirst()" (click)="turn.emit(-1)">
      <ion-icon slot="icon-only" name="chevron-back-outline" aria-hidden="true" />
    </ion-button>
    <h2 aria-live="polite">{{ title() }}</h2>
    <ion-button fill="clear" aria-label="Next" (click)="turn.emit(1)">
      <ion-icon slot="icon-only" name="chevron-forward-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 0 calc(var(--gutter) - var(--space-4));
      background: var(--surface);
    }

    h2 {
      margin: 0;
      font-size: var(--text-m);
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class DateBar {
  readonly mode = input.required<Mode>();
  readonly date = input.required<Date>();
  readonly weekStart = input<Weekday>(1);
  /** "Previous" is off in the period that holds this date. */
  readonly earliest = input<Date>();
  /**
   * A step in periods of the current mode, -1 back and 1 forward, not a number of days.
   */
  readonly turn = output<1 | -1>();

  protected readonly title = computed(() => titleOf(this.mode(), this.date(), this.weekStart()));
  /**
   * Compares whole periods rather than dates. In a month view with 5 March as the earliest, 20
   * March gives the same number, so going back is off. Without an earliest date it stays on.
   */
  protected readonly isFirst = computed(() => {
    const earliest = this.earliest();
    const number = (date: Date) => numberOf(this.mode(), date, this.weekStart());
    return !!earliest && number(this.date()) <= number(earliest);
  });
}
