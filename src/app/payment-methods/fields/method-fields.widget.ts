/*
 * Prepares the choices and boxes that the template needs to edit a card or a bank account. The
 * lists of months and years and the box layouts are fixed, while the card picture and the account
 * types are derived from the `Method` passed in.
 */
import { Component, computed, input } from '@angular/core';
import { businessNow } from '#core/format/business-time';
import { formatDate } from '#core/format/dates';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { FallbackImageDirective } from '#core/ui/display/fallback-image.directive';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { getCardImage, getCardType } from '#payments/data/card-brand';
import { bsbBoxes, DigitBoxes, newZealandBoxes } from './digit-boxes.widget';
import { DigitsDirective } from './digits.directive';
import { Method } from './method-details';

/**
 * The year 2000 only serves the formatting. Index 0 gives the id `01`, which matches the padded
 * `expiryMonth` in `MethodDetails`.
 */
const MONTH = Array.from({ length: 12 }, (_, index) => new Date(2000, index)).map((date) => ({
  id: formatDate(date, 'MM'),
  name: formatDate(date, 'MM - MMMM'),
}));

/** The fields of a card, or of a bank account in the business's country. Writes into the method's live `card`. */
@Component({
  selector: 'app-method-fields',
  imports: [Choice, DigitBoxes, DigitsDirective, FallbackImageDirective, Field, TextDirective],
  templateUrl: './method-fields.widget.html',
  styleUrl: './prefixed.scss',
})
export class MethodFields {
  readonly method = input.required<Method>();
  readonly wrong = input.required<ReadonlySet<string>>();
  readonly accountTypePrompt = input('Choose bank account type');

  protected readonly DEFAULT_CARD_ICON = PaymentGateway.DEFAULT_CARD_ICON;
  protected readonly MONTH = MONTH;
  /**
   * The current business year and the nine after it, worked out when the component is created:
   * 2030 would give 2030 to 2039. The ids are strings, as `expiryYear` is.
   */
  protected readonly YEAR = Array.from({ length: 10 }, (_, index) => String(businessNow().getFullYear() + index)).map(
    (year) => ({ id: year, name: year }),
  );
  protected readonly BSB = bsbBoxes();
  /**
   * Bank and branch share the keys of the BSB halves, so `missingDetails` can check the same pair
   * for every layout.
   */
  protected readonly NEW_ZEALAND = newZealandBoxes('bsb1', 'bsb2');

  protected readonly cardImage = computed(() => {
    const brand = getCardType(this.method().card.number);
    return brand ? getCardImage(brand) : PaymentGateway.DEFAULT_CARD_ICON;
  });
  /**
   * In the USA `bsb2` holds the account type. The prompt is listed only while that is blank.
   */
  protected readonly accountTypes = computed(() => [
    ...(this.method().card.bsb2 ? [] : [{ id: '', name: this.accountTypePrompt() }]),
    ...PaymentGateway.BANK_ACCOUNT_TYPE.map(({ value, text }) => ({ id: value, name: text })),
  ]);
}
