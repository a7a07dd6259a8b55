/*
 * Renders one labelled control for each entry of `fields`, choosing by the entry's flags in a
 * fixed order: mobile, birthday, state, then plain text. Each control reads its value from
 * `billing` by the entry's key, and `write` puts the edit back into that same object, so no output
 * tells the parent of a change.
 */
import { Component, input } from '@angular/core';
import { serverHtml } from '#core/format/server-html';
import { Country } from '#core/models/account/country';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { ExtraField } from '#payments/data/gateway-forms';
import { Billing, billingField } from './billing';
import { DigitsDirective } from './digits.directive';

const STATES = plainOptions(Country.USA_STATES);

/** The billing fields that a provider asks for. Writes into a live record. */
@Component({
  selector: 'app-billing-fields',
  imports: [Choice, DateControlComponent, DigitsDirective, Field, TextDirective],
  template: `
    @for (field of fields(); track field.key) {
      @let value = billing()[field.key] ?? '';
      <app-field
        [label]="serverHtml(field.label)"
        [isRequired]="!field.isBirthDay"
        [isWrong]="wrong().has(billingField(field.key))"
        [hint]="field.isMobile ? mobileHint() : ''"
      >
        @if (field.isMobile) {
          <span class="control">
            @if (dialCode()) {
              <span>+{{ dialCode() }}</span>
            }
            <input [mask]="mobileMask()" [digits]="value" (digitsChange)="write(field, $event)" />
          </span>
        } @else if (field.isBirthDay) {
          <app-date-control [model]="value" (modelChange)="write(field, $event)" />
        } @else if (field.isState && isUsa()) {
          <app-choice [options]="value ? STATES : NO_STATE" [chosen]="value" (chosenChange)="write(field, $event)" />
        } @else {
          <input [text]="value" (textChange)="write(field, $event)" />
        }
      </app-field>
    }
  `,
  styleUrl: './prefixed.scss',
})
export class BillingFields {
  readonly fields = input.required<readonly ExtraField[]>();
  readonly billing = input.required<Billing>();
  /**
   * Holds prefixed names as `billingField` builds them: the key `city` is looked up as
   * `billing.city`.
   */
  readonly wrong = input.required<ReadonlySet<string>>();
  readonly mobileMask = input.required<string>();
  readonly mobileHint = input('');
  readonly dialCode = input<string>();
  /**
   * Without this a state field falls back to free text, since the list has only USA states.
   */
  readonly isUsa = input(false);

  protected readonly STATES = STATES;
  /**
   * Used while the record has no state. Once one is set the template switches to plain `STATES`,
   * so the prompt cannot be picked again.
   */
  protected readonly NO_STATE = [{ id: '', name: 'Choose State' }, ...STATES];
  protected readonly billingField = billingField;
  protected readonly serverHtml = serverHtml;

  protected write({ key }: ExtraField, value: string): void {
    // Changes the caller's object in place. Writing to a copy would leave the owner's record
    // without the edit.
    this.billing()[key] = value;
  }
}
