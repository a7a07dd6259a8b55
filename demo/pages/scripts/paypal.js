// Stands in for PayPal's JavaScript SDK: buttons that approve an order at once, and a capture that pays it.
(() => {
  const captureAddress = new URL('../capture', document.currentScript.src);

  window.paypal = {
    Buttons: ({ createOrder, onApprove, onError }) => ({
      async render(container) {
        function addButton(label, answer, background) {
          const button = container.appendChild(document.createElement('button'));
          button.textContent = label;
          button.style.cssText = `display: block; width: 100%; min-height: 48px; margin-bottom: 12px; border-radius: 24px; font: 600 16px system-ui; color: #111; background: ${background}`;
          button.onclick = () => pay(answer).catch(onError);
        }

        async function pay(answer) {
          const order = await createOrder({}, { order: { create: async (created) => created } });
          if (answer === 'fail') throw new Error('The payment was declined.');
          const [{ reference_id, amount }] = order.purchase_units;
          const capture = async () => {
            const body = new URLSearchParams({ reference_id, amount: amount.value, answer });
            const response = await fetch(captureAddress, { method: 'POST', body });
            if (!response.ok) throw new Error('The order cannot be captured.');
            return { ...order, status: 'COMPLETED' };
          };
          await onApprove({ orderID: reference_id }, { order: { capture } });
        }

        addButton('Pay', 'pay', '#ffc439');
        addButton('Pay, confirmed late', 'late', '#eceef3');
        addButton('Decline', 'fail', '#eceef3');
      },
    }),
  };
})();
