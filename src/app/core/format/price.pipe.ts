import { inject, Pipe, PipeTransform } from '@angular/core';
import { StorageService } from '../storage/storage.service';

const AMOUNT = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 3,
  // Sums of decimals end a little below zero at times.
  signDisplay: 'negative',
});

/** The number in a price text. A minus sign goes like every other sign: "-$5.00" reads 5. */
export function priceToNumber(text: string | null | undefined): number {
  return text ? parseFloat(text.replace(/[^\d.]/g, '')) : 0;
}

/** An amount with the currency sign of the signed-in user's business. */
@Pipe({ name: 'price', pure: false })
export class PricePipe implements PipeTransform {
  private readonly storage = inject(StorageService);

  transform(value: number | string | null | undefined): string {
    const amount = Number(value || 0);
    const sign = this.storage.getUserField('currency_sign') ?? '';
    return sign + AMOUNT.format(Number.isNaN(amount) ? priceToNumber(String(value)) || 0 : amount);
  }
}
