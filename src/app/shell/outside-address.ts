/**
 * Where a tap on a link of a text leads: out of the app, and only to the web, a mail or a call. Everything else is
 * `null`, a link that does nothing; `undefined` leaves the tap to others. A `download` keeps only our own files from
 * opening: the browser ignores it on an address of another site.
 */
export function outsideAddress(event: Event): string | null | undefined {
  const link = (event.target as Element | null)?.closest?.('a[href]:not([download][href^="blob:"])');
  // The router has taken its own links by now.
  if (!link || event.defaultPrevented) return undefined;
  const address = link.getAttribute('href')!.trim();
  return /^(https?|mailto|tel):/i.test(address) ? address : null;
}
