import { Service } from '@angular/core';
import { html, joinMarkup, lines, Markup } from '../feedback/markup';
import { toInt } from '../models/value-parsers';
import { priceToNumber } from './price.pipe';

const EVENT_LISTS = [
  '/tabs/dashboard/upcoming',
  '/tabs/dashboard/past',
  '/tabs/bookings/my-booking',
  '/tabs/bookings/classes',
  '/tabs/calendar',
  '/event-session-templates',
  '/clients-events',
];
const BOOKING_PAGES = ['/event-class-booking', '/event-classes-booking', '/booking-session'];
const SIGN_IN_PAGES = ['authentication-login', 'client-signup', 'authentication-register', 'authentication-remembers'];
const DASHBOARD_TABS = ['my-booking', 'available-classes', 'upcoming', 'past', 'summary', 'reminders'];

/** What follows "www." counts up to a blank, without the punctuation before it. */
const WEB_ADDRESS = /\b(?:https?|ftp):\/\/[-a-z0-9+&@#/%?=~_|!:,.;]*[-a-z0-9+&@#/%=~_|]|(?<!\/)www\.(?:\S+$|\S+\b)/gim;
const PRIVATE_ADDRESS = /^(10|127|169\.254|192\.168|172\.(1[6-9]|2\d|3[01]))\./;
const VIDEO_ADDRESS =
  /^(?:(?:https?|ftp):\/\/)?((?:\d{1,3}\.){3}\d{1,3}|(?:[a-z\u00a1-\uffff0-9]+(?:-+[a-z\u00a1-\uffff0-9]+)*\.)+[a-z\u00a1-\uffff]{2,})(?::\d{2,5})?(?:\/\S*)?$/;

/** The small tests and texts that many screens share. */
@Service()
export class FuncService {
  readonly isTrue = isTrue;
  readonly getNumInString = priceToNumber;

  /** Last labels have two to four letters here: longer ones are refused. */
  isEmail(text: string): boolean {
    return /^[a-z\d+._-]+@[a-z\d.-]+\.[a-z]{2,4}$/i.test(text);
  }

  isEmpty(value: unknown): boolean {
    return value === undefined || value === null || (typeof value === 'string' && !value.trim());
  }

  isNull(value: unknown): boolean {
    return value === undefined || value === null || ['', 'undefined', 'null', 'NULL'].includes(value as string);
  }

  toBit(value: unknown): 0 | 1 {
    return isTrue(value) ? 1 : 0;
  }

  isUnlimited(value: unknown): boolean {
    return toInt(value) === -1;
  }

  isDashboardRoute(route: string): boolean {
    return route.includes('/tabs/dashboard') || DASHBOARD_TABS.includes(route.split('/')[3] ?? '');
  }

  isEventListRoute(route: string): boolean {
    return EVENT_LISTS.includes(route);
  }

  isBookingsRoute(route: string): boolean {
    return BOOKING_PAGES.includes(route);
  }

  isAuthenticateRoute(route: string): boolean {
    return SIGN_IN_PAGES.includes(route.split('/')[1] ?? '');
  }

  /** An address on the public web, in lower case, with or without its scheme. */
  isUrlValid(text: string): boolean {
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

  parseSecToMin(seconds: number): number {
    return Math.trunc(seconds / 60);
  }

  getIntDecimalPrice(price: string): { integer: string; decimal?: string } {
    const [integer = '', decimal] = price.split('.');
    return { integer, decimal };
  }

  getFileSize(bytes: number): string {
    const kilobytes = bytes / 1000;
    return kilobytes > 1000 ? `${(kilobytes / 1000).toFixed(2)} mb` : `${kilobytes.toFixed(2)} kb`;
  }

  /** What a person typed, with its lines and with links on the web addresses in it. */
  linkify(text: string | null | undefined): Markup {
    const plain = text ?? '';
    const parts: Markup[] = [];
    let end = 0;
    for (const { 0: address, index } of plain.matchAll(WEB_ADDRESS)) {
      const target = /^www/i.test(address) ? `http://${address}` : address;
      parts.push(lines(plain.slice(end, index)));
      parts.push(html`<a class="inappbrowser-external-link" href="${target}">${address}</a>`);
      end = index + address.length;
    }
    return joinMarkup([...parts, lines(plain.slice(end))], '');
  }

  getLink(text: string): string | null {
    return text.match(WEB_ADDRESS)?.[0] ?? null;
  }

  isLeapYear(year: number): boolean {
    return new Date(year, 1, 29).getMonth() === 1;
  }
}

/** Every way in which the service says yes. */
function isTrue(value: unknown): boolean {
  return value === true || value === 'on' || parseInt(String(value), 10) === 1;
}
