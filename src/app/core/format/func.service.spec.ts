/*
 * Calls the helpers through one shared `FuncService`, so the tests cover the binding of a member
 * as well as the function behind it. The yes-or-no operations go through a single table, while
 * file sizes, price parts and links have tests of their own. Sharing the instance is fine because
 * the service holds no state.
 */
import { FuncService } from './func.service';

const func = new FuncService();

/** Operation, what it says yes to, and what it says no to. */
const tests: [keyof FuncService, yes: unknown[], no: unknown[]][] = [
  [
    'isEmail',
    ['mia.lee+gym@mail.example.com', 'A_1@b-c.co', 'mia@example.coach'],
    ['mia@example.c', 'mia@', 'a b@c.de'],
  ],
  ['isEmpty', [undefined, null, '', ' '], ['a', 0]],
  ['isNull', [undefined, null, '', 'undefined', 'null', 'NULL'], [' ', 0]],
  ['isTrue', ['1', 1, '1.5', true, 'on'], ['0', 'yes', 2, '', null, false, '10']],
  ['isUnlimited', ['-1', -1], [0, null, '1']],
  ['isDashboardRoute', ['/tabs/dashboard', '/tabs/bookings/my-booking'], ['', '/tabs/calendar']],
  ['isEventListRoute', ['/tabs/calendar', '/clients-events'], ['/tabs/calendar/', '']],
  ['isBookingsRoute', ['/booking-session'], ['/tabs/bookings']],
  ['isAuthenticateRoute', ['/authentication-login', '/client-signup/form'], ['/tabs', '']],
  [
    'isUrlValid',
    ['videos.example.com/watch?v=1', 'https://example.com:8080/a', '8.8.8.8', 'http://müller.example'],
    ['Example.com', '192.168.0.1', '172.20.1.1', '8.8.8.255', 'example', 'example.c', 'https://a b.com'],
  ],
  ['isLeapYear', [2024, 2000], [2023, 1900]],
];
// Filtering keeps just the values with the wrong answer, so a failed test lists them instead of
// reporting a bare false.
test.each(tests)('%s', (name, yes, no) => {
  // The members take different parameter types, so the cast lets one table pass values such as
  // null to each. Only the truthiness of the answer counts.
  const ask = (value: unknown) => (func[name] as (value: unknown) => boolean)(value);
  expect(yes.filter((value) => !ask(value))).toEqual([]);
  expect(no.filter(ask)).toEqual([]);
});

// A kb is 1000 bytes here: 999 bytes are 0.999 kb, shown as 1.00. A full million still reads as
// kb.
test.each([
  [999, '1.00 kb'],
  [1500, '1.50 kb'],
  [1_000_000, '1000.00 kb'],
  [2_500_000, '2.50 mb'],
])('%i bytes are %s', (bytes, text) => expect(func.getFileSize(bytes)).toBe(text));

test('the parts of a price', () => {
  expect(func.getIntDecimalPrice('$12.50')).toEqual({ integer: '$12', decimal: '50' });
  // Without a digit after a point nothing is split: the whole text is the integer, and `toEqual`
  // overlooks the undefined `decimal`.
  expect(func.getIntDecimalPrice('$12')).toEqual({ integer: '$12' });
});

const link = (target: string, text = target) => `<a class="inappbrowser-external-link" href="${target}">${text}</a>`;
test.each([
  [null, ''],
  [5, '5'],
  ['See <b>\nwww.example.com', `See &lt;b&gt;<br />${link('http://www.example.com', 'www.example.com')}`],
  ['(HTTPS://a.example/x?a=1&b=2).', `(${link('HTTPS://a.example/x?a=1&amp;b=2')}).`],
  [
    '(www.a.example/b), or\r\nwww.c.example',
    `(${link('http://www.a.example/b', 'www.a.example/b')}), or<br />${link('http://www.c.example', 'www.c.example')}`,
  ],
  ['https://www.example.com twice', `${link('https://www.example.com')} twice`],
])('the links in %s', (text, markup) => expect(String(func.linkify(text))).toBe(markup));

test('the first link of a text', () => {
  expect([func.getLink('a https://b.example c'), func.getLink('none')]).toEqual(['https://b.example', null]);
});
