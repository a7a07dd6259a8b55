import { inject, Pipe, PipeTransform } from '@angular/core';
import { StorageService } from '../../storage/storage.service';
import { Amount, formatPrice } from '../../format/money';
import { plainText } from '../../format/plain-text';

/** An amount with the currency sign of the signed-in user's business. */
@Pipe({ name: 'price', pure: false })
export class PricePipe implements PipeTransform {
  private readonly storage = inject(StorageService);

  transform(value: Amount): string {
    return formatPrice(value, plainText(this.storage.getUserField('currency_sign')));
  }
}

/** The pipe as a function, for code. Needs an injection context. */
export function injectPrice(): (value: Amount) => string {
  const pipe = new PricePipe();
  return (value) => pipe.transform(value);
}
