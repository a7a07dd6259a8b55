// Stands in for Plaid Link: a dialog in which one account of a made-up bank is chosen.
window.Plaid = {
  create({ token, onSuccess }) {
    if (!token) throw new Error('A link token is required.');
    const institution = { name: 'Lake Savings Bank', institution_id: 'ins_demo' };
    const dialog = document.createElement('dialog');
    dialog.setAttribute('aria-label', 'Plaid');
    dialog.style.cssText = 'width: 280px; margin: auto; padding: 20px; border: 0; border-radius: 12px';
    dialog.innerHTML = `<h3>${institution.name}</h3><p>A stand-in for Plaid Link. Choose an account.</p>`;
    // Keeps the app's own dialog from taking the focus back.
    dialog.addEventListener('focusin', (event) => event.stopPropagation());

    function addButton(label, action) {
      const button = dialog.appendChild(document.createElement('button'));
      button.textContent = label;
      button.style.cssText =
        'display: block; width: 100%; margin-top: 8px; padding: 14px; border-radius: 8px; font: inherit';
      // The dialog closes before the action, so it is out of the way when onSuccess runs. Cancel
      // passes no action and therefore closes without telling the app.
      button.onclick = () => {
        dialog.close();
        action?.();
      };
    }

    for (const [name, mask] of Object.entries({ Checking: '0000', Savings: '1111' })) {
      // The token carries its own data: whoever receives it can drop the prefix and undo the steps
      // to read the bank's name and the last four digits. Percent-encoding comes first because
      // btoa throws on characters beyond Latin-1.
      const publicToken = `public-${btoa(encodeURIComponent(JSON.stringify({ bank_name: institution.name, last4: mask })))}`;
      addButton(`${name} ${mask}`, () => onSuccess(publicToken, { institution, accounts: [{ name, mask }] }));
    }
    addButton('Cancel');

    return {
      // showModal throws for a dialog outside the document, so it is appended first. Appending it
      // again after `exit` moves the same element and makes no copy.
      open: () => document.body.appendChild(dialog).showModal(),
      exit: () => dialog.close(),
      destroy: () => dialog.remove(),
    };
  },
};
