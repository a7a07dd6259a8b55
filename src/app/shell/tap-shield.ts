const DOUBLE_TAP = 300;

/**
 * A dialog lets taps through as soon as it starts to close. The second tap of a double tap on "Yes" would hit the page
 * below, or the next dialog: an invisible layer takes it.
 */
export function shieldClosingDialogs(): void {
  for (const name of ['ionAlertWillDismiss', 'ionModalWillDismiss']) {
    document.addEventListener(name, () => {
      const shield = document.body.appendChild(document.createElement('div'));
      shield.style.cssText = 'position: fixed; inset: 0; z-index: 999999';
      setTimeout(() => shield.remove(), DOUBLE_TAP);
    });
  }
}
