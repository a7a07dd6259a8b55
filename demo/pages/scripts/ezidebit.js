// Stands in for Ezidebit's script: checks the named fields when the named button is pressed. It sends nothing.
window.eziDebit = {
  init(publicKey, options, endpoint) {
    const value = (name) => document.getElementById(options[name])?.value ?? '';

    function fault() {
      if (!publicKey || !endpoint) return 'Invalid public key';
      if (options.submitAction !== 'ChangeCustomerPaymentInfo' || !value('customerRef')) return 'Customer not found';
      if (options.cardNumber)
        return /^\d{13,19}$/.test(value('cardNumber')) ? '' : 'Invalid credit card number entered';
      if (!/^\d{6}/.test(value('accountBSB'))) return 'Invalid BSB entered';
      return /^\d{5,17}$/.test(value('accountNumber')) ? '' : 'Invalid account number entered';
    }

    document.getElementById(options.submitButton).addEventListener('click', () => {
      const message = fault();
      setTimeout(() => (message ? options.submitError(message) : options.submitCallback()));
    });
  },
};
