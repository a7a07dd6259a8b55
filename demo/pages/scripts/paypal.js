// Stands in for PayPal's JavaScript SDK: buttons that approve an order at once, and a capture that pays it.
(() => {
  // Must be read while the script first runs, because document.currentScript is null later, in the
  // click handlers. Relative to /demo/paypal/sdk/js the result is /demo/paypal/capture.
  const captureAddress = new URL('../capture', document.currentScript.src);

  const [GOLD, GREY] = ['#ffc439', '#eceef3'];

  // The styles are inline because the buttons also go into the iframe, which the page's stylesheet
  // does not reach.
  function addButton(parent, label, background, act) {
    const button = parent.appendChild(document.createElement('button'));
    button.textContent = label;
    button.style.cssText = `display: block; width: 100%; min-height: 48px; margin-bottom: 12px; border-radius: 24px; font: 600 16px system-ui; color: #111; background: ${background}`;
    button.onclick = act;
  }

  window.paypal = {
    Buttons: ({ createOrder, onApprove, onCancel, onError }) => ({
      async render(container) {
        async function pay(answer) {
          // `create` hands its argument straight back, so an app that returns its result yields
          // the whole order here, not an id. `approve` relies on that when it reads
          // purchase_units.
          const order = await createOrder({}, { order: { create: async (created) => created } });
          await approve(order, answer);
        }

        async function approve(order, answer) {
          const [{ reference_id, amount }] = order.purchase_units;
          // Approval alone pays nothing; the order is settled when the app calls this function
          // from its onApprove.
          const capture = async () => {
            if (answer === 'decline') return reopen(order);
            const body = new URLSearchParams({ reference_id, amount: amount.value, answer });
            const response = await fetch(captureAddress, { method: 'POST', body });
            // fetch does not reject on an HTTP error, so the server's 422 for an order that is not
            // open or has another amount has to be turned into an exception here.
            if (!response.ok) throw new Error('The order cannot be captured.');
            return { ...order, status: 'COMPLETED' };
          };
          await onApprove({ orderID: reference_id }, { order: { capture } });
        }

        /** A declined capture never settles: the checkout opens again, over the page. */
        function reopen(order) {
          const checkout = document.createElement('iframe');
          checkout.title = 'PayPal';
          checkout.style.cssText =
            'position: fixed; inset: 0; z-index: 2147483647; width: 100%; height: 100%; border: 0; background: #fff';
          // Builds a click handler that takes the overlay away before it goes on, so the app's
          // next step is visible.
          const leave = (next) => () => {
            checkout.remove();
            next();
          };
          // An iframe without a source holds a blank page of the same origin, which can be filled
          // from here. The handler is set before the iframe is appended, because the load event
          // may fire during the append.
          checkout.onload = () => {
            const { body } = checkout.contentDocument;
            body.append('Your card was declined.');
            // Approves the same order anew, so onApprove runs a second time with a capture that
            // pays, while the first capture stays pending.
            addButton(
              body,
              'Pay with another card',
              GOLD,
              leave(() => approve(order, 'pay').catch(onError)),
            );
            addButton(body, 'Cancel', GREY, leave(onCancel));
            addButton(
              body,
              'Fail',
              GREY,
              leave(() => onError(new Error('The payment was declined.'))),
            );
          };
          document.body.append(checkout);
          return new Promise(() => {});
        }

        addButton(container, 'Pay', GOLD, () => pay('pay').catch(onError));
        addButton(container, 'Pay, confirmed late', GREY, () => pay('late').catch(onError));
        addButton(container, 'Decline', GREY, () => pay('decline').catch(onError));
      },
    }),
  };
})();
