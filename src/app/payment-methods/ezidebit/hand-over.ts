/*
 * Passes a card or bank account to the Ezidebit script by way of a temporary hidden form and waits
 * for its verdict. The script reports through callbacks, which are turned into one promise along
 * with time limits, so that a silent script can't keep the caller waiting once the button is
 * clicked. Whatever the outcome, the timers are cleared and the form is removed.
 */
import { loadScript } from '#core/native/load-script';
import { Environment } from '#core/base/environment';
import { EzidebitSettings } from '#payments/data/gateway-forms';
import { bankBody, cardBody, Method } from '../fields/method-details';

const UNREACHABLE = 'Unable to connect to Ezidebit. Please try again';
/** Errors that the script may report and still succeed. */
const PASSED_OVER = ['You have not supplied bank account details', 'You have not supplied credit card details'];
const TIME_LIMIT = 60_000;
const TIME_LIMIT_AFTER_PASSED_OVER = 15_000;

/**
 * The script puts its object on the global scope, so it is absent until the script has loaded.
 */
const host = globalThis as { eziDebit?: { init(publicKey?: string, options?: object, endPoint?: string): void } };

/**
 * Files a method with Ezidebit under the client's reference. Resolves with the reason when that failed.
 * The script reads a hidden form, which exists only for this one attempt: no number stays in the page.
 */
export async function handOver(
  method: Method,
  customerRef: string,
  settings: EzidebitSettings,
): Promise<string | undefined> {
  // Separate prefixes keep the ids of card and bank fields apart; `ids` maps each option to its
  // input, such as `cardNumber` to `ezi-cardNumber`.
  const { form, button, ids } = hiddenForm(method.isCard ? 'ezi-' : 'ezi-bank-', { customerRef, ...fieldsOf(method) });
  // The first call of `resolve` settles the result; later callbacks or timers change nothing.
  const { promise, resolve } = Promise.withResolvers<string | undefined>();
  const timers = [setTimeout(() => resolve(UNREACHABLE), TIME_LIMIT)];
  const options = {
    ...ids,
    submitAction: 'ChangeCustomerPaymentInfo',
    submitButton: button.id,
    submitCallback: () => resolve(undefined),
    submitError: (message: string) => {
      // An empty message becomes a text, since an empty result would read as success. A
      // passed-over error sets a shorter limit beside the first: reported after 10 seconds, it
      // ends the wait at 25; reported after 50, the first limit still ends it at 60.
      if (!PASSED_OVER.includes(message)) resolve(message || UNREACHABLE);
      else timers.push(setTimeout(() => resolve(UNREACHABLE), TIME_LIMIT_AFTER_PASSED_OVER));
    },
  };
  try {
    // Loaded on the first attempt and reused by later ones.
    if (!host.eziDebit) await loadScript(Environment.EZIDEBIT_SCRIPT_URL);
    if (!host.eziDebit) return UNREACHABLE;
    // The form must be in the page before `init`, because the script is given ids and not
    // elements.
    document.body.append(form);
    host.eziDebit.init(settings.publicKey, options, settings.endPoint);
    // Stands in for the user's click on the submit button named in the options.
    button.click();
    return await promise;
  } catch (error) {
    console.warn(error);
    return UNREACHABLE;
  } finally {
    // Runs on early returns and errors too, so the numbers leave the page on each path.
    timers.forEach(clearTimeout);
    form.remove();
  }
}

/** By the names of the script's options. */
function fieldsOf(method: Method): Record<string, string | number> {
  // The keys must match the option names, because `hiddenForm` derives both the ids and the
  // options from them.
  if (method.isCard) {
    const { name, ccnumber, exp_month, exp_year } = cardBody(method);
    return { nameOnCard: name, cardNumber: ccnumber, cardExpiryYear: exp_year, cardExpiryMonth: exp_month };
  }
  const { account_name, bsb1, bsb2, account_no } = bankBody(method);
  return { accountName: account_name, accountBSB: bsb1 + bsb2, accountNumber: account_no };
}

function hiddenForm(prefix: string, values: Record<string, string | number>) {
  const form = Object.assign(document.createElement('form'), { id: `${prefix}submitEzidebitFormTmp`, hidden: true });
  const add = (type: string, name: string, value: string | number = '') =>
    form.appendChild(Object.assign(document.createElement('input'), { type, id: prefix + name, value }));
  // Keeps the browser from submitting the form itself, which would leave the page.
  form.addEventListener('submit', (event) => event.preventDefault());
  const ids = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, add('hidden', name, value).id]));
  return { form, ids, button: add('submit', 'submitEzidebitTmp') };
}
