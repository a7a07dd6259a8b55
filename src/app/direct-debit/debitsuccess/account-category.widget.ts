/*
 * Shows the payment category of an account as a choice and saves a new one at once, without a
 * button. The chosen id is shown before the server answers, and is then either written to the
 * shared payment method state or taken back. The options are loaded once, when the widget is
 * created.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { StateService } from '#core/state/state.service';
import { Choice, Option, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';

/** The category of an account's recurring payments, saved as it is chosen. */
@Component({
  selector: 'app-account-category',
  imports: [Choice, Field],
  template: `
    <app-field
      label="Payment category"
      hint="Please select payment category which Korvane will use for recurring payments"
    >
      <app-choice
        [options]="paymentCategories()"
        [chosen]="paymentCategory()"
        (chosenChange)="onPaymentCategoryChange($event)"
      />
    </app-field>
  `,
})
export class AccountCategory {
  readonly clientId = input.required<string>();
  readonly categoryId = input.required<string>();

  private readonly service = inject(PaymentGatewayService);
  private readonly state = inject(StateService);
  private readonly run = injectRun();
  protected readonly paymentCategories = signal<readonly Option[]>([]);
  /**
   * Starts from the input and can be set locally. A new value of the input replaces the local
   * choice.
   */
  protected readonly paymentCategory = linkedSignal(this.categoryId);

  constructor() {
    void inject(PaymentCategoryService)
      .getAllWithDefault()
      .then((categories) => this.paymentCategories.set(optionsOf(categories)));
  }

  protected async onPaymentCategoryChange(id: string): Promise<void> {
    this.paymentCategory.set(id);
    // Taken before the request, so the answer is written to the same setting that was in use when
    // the choice was made.
    const { setting } = this.state.clientsState.management.paymentMethod;
    const isSaved = await this.run({
      send: () => this.service.saveDebitSuccessPaymentCategory(this.clientId(), id),
      done: null,
      busy: null,
      // Builds a new record around the new id instead of changing the old one in place.
      then: () => void (setting.setting = { ...setting.setting, payment_category_id: id }),
    });
    // Goes back only while the failed id is still the one shown. If B fails after the user has
    // moved on to C, C stays.
    if (!isSaved && this.paymentCategory() === id) this.paymentCategory.set(this.categoryId());
  }
}
