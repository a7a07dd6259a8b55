import { html, joinMarkup, lines, Markup } from './markup';

/** After "www." the match runs to the next whitespace, without trailing punctuation. */
const WEB_ADDRESS = /\b(?:https?|ftp):\/\/[-a-z0-9+&@#/%?=~_|!:,.;]*[-a-z0-9+&@#/%=~_|]|www\.(?:\S+$|\S+\b)/gim;
const PRIVATE_ADDRESS = /^(10|127|169\.254|192\.168|172\.(1[6-9]|2\d|3[01]))\./;
const VIDEO_ADDRESS =
  /^(?:(?:https?|ftp):\/\/)?((?:\d{1,3}\.){3}\d{1,3}|(?:[a-z\u00a1-\uffff0-9]+(?:-+[a-z\u00a1-\uffff0-9]+)*\.)+[a-z\u00a1-\uffff]{2,})(?::\d{2,5})?(?:\/\S*)?$/;

/** A public URL, in lower case, with or without its scheme. */
export function isUrlValid(text: string): boolean {
  const host = VIDEO_ADDRESS.exec(text)?.[1];
  if (!host) return false;
  if (!/^[\d.]+$/.test(host)) return true;
  const [first = 0, second = 0, third = 0, last = 0] = host.split('.').map(Number);
  return (
    !PRIVATE_ADDRESS.test(host) &&
    first >= 1 &&
    first <= 223 &&
    second <= 255 &&
    third <= 255 &&
    last >= 1 &&
    last <= 254
  );
}

/** Plain text with its line breaks, and its web addresses turned into links. A note such as "5" may come as a number. */
export function linkify(text: string | number | null | undefined): Markup {
  const plain = String(text ?? '');
  const parts: Markup[] = [];
  let end = 0;
  for (const { 0: address, index } of webAddresses(plain)) {
    const target = /^www/i.test(address) ? `http://${address}` : address;
    parts.push(lines(plain.slice(end, index)));
    parts.push(html`<a class="inappbrowser-external-link" href="${target}">${address}</a>`);
    end = index + address.length;
  }
  return joinMarkup([...parts, lines(plain.slice(end))], '');
}

export function getLink(text: string): string | null {
  return webAddresses(text)[0]?.[0] ?? null;
}

/** "www." after a slash is part of a path. Not a lookbehind, which Safari lacks before 16.4. */
function webAddresses(text: string): RegExpExecArray[] {
  return [...text.matchAll(WEB_ADDRESS)].filter(
    ({ 0: found, index }) => !/^www/i.test(found) || text[index - 1] !== '/',
  );
}
