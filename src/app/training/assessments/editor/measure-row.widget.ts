import { Component, input, output } from '@angular/core';
import { Measure } from '#core/models/training/assessment';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { NumberControlComponent } from '#core/ui/form/number-control';

/** A name and its number on one line. Content stands after the number. */
@Component({
  selector: 'app-measure-row',
  imports: [NumberControlComponent, PlainPipe],
  host: { '[class.has-error]': 'isWrong()' },
  template: `
    <label>
      <span>{{ label() | plain }}</span>
      <app-number-control
        decimal
        [suffix]="unit() | plain"
        [disabled]="disabled()"
        [model]="value()"
        (modelChange)="valueChange.emit($event)"
      />
    </label>
    <ng-content />
  `,
  styles: `
    :host,
    label {
      display: flex;
      align-items: center;
    }

    :host {
      padding: var(--space-1) var(--space-4);
    }

    :host(:first-child) {
      padding-top: var(--space-3);
    }

    :host(:last-child) {
      padding-bottom: var(--space-3);
    }

    label {
      flex: 1;
      gap: var(--space-3);
      justify-content: space-between;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    app-number-control {
      flex: none;
      min-width: 8em;
    }
  `,
})
export class MeasureRow {
  readonly label = input.required<string>();
  readonly value = input.required<Measure>();
  readonly unit = input<string | null>();
  readonly disabled = input(false);
  readonly isWrong = input(false);
  readonly valueChange = output<number | null>();
}
