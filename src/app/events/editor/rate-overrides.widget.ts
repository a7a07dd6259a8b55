/*
 * Edits the pay rates that apply to this event, with one fieldset for each rate that ratesOf gives
 * for a class or a session. Each entry holds the names of three form fields, for the mode, the
 * amount and the calculation. The template reads the form through these names and sends edits back
 * through one method, so nothing is stored here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { StateService } from '#core/state/state.service';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { EventForm } from './event-form';
import { CALCULATION_MODES, prefixOf, RATE_MODES, RateField, ratesOf } from './trainer-rates';

/** What the staff earn with this event, in place of their usual rates. */
@Component({
  selector: 'app-event-rate-overrides',
  imports: [Choice, Field, NumberControlComponent],
  template: `
    @for (kind of kinds(); track kind.rate) {
      <fieldset>
        <legend>{{ kind.title }}</legend>
        @for (mode of RATE_MODES; track mode.id) {
          <label>
            <input
              type="radio"
              [name]="kind.mode"
              [checked]="event()[kind.mode] === mode.id"
              (change)="change(kind.mode, mode.id)"
            />
            {{ mode.name }}
          </label>
        }
        <app-field label="Amount">
          <app-number-control
            decimal
            fullWidth
            [prefix]="prefixOf(event()[kind.mode], state.globalState.currencySign ?? '')"
            [model]="event()[kind.rate]"
            (modelChange)="change(kind.rate, $event ?? '')"
          />
        </app-field>
        <app-field label="Calculation">
          <app-choice
            [options]="CALCULATION_MODES"
            [chosen]="event()[kind.calculation]"
            (chosenChange)="change(kind.calculation, $event)"
          />
        </app-field>
      </fieldset>
    }
  `,
  styles: `
    fieldset {
      display: grid;
      grid-template-columns: 1fr 1fr;
      min-width: 0;
      margin: 0;
      padding: var(--space-2) 0;
      border: 0;
    }

    legend {
      padding: 0 var(--space-4);
      font-weight: 600;
    }

    label {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
      padding: 0 var(--space-4);
    }
  `,
})
export class EventRateOverrides {
  readonly event = input.required<EventForm>();

  /**
   * A template reaches only members of its class, so the imported constants and the function are
   * repeated as fields.
   */
  protected readonly CALCULATION_MODES = CALCULATION_MODES;
  protected readonly RATE_MODES = RATE_MODES;
  protected readonly prefixOf = prefixOf;
  protected readonly state = inject(StateService);
  /**
   * The list follows the kind of event, so the fieldsets differ once another kind of event comes
   * in.
   */
  protected readonly kinds = computed(() => ratesOf(this.event().is_class));

  /**
   * Sets one field and leaves the others: after a change of mode the amount stays, though its
   * prefix is worked out from the new mode. A cleared amount arrives as an empty string, as the
   * template replaces null and undefined.
   */
  protected change(field: RateField, value: string | number): void {
    // Writes onto the form itself instead of a copy. The compiler does not match the value to the
    // field here, so callers must pair them rightly.
    Object.assign(this.event(), { [field]: value });
  }
}
