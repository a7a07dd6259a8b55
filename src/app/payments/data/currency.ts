import { computed, inject } from '@angular/core';
import { injectPrice } from '#core/ui/display/price.pipe';
import { plainText } from '#core/format/plain-text';
import { StateService } from '#core/state/state.service';

/** The business's currency sign, and the `price` pipe for texts that are put together in code. */
export function injectCurrency() {
  const state = inject(StateService);
  const sign = computed(() => plainText(state.globalState.user.currency_sign));
  return { sign, price: injectPrice() };
}
