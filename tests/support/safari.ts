/**
 * Runs in every page before the app: Safari opens windows and file choosers only within a tap, where Chromium is
 * content with a recent one. What comes after a request, or after a dialog has closed, opens nothing.
 */
export function openOnlyWithinTaps(): void {
  const isInTap = () => window.event instanceof UIEvent && window.event.isTrusted;
  const open = window.open.bind(window);
  window.open = (...parts) => (isInTap() ? open(...parts) : null);
  HTMLInputElement.prototype.click = function () {
    if (this.type !== 'file' || isInTap()) HTMLElement.prototype.click.call(this);
  };
}
