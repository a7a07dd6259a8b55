// Stands in for Stripe.js: a card field and tokens. No number leaves the page; a token holds its last digits.
window.Stripe = (key) => {
  if (!key) throw new Error('Please call Stripe() with your publishable key.');

  const BRANDS = { 3: 'American Express', 4: 'Visa', 5: 'MasterCard', 6: 'Discover' };
  const FIELD = `<style>
    div { display: flex; gap: 8px }
    input { min-width: 0; padding: 0; font: inherit; font-size: 16px; background: none; border: 0; outline: 0 }
  </style><div>
    <input aria-label="Card number" placeholder="4242 4242 4242 4242" inputmode="numeric" style="flex: 4.4" />
    <input aria-label="Expiry" placeholder="MM/YY" inputmode="numeric" style="flex: 1.4" />
    <input aria-label="CVC" placeholder="CVC" inputmode="numeric" style="flex: 0.9" />
  </div>`;

  const tokenId = (prefix, record) => prefix + btoa(encodeURIComponent(JSON.stringify(record)));
  const refusal = (message) => ({ error: { message } });

  function hasCheckDigit(number) {
    const weighted = [...number].reverse().map((digit, index) => Number(digit) * (index % 2 ? 2 : 1));
    return weighted.reduce((sum, value) => sum + (value > 9 ? value - 9 : value), 0) % 10 === 0;
  }

  function cardToken([number, expiry, cvc]) {
    if (number.length < 15) return refusal('Your card number is incomplete.');
    if (!hasCheckDigit(number)) return refusal('Your card number is invalid.');
    const [exp_month, exp_year] = [Number(expiry.slice(0, 2)), 2000 + Number(expiry.slice(2))];
    const isValid = expiry.length === 4 && exp_month >= 1 && exp_month <= 12;
    if (!isValid || new Date(exp_year, exp_month) <= new Date())
      return refusal("Your card's expiration date is invalid.");
    if (cvc.length < 3) return refusal("Your card's security code is incomplete.");
    const card = { brand: BRANDS[number[0]] ?? 'Unknown', last4: number.slice(-4), exp_month, exp_year };
    return { token: { id: tokenId('tok_', card), card } };
  }

  function bankToken({ routing_number, account_number, account_holder_name: holder }) {
    if (!/^\d{9}$/.test(routing_number)) return refusal('Routing number must have 9 digits.');
    if (!/^\d{5,17}$/.test(account_number)) return refusal('The account number is invalid.');
    const bank_account = { bank_name: 'Lake Savings Bank', last4: account_number.slice(-4), holder };
    return { token: { id: tokenId('btok_', bank_account), bank_account } };
  }

  function cardElement() {
    const listeners = {};
    const host = document.createElement('div');
    const root = host.attachShadow({ mode: 'open' });
    root.innerHTML = FIELD;
    const values = () => [...root.querySelectorAll('input')].map(({ value }) => value.replace(/\D/g, ''));
    root.addEventListener('input', () => {
      const [number] = values();
      listeners.change?.(number.length >= 16 && !hasCheckDigit(number) ? cardToken(values()) : {});
    });
    return {
      values,
      on: (event, listener) => (listeners[event] = listener),
      mount(container) {
        container.append(host);
        setTimeout(() => listeners.ready?.({}));
      },
      destroy: () => host.remove(),
    };
  }

  return {
    elements: () => ({ create: cardElement }),
    createToken: async (source, details) =>
      source === 'bank_account' ? bankToken(details) : cardToken(source.values()),
  };
};
